using System.Text;

namespace GameUpdate;

/// <summary>
/// What earlier updates have left on the device. It only counts when version, list and every file that the list names are there.
/// </summary>
internal static class UpgradeFolder
{
    private static ProcessClaim? update;
    private static ProcessClaim? use;

    /// <summary>The installation package that the folder belongs to stands in here.</summary>
    private static string PackageFile => ResURL.upgradeResUrl + "package.txt";

    private static string UpdateClaim => AppFolders.Persistent + "/update.claim";

    private static string UseClaim => AppFolders.Persistent + "/use.claim";

    /// <summary>False while another client updates. Until its end this one has the folder to itself.</summary>
    public static bool TryBeginUpdate() => (update ??= ProcessClaim.TryTake(UpdateClaim, alone: true)) is not null;

    /// <param name="isUsed">From now on this client reads from the folder, so no process may delete its files.</param>
    public static void EndUpdate(bool isUsed = false)
    {
        if (isUsed) use ??= ProcessClaim.TryTake(UseClaim, alone: false);
        update?.Dispose();
        update = null;
    }

    /// <summary>Gives up every claim, as the end of the process does.</summary>
    public static void Release()
    {
        EndUpdate();
        use?.Dispose();
        use = null;
    }

    public static string? ReadPackage() => ReadText(PackageFile);

    /// <summary>
    /// Forgets what was downloaded for another package. Files that a running client still reads stay until a later update.
    /// </summary>
    public static void BeginFor(string package)
    {
        using (var claim = ProcessClaim.TryTake(UseClaim, alone: true))
        {
            if (claim is null) File.Delete(ResURL.upgradeVersionFileUrl);
            else if (Directory.Exists(ResURL.upgradeResUrl)) Directory.Delete(ResURL.upgradeResUrl, recursive: true);
        }
        Directory.CreateDirectory(ResURL.upgradeResUrl);
        SafeFile.Write(PackageFile, Encoding.UTF8.GetBytes(package));
    }

    /// <summary>Deletes a downloaded file that turned out to be damaged, so that the next start fetches it again.</summary>
    public static void DropDamaged(string path)
    {
        path = path.Replace('\\', '/');
        if (!path.StartsWith(ResURL.upgradeBundleUrl.Replace('\\', '/'), StringComparison.Ordinal)) return;
        try
        {
            File.Delete(path);
            EngineLog.Warning($"{path} is damaged; the next start fetches it again.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
        }
    }

    /// <summary>Null when there is none, or a damaged one.</summary>
    public static GameVersion? ReadVersion() =>
        ReadText(ResURL.upgradeVersionFileUrl) is { } text && GameVersion.TryCreate(text, out var version) ? version : null;

    /// <summary>Fills the upgrade list; it stays empty, and this false, when the file is missing or damaged.</summary>
    public static bool ReadList()
    {
        if (ReadText(ResURL.upgradeMD5FileUrl) is { } text && ReadList(text, ResURL.upgradeMd5Dic)) return true;
        ResURL.upgradeMd5Dic.Clear();
        return false;
    }

    /// <summary>False when a list is no good as a whole: it may come from anywhere.</summary>
    public static bool ReadList(string text, Dictionary<string, string[]> into) =>
        ResURL.ReadFileList(text, into) && into.Count > 0 && into.Values.All(static row => PatchFile.TryRead(row, out _));

    public static string PathOf(string name) => ResURL.upgradeBundleUrl + name;

    /// <summary>Only the right size counts: a file may be a part of what it was.</summary>
    public static bool Holds(PatchFile file) => new FileInfo(PathOf(file.Name)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Whether every file is there that the game would look for here.</summary>
    public static bool IsWhole() => ResURL.upgradeMd5Dic.Values.All(static row =>
        !ResURL.IsResInUpgradeFolder(row[0]) || (PatchFile.TryRead(row, out var file) && Holds(file)));

    /// <summary>Deletes bundles that the list does not name any more.</summary>
    public static void RemoveStaleFiles()
    {
        using var claim = ProcessClaim.TryTake(UseClaim, alone: true);
        // Those of a client that still runs go with a later update.
        if (claim is null || !Directory.Exists(ResURL.upgradeBundleUrl)) return;
        var named = ResURL.upgradeMd5Dic.Values.Select(static row => row[1]).ToHashSet();
        foreach (var path in Directory.GetFiles(ResURL.upgradeBundleUrl, "*", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(ResURL.upgradeBundleUrl, path).Replace('\\', '/');
            if (!named.Contains(name) && IsBundle(Path.GetFileName(name))) File.Delete(path);
        }
    }

    /// <summary>Also one whose writing was cut off, which has an ending behind its extension.</summary>
    private static bool IsBundle(string name) => name.Contains(ResURL.AB_EXTENSION)
        || name.Contains(ResURL.MANIFEST_FILE_NAME) || name.Contains(ResURL.ENCRYPT_FILE_NAME + "_");

    private static string? ReadText(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
            return null;
        }
    }
}
