using System.Text;

namespace GameBase.UtilsExt;

/// <summary>
/// Reading and writing of files. A file is replaced in one step, so that a crash leaves either the old or the new content.
/// </summary>
public static partial class FileTools
{
    public static string FileToString(string filePath) => File.ReadAllText(filePath);

    /// <summary>A byte-order mark takes precedence over the encoding.</summary>
    public static string FileToString(string filePath, Encoding encoding) => File.ReadAllText(filePath, encoding);

    public static string ReadText(string filePath) => File.ReadAllText(filePath);

    public static string GetFileContent(string path) => File.ReadAllText(path);

    public static string[] GetFileLinesContent(string filePath) => File.ReadAllLines(filePath);

    /// <summary>Throws for a file that is read-only or in use.</summary>
    public static byte[] FileToBytes(string filePath) =>
        StreamToBytes(new FileStream(filePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None));

    /// <summary>Reads the stream from its position to its end, and closes it.</summary>
    public static byte[] StreamToBytes(Stream stream)
    {
        using (stream)
        {
            using var bytes = new MemoryStream(stream.CanSeek ? checked((int)(stream.Length - stream.Position)) : 0);
            stream.CopyTo(bytes);
            return bytes.Length == bytes.Capacity ? bytes.GetBuffer() : bytes.ToArray();
        }
    }

    /// <summary>Writes no byte-order mark. A failure is ignored.</summary>
    public static void WriteText(string filePath, string content, Encoding encoding) =>
        TryWrite(filePath, () => encoding.GetBytes(content));

    /// <summary>Writes UTF-8. A failure is ignored.</summary>
    public static void WriteText2(string filePath, string content, bool withBom) =>
        TryWrite(filePath, () => Utf8.GetBytes(withBom ? '\uFEFF' + content : content));

    public static void AppendText(string filePath, string content) => File.AppendAllText(filePath, content, Utf8);

    /// <summary>Creates an empty file, unless the file exists.</summary>
    public static void CreateFile(string filePath) => CreateFile(filePath, []);

    /// <summary>Creates a file, unless it exists.</summary>
    public static void CreateFile(string filePath, byte[] buffer)
    {
        if (!File.Exists(filePath)) SafeFile.Write(filePath, buffer);
    }

    /// <summary>Replaces the file; it starts with the byte-order mark of the encoding.</summary>
    public static bool CreateFile(string filePath, string s, string encode)
    {
        // Also finds encodings of code pages, such as "gb2312".
        var encoding = CodePagesEncodingProvider.Instance.GetEncoding(encode) ?? Encoding.GetEncoding(encode);
        SafeFile.Write(filePath, WithMark(s, encoding));
        return true;
    }

    public static void BytesToFile(byte[] array, string filePath) => SafeFile.Write(filePath, array);

    /// <summary>Writes a file, or deletes it if `bytes` is null; false if it can't be written.</summary>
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

    /// <summary>Converts text files to another encoding. Throws for a file that isn't UTF-8, and leaves it unchanged.</summary>
    public static void ToFormat(string directoryPath, string ext, Encoding encoding)
    {
        var strict = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);
        foreach (var file in GetFileNames(directoryPath, ext, true))
        {
            SafeFile.Write(file, WithMark(File.ReadAllText(file, strict), encoding));
        }
    }

    private static byte[] WithMark(string text, Encoding encoding) => [.. encoding.GetPreamble(), .. encoding.GetBytes(text)];

    private static void TryWrite(string filePath, Func<byte[]> content)
    {
        try
        {
            SafeFile.Write(filePath, content());
        }
        catch (Exception)
        {
            // Ignored, since callers continue without the file.
        }
    }
}
