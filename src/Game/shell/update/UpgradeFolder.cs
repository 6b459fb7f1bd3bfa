using System.Text;

namespace GameUpdate;

/// <summary>The files of earlier updates. They are only used if the version, the list and all files in the list exist.</summary>
internal static class UpgradeFolder
{
    private static readonly bool resets = GameReset.Join(Release);
    private static ProcessClaim? update;
    private static ProcessClaim? use;

    /// <summary>Holds the name of the installation package that the folder belongs to.</summary>
    private static string PackageFile => ResURL.upgradeResUrl + "package.txt";

    private static string UpdateClaim => AppFolders.Persistent + "/update.claim";

    private static string UseClaim => AppFolders.Persistent + "/use.claim";

    /// <summary>Reserves the folder for this client until `EndUpdate`; false while another client updates.</summary>
    public static bool TryBeginUpdate() => (update ??= ProcessClaim.TryTake(UpdateClaim, alone: true)) is not null;

    /// <param name="isUsed">Whether this client will read from the folder, so that no process may delete its files.</param>
    public static void EndUpdate(bool isUsed = false)
    {
        if (isUsed) use ??= ProcessClaim.TryTake(UseClaim, alone: false);
        update?.Dispose();
        update = null;
    }

    /// <summary>Releases all claims, as the end of the process does.</summary>
    public static void Release()
    {
        EndUpdate();
        use?.Dispose();
        use = null;
    }

    public static string? ReadPackage() => ReadText(PackageFile);

    /// <summary>
    /// Removes files that were downloaded for another package. Files that a running client reads stay until a later update.
    /// </summary>
    public static void BeginFor(string package)
    {
        using (var claim = ProcessClaim.TryTake(UseClaim, alone: true))
        {
            if (claim is null) FileTools.DeleteFile(ResURL.upgradeVersionFileUrl);
            else if (Directory.Exists(ResURL.upgradeResUrl)) Directory.Delete(ResURL.upgradeResUrl, recursive: true);
        }
        Directory.CreateDirectory(ResURL.upgradeResUrl);
        SafeFile.Write(PackageFile, Encoding.UTF8.GetBytes(package));
    }

    /// <summary>Deletes a damaged download, so that the next start downloads it again.</summary>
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

    /// <summary>Null if the version is missing or damaged.</summary>
    public static GameVersion? ReadVersion() =>
        ReadText(ResURL.upgradeVersionFileUrl) is { } text && GameVersion.TryCreate(text, out var version) ? version : null;

    /// <summary>
    /// Reads the list of downloaded files; if it is missing or damaged, the list is empty and the result false.
    /// </summary>
    public static bool ReadList()
    {
        if (ReadText(ResURL.upgradeMD5FileUrl) is { } text && ReadList(text, ResURL.upgradeMd5Dic)) return true;
        ResURL.upgradeMd5Dic.Clear();
        return false;
    }

    /// <summary>
    /// Reads a file list; false if any part of it is invalid or missing, since it may come from anywhere. Every whole list names
    /// the manifest.
    /// </summary>
    public static bool ReadList(string text, Dictionary<string, string[]> into) =>
        !IsCutOff(text) && ResURL.ReadFileList(text, into) && into.ContainsKey(ResURL.MANIFEST_FILE_NAME)
        && into.Values.All(static row => PatchFile.TryRead(row, out _));

    public static string PathOf(string name) => ResURL.upgradeBundleUrl + name;

    /// <summary>Whether the file exists with its full size; an interrupted write leaves a shorter one.</summary>
    public static bool Holds(PatchFile file) =>
        new FileInfo(PathOf(file.Name)) is { Exists: true } found && found.Length == file.Size;

    /// <summary>Whether all files exist that the game would read from this folder.</summary>
    public static bool IsWhole() => ResURL.upgradeMd5Dic.Values.All(static row =>
        !ResURL.IsResInUpgradeFolder(row[0]) || (PatchFile.TryRead(row, out var file) && Holds(file)));

    /// <summary>Deletes bundles that the list no longer names.</summary>
    public static void RemoveStaleFiles()
    {
        using var claim = ProcessClaim.TryTake(UseClaim, alone: true);
        // If another client still uses the files, a later update deletes them.
        if (claim is null || !Directory.Exists(ResURL.upgradeBundleUrl)) return;
        var named = ResURL.upgradeMd5Dic.Values.Select(static row => row[1]).ToHashSet();
        foreach (var path in Directory.GetFiles(ResURL.upgradeBundleUrl, "*", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(ResURL.upgradeBundleUrl, path).Replace('\\', '/');
            if (!named.Contains(name) && IsBundle(Path.GetFileName(name))) File.Delete(path);
        }
    }

    /// <summary>
    /// Whether a list ends within a row: some servers don't tell the length of an answer, so one that was cut off looks complete.
    /// The game would lack the bundles that should follow.
    /// </summary>
    private static bool IsCutOff(string text)
    {
        var last = text[(text.LastIndexOf('\n') + 1)..];
        return !string.IsNullOrWhiteSpace(last) && last.Split('\t').Length < ResURL.CellsInRow;
    }

    /// <summary>Also true for a partly written bundle, whose name continues after the extension.</summary>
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
