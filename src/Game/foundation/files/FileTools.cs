using System.Text;

namespace GameBase.UtilsExt;

/// <summary>
/// File and folder operations for core and scripts. Failures throw unless the method says otherwise. A search text can hold
/// several patterns, separated by vertical bars.
/// </summary>
[ForScripts]
public static partial class FileTools
{
    public static string NewLine = "\r\n";

    private static readonly UTF8Encoding Utf8 = new(encoderShouldEmitUTF8Identifier: false);

    public static bool IsExistFile(string filePath) => File.Exists(filePath);

    public static bool IsExistDirectory(string directoryPath) => Directory.Exists(directoryPath);

    /// <summary>Also true if the folder is missing or can't be read.</summary>
    public static bool IsEmptyDirectory(string directoryPath)
    {
        try
        {
            return !Directory.Exists(directoryPath) || !Directory.EnumerateFileSystemEntries(directoryPath).Any();
        }
        catch (Exception exception)
        {
            EngineLog.Error("FileUtil:IsEmptyDirectory;Common" + exception);
            return true;
        }
    }

    public static string[] GetFileNames(string directoryPath) => GetFileNames(directoryPath, "*", false);

    /// <summary>A file that matches two patterns is listed twice.</summary>
    public static string[] GetFileNames(string directoryPath, string searchPattern, bool isSearchChild)
    {
        if (!Directory.Exists(directoryPath)) throw new FileNotFoundException("The folder is missing.", directoryPath);
        return [.. searchPattern.Split('|')
            .SelectMany(pattern => Directory.GetFiles(directoryPath, pattern, Depth(isSearchChild)))];
    }

    public static string[] GetDirectories(string directoryPath) => Directory.GetDirectories(directoryPath);

    public static string[] GetDirectories(string directoryPath, string searchPattern, bool isSearchChild) =>
        Directory.GetDirectories(directoryPath, searchPattern, Depth(isSearchChild));

    public static bool Contains(string directoryPath, string searchPattern) => Contains(directoryPath, searchPattern, false);

    /// <summary>Also false if the folder can't be read.</summary>
    public static bool Contains(string directoryPath, string searchPattern, bool isSearchChild)
    {
        try
        {
            return GetFileNames(directoryPath, searchPattern, isSearchChild).Length > 0;
        }
        catch (Exception exception)
        {
            EngineLog.Error("FileUtil:Contains();Common" + exception);
            return false;
        }
    }

    public static int GetLineCount(string filePath) => File.ReadLines(filePath).Count();

    public static int GetFileSize(string filePath) => checked((int)new FileInfo(filePath).Length);

    public static double GetFileSizeByKB(string filePath) => new FileInfo(filePath).Length / 1024.0;

    public static double GetFileSizeByMB(string filePath) => new FileInfo(filePath).Length / 1024.0 / 1024.0;

    public static int GetFilesCount(DirectoryInfo dirInfo) => dirInfo.GetFiles("*", SearchOption.AllDirectories).Length;

    public static string GetFileName(string filePath) => Path.GetFileName(filePath);

    /// <summary>The file's name up to its first dot.</summary>
    public static string GetFileNameNoExtension(string filePath) => Path.GetFileName(filePath).Split('.')[0];

    /// <summary>The text between the first and the second dot of the name, in lower case; empty without a dot.</summary>
    public static string GetFileExtension(string filePath) =>
        Path.GetFileName(filePath).Split('.') is [_, var extension, ..] ? extension.ToLowerInvariant() : "";

    public static string GetExtension(string filePath) => Path.GetExtension(filePath);

    public static string GetDiretoryName(string path) => new DirectoryInfo(path).Name;

    /// <summary>The folder of a file; a folder is returned unchanged, and a name without a path has none.</summary>
    public static string GetDiretoryPath(string filePath)
    {
        if (Directory.Exists(filePath)) return filePath;
        var path = filePath.Replace('\\', '/');
        return path[..Math.Max(path.LastIndexOf('/'), 0)];
    }

    private static SearchOption Depth(bool isSearchChild) =>
        isSearchChild ? SearchOption.AllDirectories : SearchOption.TopDirectoryOnly;
}
