/*
 * Joins, formats, splits, escapes and converts texts. CombineString and DecodeEscape write into
 * one shared builder, and the two UTF-8 methods use shared arrays, so a nested or parallel use
 * would overwrite their content. EncodeEscape with DecodeEscape, WordToUnicode with UnicodeToWord,
 * and EncodeToUtf8 with DecodeFromUtf8 are pairs that must change together. The path methods work
 * on the text alone and don't look at the disk.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace GameBase.UtilsExt;

/// <summary>
/// Text operations. Those that use the shared builder or buffers are only for the main thread; <see cref="SafeFormat"/> can be
/// used on any.
/// </summary>
public static class StringUtils
{
    private const int BufferSize = 1024;
    /// <summary>
    /// Paired with EscapedControls by position: the letter at an index is written for the control
    /// character at the same index, so both must keep the same length and order.
    /// </summary>
    private const string EscapeLetters = "abtnvfr";
    private const string EscapedControls = "\a\b\t\n\v\f\r";

    private static readonly StringBuilder m_strBuilder = new();
    private static readonly byte[] m_bytes = new byte[BufferSize];
    private static readonly char[] m_chars = new char[BufferSize];
    /// <summary>
    /// The colon counts as a separator, so that "c:/x" splits into "c" and "x".
    /// </summary>
    private static readonly char[] PathSeparators = [':', '\\', '/'];

    /// <summary>The shared builder with its present content.</summary>
    public static StringBuilder stringBuilder => m_strBuilder;

    /// <summary>The shared builder without content. Finish using it before other code may take it.</summary>
    public static StringBuilder newStringBuilder => m_strBuilder.Clear();

    /// <summary>
    /// A null part adds nothing. The result is a separate string, so the builder can be reused at
    /// once.
    /// </summary>
    public static string CombineString(params ReadOnlySpan<string?> parts)
    {
        var builder = newStringBuilder;
        foreach (var part in parts) builder.Append(part);
        return builder.ToString();
    }

    public static string CombineString(params ReadOnlySpan<object?> parts)
    {
        var builder = newStringBuilder;
        // The provider hands each part to NumberText, so fractions get a point and limited digits
        // in every culture; null adds nothing.
        foreach (var part in parts) builder.Append(NumberText.Provider, $"{part}");
        return builder.ToString();
    }

    /// <summary>Replaces numbered placeholders; an invalid format is logged and gives an empty text.</summary>
    public static string SafeFormat(string? format, params object?[]? args)
    {
        // A null array of arguments gives an empty text even if the format has no placeholders.
        if (format is null || args is null) return "";
        try
        {
            return string.Format(NumberText.Provider, format, args);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            return "";
        }
    }

    /// <summary>
    /// An int stays in megabytes even at its largest: 1 &lt;&lt; 30 gives "1024.00 MB" here and
    /// "1.00 GB" for a long.
    /// </summary>
    public static string FormatMemorySize(int size) => FormatMemorySize(size, hasGigabytes: false);

    public static string FormatMemorySize(long size) => FormatMemorySize(size, hasGigabytes: true);

    private static string FormatMemorySize(long size, bool hasGigabytes)
    {
        // Negative sizes end here too, so -5 gives "-5 B".
        if (size < 1 << 10) return size.ToString(CultureInfo.InvariantCulture) + " B";
        var (unit, name) = size switch
        {
            < 1 << 20 => (1 << 10, " KB"),
            >= 1 << 30 when hasGigabytes => (1 << 30, " GB"),
            _ => (1 << 20, " MB"),
        };
        // 1536 gives "1.50 KB". The unit is chosen before rounding, so 1048575 gives "1024.00 KB".
        return NumberText.Of((double)size / unit, "f2") + name;
    }

    public static string StandardisePath(string init)
    {
        var path = init.Replace('\\', '/');
        // An empty path stays empty, since a slash alone would mean the root.
        return path.Length == 0 || path[^1] == '/' ? path : path + '/';
    }

    public static string StandardisePathWithoutSlash(string init) => init.Replace('\\', '/').TrimEnd('/');

    public static void SplitFilename(string qualifiedName, out string outBasename, out string outPath)
    {
        var path = qualifiedName.Replace('\\', '/');
        // Without a slash LastIndexOf gives -1, so the start is 0: the path is empty and the whole
        // text is the name. "a\b\c.txt" gives "a/b/" and "c.txt".
        var start = path.LastIndexOf('/') + 1;
        outPath = path[..start];
        outBasename = path[start..];
    }

    public static string RemoveExtension(string fullName)
    {
        SplitBaseFilename(fullName, out var name, out _);
        return name;
    }

    public static void SplitBaseFilename(string fullName, out string outBasename, out string outExtention)
    {
        // The last dot counts, and the extension comes without it: "a.tar.gz" gives "a.tar" and
        // "gz".
        var dot = fullName.LastIndexOf('.');
        outBasename = dot < 0 ? fullName : fullName[..dot];
        outExtention = dot < 0 ? "" : fullName[(dot + 1)..];
    }

    public static void SplitFullFilename(
        string qualifiedName, out string outBasename, out string outExtention, out string outPath)
    {
        // The folder is cut off first, so that a dot in a folder's name isn't taken for the start
        // of an extension.
        SplitFilename(qualifiedName, out var fileName, out outPath);
        SplitBaseFilename(fileName, out outBasename, out outExtention);
    }

    public static string MakeRelativePath(string workingDirectory, string fullPath)
    {
        if (fullPath == workingDirectory) return "";
        if (fullPath.StartsWith(workingDirectory, StringComparison.Ordinal) && workingDirectory.Length > 0)
        {
            // "c:/x/y" is no parent of "c:/x/yz", and a working directory may already end with a separator.
            if (PathSeparators.Contains(workingDirectory[^1])) return fullPath[workingDirectory.Length..];
            // The index is in range: the full path starts with the working directory and isn't
            // equal to it, so it is longer.
            if (PathSeparators.Contains(fullPath[workingDirectory.Length])) return fullPath[(workingDirectory.Length + 1)..];
        }
        // Otherwise the paths are compared part by part, with case. From "c:/x/y" to "c:/x/z/f", 2
        // of 3 parts are shared, so one step up gives "..\z\f".
        var from = workingDirectory.Split(PathSeparators, StringSplitOptions.RemoveEmptyEntries);
        var to = fullPath.Split(PathSeparators, StringSplitOptions.RemoveEmptyEntries);
        var shared = from.AsSpan().CommonPrefixLength(to);
        // With nothing in common, as on different drives, no relative path exists.
        if (shared == 0) return fullPath;
        return string.Concat(Enumerable.Repeat(@"..\", from.Length - shared)) + string.Join('\\', to.Skip(shared));
    }

    public static int CountOf(string? str, char what) => str.AsSpan().Count(what);

    /// <summary>Escapes control characters, quotes and backslashes; a negative end stands for the end of the text.</summary>
    public static string EncodeEscape(string? str, int startIndex = 0, int endIndex = -1)
    {
        if (string.IsNullOrEmpty(str)) return "";
        // A builder of its own leaves the shared one untouched. The end index is exclusive.
        var builder = new StringBuilder();
        foreach (var unit in str.AsSpan(startIndex, (endIndex < 0 ? str.Length : endIndex) - startIndex))
        {
            var control = EscapedControls.IndexOf(unit);
            if (control >= 0) builder.Append('\\').Append(EscapeLetters[control]);
            else if (unit is '"' or '\'' or '\\') builder.Append('\\').Append(unit);
            else builder.Append(unit);
        }
        return builder.ToString();
    }

    /// <summary>
    /// Reverses <see cref="EncodeEscape"/>; unknown escapes are unchanged. Appends to the builder if one is given.
    /// </summary>
    public static string DecodeEscape(string? str, StringBuilder? _sb = null)
    {
        // An empty text returns "" even if the given builder has content; otherwise the result
        // includes that content.
        if (string.IsNullOrEmpty(str)) return "";
        var builder = _sb ?? newStringBuilder;
        for (var i = 0; i < str.Length; i++)
        {
            var unit = str[i];
            // A backslash at the very end has no partner and is kept.
            if (unit == '\\' && i + 1 < str.Length)
            {
                var next = str[i + 1];
                var control = EscapeLetters.IndexOf(next);
                if (control >= 0 || next is '"' or '\'' or '\\')
                {
                    unit = control >= 0 ? EscapedControls[control] : next;
                    // Skips the character just consumed, so that an escaped backslash followed by
                    // n gives a backslash and n, not a line break.
                    i++;
                }
            }
            builder.Append(unit);
        }
        return builder.ToString();
    }

    /// <summary>Writes each character as \u with its hexadecimal code, without leading zeros.</summary>
    public static string WordToUnicode(string word)
    {
        var builder = new StringBuilder(word.Length * 6);
        foreach (var unit in word) builder.Append(CultureInfo.InvariantCulture, $"\\u{(int)unit:x}");
        return builder.ToString();
    }

    /// <summary>Reverses <see cref="WordToUnicode"/>, up to the first part that is no character code.</summary>
    public static string UnicodeToWord(string unicode)
    {
        var builder = new StringBuilder();
        foreach (var piece in unicode.Replace("\\", "").Split('u').Skip(1))
        {
            if (!ushort.TryParse(piece, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var unit)) break;
            builder.Append((char)unit);
        }
        return builder.ToString();
    }

    /// <summary>The text's UTF-8 bytes, each as a character; up to 1024 bytes.</summary>
    public static string EncodeToUtf8(string? unicodeString)
    {
        if (string.IsNullOrEmpty(unicodeString)) return "";
        // GetBytes throws if the bytes don't fit the buffer. Latin-1 maps each byte to the
        // character with the same code, so "é" becomes two characters.
        var count = Encoding.UTF8.GetBytes(unicodeString, m_bytes);
        return Encoding.Latin1.GetString(m_bytes, 0, count);
    }

    /// <summary>The text whose UTF-8 bytes are the characters of a string; up to 1024 bytes.</summary>
    public static string DecodeFromUtf8(string? utf8String)
    {
        if (string.IsNullOrEmpty(utf8String)) return "";
        if (utf8String.Length > BufferSize) throw new ArgumentException("The byte string is too long.", nameof(utf8String));
        // Only the low 8 bits of each character are kept. UTF-8 never decodes to more UTF-16 units
        // than it has bytes, so m_chars is large enough.
        for (var i = 0; i < utf8String.Length; i++) m_bytes[i] = (byte)utf8String[i];
        var count = Encoding.UTF8.GetChars(m_bytes, 0, utf8String.Length, m_chars, 0);
        return new string(m_chars, 0, count);
    }

    /// <summary>Latin characters count as 1, all others as 2.</summary>
    public static int ByteLength(string? text)
    {
        var length = 0;
        // Only ASCII counts as 1: "é" counts as 2, and a character made of a surrogate pair as 4.
        foreach (var unit in text.AsSpan()) length += unit < 128 ? 1 : 2;
        return length;
    }

    /// <summary>
    /// Both limits are inclusive, and null has length 0.
    /// </summary>
    public static bool ValidStringLength(string? text, int minByte, int maxByte)
    {
        var length = ByteLength(text);
        return length >= minByte && length <= maxByte;
    }

    /// <summary>
    /// True for any character outside ASCII, so "é" counts as well; null gives false.
    /// </summary>
    public static bool HasChinese(string? text) => text.AsSpan().ContainsAnyExceptInRange('\0', '\x7F');

    /// <summary>
    /// Gives 32 uppercase hexadecimal digits, computed from the UTF-8 bytes.
    /// </summary>
    public static string ConvertToMd5(string sourceStr) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(sourceStr)));

    public static void AddNotRepeatList(List<string>? strList, string? str)
    {
        if (strList is null || string.IsNullOrEmpty(str) || strList.Contains(str)) return;
        strList.Add(str);
    }

    /// <summary>Reads pairs such as "{{1,10},{2,20}}". Throws for a key without a value and for an invalid number.</summary>
    public static Dictionary<int, int> StringToIntDic(string? str)
    {
        var result = new Dictionary<int, int>();
        if (string.IsNullOrEmpty(str) || str == "{}") return result;
        if (str.Length < 2) throw new FormatException($"\"{str}\" is no list of pairs.");
        // Only the outer braces are cut here; Number trims the inner ones. "{{1,10},{2,20}}" is
        // split into "{1", "10}", "{2" and "20}", so keys have even indices.
        var pieces = str[1..^1].Split(',');
        if (pieces.Length % 2 != 0) throw new FormatException($"\"{str}\" has a key without a value.");
        // Add throws for a repeated key.
        for (var i = 0; i < pieces.Length; i += 2) result.Add(Number(pieces[i]), Number(pieces[i + 1]));
        return result;

        static int Number(string piece) => int.Parse(piece.Trim('{', '}'), CultureInfo.InvariantCulture);
    }
}
