using System.Text;

namespace GameBase.UtilsExt;

/// <summary>Reading and writing. Files are replaced in one step, so that a crash leaves the old content or the new.</summary>
public static partial class FileTools
{
    public static string FileToString(string filePath) => File.ReadAllText(filePath);

    /// <summary>A byte-order mark decides before the encoding does.</summary>
    public static string FileToString(string filePath, Encoding encoding) => File.ReadAllText(filePath, encoding);

    public static string ReadText(string filePath) => File.ReadAllText(filePath);

    public static string GetFileContent(string path) => File.ReadAllText(path);

    public static string[] GetFileLinesContent(string filePath) => File.ReadAllLines(filePath);

    /// <summary>Fails for a file that is read-only or open elsewhere.</summary>
    public static byte[] FileToBytes(string filePath) =>
        StreamToBytes(new FileStream(filePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None));

    /// <summary>What the stream holds from its position to its end. Closes the stream.</summary>
    public static byte[] StreamToBytes(Stream stream)
    {
        using (stream)
        {
            using var bytes = new MemoryStream(stream.CanSeek ? checked((int)(stream.Length - stream.Position)) : 0);
            stream.CopyTo(bytes);
            return bytes.Length == bytes.Capacity ? bytes.GetBuffer() : bytes.ToArray();
        }
    }

    /// <summary>Writes no byte-order mark. A failure goes unheard.</summary>
    public static void WriteText(string filePath, string content, Encoding encoding) =>
        WriteUnheard(filePath, () => encoding.GetBytes(content));

    /// <summary>Writes UTF-8. A failure goes unheard.</summary>
    public static void WriteText2(string filePath, string content, bool withBom) =>
        WriteUnheard(filePath, () => Utf8.GetBytes(withBom ? '\uFEFF' + content : content));

    public static void AppendText(string filePath, string content) => File.AppendAllText(filePath, content, Utf8);

    /// <summary>Leaves an existing file as it is.</summary>
    public static void CreateFile(string filePath) => CreateFile(filePath, []);

    /// <summary>Leaves an existing file as it is.</summary>
    public static void CreateFile(string filePath, byte[] buffer)
    {
        if (!File.Exists(filePath)) SafeFile.Write(filePath, buffer);
    }

    /// <summary>Replaces the file, with the byte-order mark of the named encoding.</summary>
    public static bool CreateFile(string filePath, string s, string encode)
    {
        // The code pages bring "gb2312" and the like.
        var encoding = CodePagesEncodingProvider.Instance.GetEncoding(encode) ?? Encoding.GetEncoding(encode);
        SafeFile.Write(filePath, WithMark(s, encoding));
        return true;
    }

    public static void BytesToFile(byte[] array, string filePath) => SafeFile.Write(filePath, array);

    /// <summary>False when the file cannot be created; no bytes delete it.</summary>
    public static bool Save(string path, byte[]? bytes)
    {
        if (bytes is null)
        {
            DeleteFile(path);
            return true;
        }
        if (Directory.Exists(path)) return false;
        try
        {
            SafeFile.Write(path, bytes);
            return true;
        }
        catch (Exception exception) when (exception is DirectoryNotFoundException or UnauthorizedAccessException
            or PathTooLongException)
        {
            return false;
        }
    }

    public static void ClearFile(string filePath) => SafeFile.Write(filePath, []);

    /// <summary>Rewrites text files in another encoding. A file that is no UTF-8 is an error and stays as it is.</summary>
    public static void ToFormat(string directoryPath, string ext, Encoding encoding)
    {
        var strict = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
        foreach (var file in GetFileNames(directoryPath, ext, true))
        {
            SafeFile.Write(file, WithMark(File.ReadAllText(file, strict), encoding));
        }
    }

    private static byte[] WithMark(string text, Encoding encoding) => [.. encoding.GetPreamble(), .. encoding.GetBytes(text)];

    private static void WriteUnheard(string filePath, Func<byte[]> content)
    {
        try
        {
            SafeFile.Write(filePath, content());
        }
        catch (Exception)
        {
            // Callers rely on going on without the file.
        }
    }
}
