namespace GameBase.UtilsExt;

/// <summary>Copying, moving and deleting.</summary>
public static partial class FileTools
{
    public static void Copy(string sourceFilePath, string destFilePath, bool overwrite) =>
        File.Copy(sourceFilePath, destFilePath, overwrite);

    public static void Move(string sourceFilePath, string destFilePath) =>
        File.Move(sourceFilePath, destFilePath, overwrite: true);

    public static void MoveToDir(string sourceFilePath, string descDirectoryPath)
    {
        if (CreateDirectory(descDirectoryPath)) MoveInto(descDirectoryPath, sourceFilePath);
    }

    public static void DeleteFile(string filePath)
    {
        if (File.Exists(filePath)) File.Delete(filePath);
    }

    /// <summary>
    /// Creates the folder and its parents; files in their place are deleted. False after a failure, which is logged.
    /// </summary>
    public static bool CreateDirectory(string directoryPath)
    {
        try
        {
            Make(Path.GetFullPath(directoryPath));
            return true;
        }
        catch (Exception exception)
        {
            EngineLog.Error(exception.ToString());
            return false;
        }

        static void Make(string path)
        {
            if (Directory.Exists(path)) return;
            DeleteFile(Path.TrimEndingDirectorySeparator(path));
            if (Path.GetDirectoryName(Path.TrimEndingDirectorySeparator(path)) is { } parent) Make(parent);
            Directory.CreateDirectory(path);
        }
    }

    /// <summary>
    /// Copies the content of a folder into another one and overwrites existing files. Stops at a failure, which is logged.
    /// </summary>
    public static void CopyDirectory(string from, string to) =>
        Walk(from, to, (file, folder) => File.Copy(file, Path.Combine(folder, Path.GetFileName(file)), overwrite: true));

    /// <summary>
    /// Moves the files of a folder and its subfolders into another one. The source's folders remain, as do files whose names
    /// start with a dot. Stops at a failure, which is logged.
    /// </summary>
    public static void MoveDirectory(string from, string to) =>
        Walk(from, to, (file, folder) =>
        {
            if (GetFileNameNoExtension(file).Length > 0) MoveInto(folder, file);
        });

    /// <summary>
    /// Deletes the files of a folder and its subfolders, except those with "svn" in their path. With `delDir`, then deletes the
    /// folder with its remaining content. The callback is called for each file.
    /// </summary>
    public static void DeleteDirectory(string directoryPath, Action? deleteCallBack, bool delDir)
    {
        if (!Directory.Exists(directoryPath)) return;
        foreach (var file in Directory.GetFiles(directoryPath))
        {
            File.SetAttributes(file, FileAttributes.Normal);
            File.Delete(file);
            deleteCallBack?.Invoke();
        }
        foreach (var folder in Directory.GetDirectories(directoryPath))
        {
            if (!Path.GetFullPath(folder).Contains("svn")) DeleteInside(folder, deleteCallBack);
        }
        if (delDir) Directory.Delete(directoryPath, recursive: true);
    }

    /// <summary>Deletes the content of a folder, but not the folder.</summary>
    public static void ClearDirectory(string directoryPath)
    {
        if (!Directory.Exists(directoryPath)) return;
        foreach (var file in Directory.GetFiles(directoryPath)) File.Delete(file);
        foreach (var folder in Directory.GetDirectories(directoryPath)) DeleteInside(folder, null);
    }

    /// <summary>Only deletes a link itself, since its target is outside the folder.</summary>
    private static void DeleteInside(string folder, Action? deleteCallBack)
    {
        if (new DirectoryInfo(folder).LinkTarget is null) DeleteDirectory(folder, deleteCallBack, true);
        else Directory.Delete(folder);
    }

    private static void MoveInto(string folder, string file) =>
        File.Move(file, Path.Combine(folder, Path.GetFileName(file)), overwrite: true);

    private static void Walk(string from, string to, Action<string, string> handleFile)
    {
        try
        {
            Visit(from, to);
        }
        catch (Exception exception)
        {
            EngineLog.Error("拷贝文件夹出错" + exception.Message);
        }

        void Visit(string source, string target)
        {
            // Listed before the target is created, which may be inside the source.
            var folders = Directory.GetDirectories(source);
            var files = Directory.GetFiles(source);
            Directory.CreateDirectory(target);
            foreach (var folder in folders) Visit(folder, Path.Combine(target, Path.GetFileName(folder)));
            foreach (var file in files) handleFile(file, target);
        }
    }
}
