using GameLoad;

namespace Pack.Bundles;

/// <summary>What the patch server hands out beside the package, and the package that its clients start from.</summary>
internal static class PatchFiles
{
    private const string Folder = "patch";
    private const string Before = "before.txt";

    public static void Copy(string content, string package)
    {
        var target = Directory.CreateDirectory(Path.Combine(package, Folder)).FullName;
        foreach (var file in ContentFiles.FilesIn(Path.Combine(content, Folder)))
            if (Path.GetFileName(file) != Before) File.Copy(file, Path.Combine(target, Path.GetFileName(file)), overwrite: true);
    }

    /// <summary>Writes the package without what is new in this version.</summary>
    public static void WriteOlderPackage(string content, string package, string older)
    {
        var lines = File.ReadAllLines(Path.Combine(content, Folder, Before)).Where(static line => line.Length > 0 && line[0] != '#').ToArray();
        var news = lines.Skip(1).Select(static key => key.Trim() + ResURL.AB_EXTENSION).ToHashSet();
        if (Directory.Exists(older)) Directory.Delete(older, recursive: true);
        var bundles = Path.Combine(older, ResURL.DIR_BUNDLE);
        Directory.CreateDirectory(bundles);
        foreach (var file in Directory.GetFiles(package)) File.Copy(file, Path.Combine(older, Path.GetFileName(file)));
        File.WriteAllText(Path.Combine(older, ResURL.VERSION_FILE_NAME), lines[0]);

        var list = File.ReadAllLines(Path.Combine(package, ResURL.DIR_BUNDLE, ResURL.MD5_FILE_NAME));
        var kept = list.Where(row => !news.Remove(row.Split('\t')[0])).ToArray();
        if (news.Count > 0) throw new InvalidDataException($"{Before}: there is no {string.Join(", ", news)}.");
        foreach (var name in kept.Select(static row => row.Split('\t')[1]))
        {
            var copy = Path.Combine(bundles, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(package, ResURL.DIR_BUNDLE, name), copy);
        }
        File.WriteAllLines(Path.Combine(bundles, ResURL.MD5_FILE_NAME), kept);
    }
}
