/*
 * Copies the version file, the flags and the patch folder into the package, and derives from that
 * package an older one without the bundles that are new in this version. Copy has to run first,
 * since WriteOlderPackage takes its files from the finished package. The file before.txt controls
 * the second step: its first line that counts is the old version, and each further one is the key
 * of a new bundle.
 */
using GameLoad;
using GameUpdate;

namespace Pack.Bundles;

/// <summary>
/// The package's version and flags, the other files of the patch server, and the package that its clients start from.
/// </summary>
internal static class PatchFiles
{
    private const string Folder = "patch";
    private const string Before = "before.txt";

    public static void Copy(string content, string package)
    {
        CheckVersion(ResURL.VERSION_FILE_NAME, File.ReadAllText(Path.Combine(content, ResURL.VERSION_FILE_NAME)));
        foreach (var name in new[] { ResURL.VERSION_FILE_NAME, ResURL.GAME_DEFINE_FILE_NAME })
            File.Copy(Path.Combine(content, name), Path.Combine(package, name), overwrite: true);
        var target = Directory.CreateDirectory(Path.Combine(package, Folder)).FullName;
        foreach (var file in ContentFiles.FilesIn(Path.Combine(content, Folder)))
        {
            // This file is input for WriteOlderPackage, so it stays out of the package.
            if (Path.GetFileName(file) == Before) continue;
            if (Path.GetExtension(file) == ".json") ContentFiles.ReadJson(file);
            File.Copy(file, Path.Combine(target, Path.GetFileName(file)), overwrite: true);
        }
    }

    /// <summary>Writes the package without the files that are new in this version.</summary>
    public static void WriteOlderPackage(string content, string package, string older)
    {
        var lines = File.ReadAllLines(Path.Combine(content, Folder, Before))
            .Where(static line => line.Length > 0 && line[0] != '#').ToArray();
        CheckVersion(Before, lines.FirstOrDefault(""));
        var news = lines.Skip(1).Select(static key => key.Trim() + ResURL.AB_EXTENSION).ToHashSet();
        // The copies below don't overwrite, so files left from an earlier run would make them
        // fail.
        if (Directory.Exists(older)) Directory.Delete(older, recursive: true);
        var bundles = Path.Combine(older, ResURL.DIR_BUNDLE);
        Directory.CreateDirectory(bundles);
        foreach (var file in Directory.GetFiles(package)) File.Copy(file, Path.Combine(older, Path.GetFileName(file)));
        // Replaces the current version, which the loop above has just copied.
        File.WriteAllText(Path.Combine(older, ResURL.VERSION_FILE_NAME), lines[0]);

        var list = File.ReadAllLines(Path.Combine(package, ResURL.DIR_BUNDLE, ResURL.MD5_FILE_NAME));
        // Remove both tests and crosses off: a row whose key is in news is dropped, and a key
        // still in news afterwards had no row. ToArray runs the query at once; a lazy one would
        // leave news full at the check below.
        var kept = list.Where(row => !news.Remove(row.Split('\t')[0])).ToArray();
        if (news.Count > 0) throw new InvalidDataException($"{Before}: the package has no {string.Join(", ", news)}.");
        foreach (var name in kept.Select(static row => row.Split('\t')[1]))
        {
            var copy = Path.Combine(bundles, name);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(Path.Combine(package, ResURL.DIR_BUNDLE, name), copy);
        }
        File.WriteAllLines(Path.Combine(bundles, ResURL.MD5_FILE_NAME), kept);
    }

    private static void CheckVersion(string file, string text)
    {
        if (!GameVersion.TryCreate(text, out _))
            throw new InvalidDataException($"{file}: \"{text.Trim()}\" is not a version: write it like 1.0.0.2.");
    }
}
