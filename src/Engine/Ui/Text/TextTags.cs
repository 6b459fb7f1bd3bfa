using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>The tags in texts: color, size, b, i, and quad, which reserves room for a picture. Other text is plain.</summary>
internal struct TextTags(TextSettings settings)
{
    /// <summary>The size limit of pictures, since players write tags, too, and must not be able to fill a chat.</summary>
    private const float LargestPicture = 1000;

    /// <summary>The tags of links, which only some classes of texts read.</summary>
    private const string LinkStart = "<a href=", LinkEnd = "</a>";

    private static readonly Dictionary<string, Color>.AlternateLookup<ReadOnlySpan<char>> Colors = new Dictionary<string, Color>(
        StringComparer.OrdinalIgnoreCase)
    {
        ["aqua"] = Color.Parse("00FFFF"),
        ["black"] = Color.Black,
        ["blue"] = Color.Parse("0000FF"),
        ["brown"] = Color.Parse("A52A2A"),
        ["cyan"] = Color.Parse("00FFFF"),
        ["darkblue"] = Color.Parse("0000A0"),
        ["fuchsia"] = Color.Parse("FF00FF"),
        ["green"] = Color.Parse("008000"),
        ["grey"] = Color.Parse("808080"),
        ["lightblue"] = Color.Parse("ADD8E6"),
        ["lime"] = Color.Parse("00FF00"),
        ["magenta"] = Color.Parse("FF00FF"),
        ["maroon"] = Color.Parse("800000"),
        ["navy"] = Color.Parse("000080"),
        ["olive"] = Color.Parse("808000"),
        ["orange"] = Color.Parse("FFA500"),
        ["purple"] = Color.Parse("800080"),
        ["red"] = Color.Parse("FF0000"),
        ["silver"] = Color.Parse("C0C0C0"),
        ["teal"] = Color.Parse("008080"),
        ["white"] = Color.White,
        ["yellow"] = Color.Parse("FFFF00"),
    }.GetAlternateLookup<ReadOnlySpan<char>>();

    // The text's transparency also applies to its coloured parts.
    private readonly float alpha = settings.Color.A;
    private Nested<uint> colors = new(settings.Color.ToBytes());
    private Nested<int> sizes = new(settings.Size);
    private int bold = settings.Style is FontStyle.Bold or FontStyle.BoldItalic ? 1 : 0;
    private int slanted = settings.Style is FontStyle.Italic or FontStyle.BoldItalic ? 1 : 0;

    /// <summary>
    /// The values of nested tags of one kind. There are eight places, enough for usual texts; deeper tags have no effect.
    /// </summary>
    private struct Nested<T>(T first)
    {
        private Values values = Filled(first);
        private int depth;

        [System.Runtime.CompilerServices.InlineArray(9)]
        private struct Values
        {
            private T first;
        }

        public readonly T Current => values[Math.Min(depth, 8)];

        public readonly bool IsOpen => depth > 0;

        public void Open(T value)
        {
            depth++;
            if (depth <= 8) values[depth] = value;
        }

        public void Close() => depth--;

        private static Values Filled(T value)
        {
            var all = default(Values);
            all[0] = value;
            return all;
        }
    }

    public readonly uint Rgba => colors.Current;

    public readonly int Size => sizes.Current;

    public readonly FontStyle Style => (FontStyle)((bold > 0 ? 1 : 0) + (slanted > 0 ? 2 : 0));

    /// <summary>
    /// Applies the tag that starts here and returns its length; 0 if there is none. For a picture, returns its size, too.
    /// </summary>
    public int Read(ReadOnlySpan<char> text, out Vector2 picture)
    {
        picture = default;
        var end = text.IndexOf('>');
        if (end < 2) return 0;
        var tag = text[1..end];
        var isKnown = tag[0] == '/' ? Close(tag[1..]) : Open(tag, out picture);
        return isKnown ? end + 1 : 0;
    }

    /// <summary>
    /// The beginning of a text with a fraction of its letters, and all tags before them. A link that is cut gets its end tag.
    /// </summary>
    public static string BeginningOf(string text, float share)
    {
        var letters = (int)(Cut(text, int.MaxValue).Letters * Math.Clamp(share, 0, 1));
        var beginning = text.AsSpan(0, Cut(text, letters).End);
        var isCut = beginning.Length < text.Length && beginning.LastIndexOf(LinkStart) > beginning.LastIndexOf(LinkEnd);
        return string.Concat(beginning, isCut ? LinkEnd : "");
    }

    private static (int Letters, int End) Cut(string text, int most)
    {
        var tags = new TextTags(new TextSettings());
        var (letters, end) = (0, 0);
        while (end < text.Length)
        {
            var rest = text.AsSpan(end);
            var length = rest.StartsWith(LinkStart) || rest.StartsWith(LinkEnd) ? rest.IndexOf('>') + 1
                : rest[0] == '<' ? tags.Read(rest, out _) : 0;
            if (length == 0 && letters == most) break;
            if (length == 0) letters++;
            end += length > 0 ? length : char.IsHighSurrogate(text[end]) && end + 1 < text.Length ? 2 : 1;
        }
        return (letters, end);
    }

    private bool Open(ReadOnlySpan<char> tag, out Vector2 picture)
    {
        picture = default;
        if (tag is "b") bold++;
        else if (tag is "i") slanted++;
        else if (tag.StartsWith("color=") && TryColor(tag[6..].Trim('"'), out var color))
            colors.Open((color with { A = color.A * alpha }).ToBytes());
        else if (tag.StartsWith("size=") && int.TryParse(tag[5..], NumberStyles.None, CultureInfo.InvariantCulture, out var size))
            sizes.Open(Math.Clamp(size, 1, 300));
        else if (tag.StartsWith("quad ")) picture = PictureSize(tag);
        else return false;
        return true;
    }

    private bool Close(ReadOnlySpan<char> name)
    {
        if (name is "b" && bold > 0) bold--;
        else if (name is "i" && slanted > 0) slanted--;
        else if (name is "color" && colors.IsOpen) colors.Close();
        else if (name is "size" && sizes.IsOpen) sizes.Close();
        else return false;
        return true;
    }

    private static bool TryColor(ReadOnlySpan<char> text, out Color color) =>
        text.StartsWith("#") ? Color.TryParse(text, out color) : Colors.TryGetValue(text, out color);

    /// <summary>`size` is the height; `width` and `height` give the proportions.</summary>
    private static Vector2 PictureSize(ReadOnlySpan<char> tag)
    {
        var size = Number(tag, " size=", 20);
        var height = Number(tag, " height=", 1);
        var width = height > 0 ? size * Number(tag, " width=", 1) / height : size;
        return Vector2.Clamp(new Vector2(width, size), Vector2.Zero, new Vector2(LargestPicture));
    }

    private static float Number(ReadOnlySpan<char> tag, string name, float otherwise)
    {
        var at = tag.IndexOf(name);
        if (at < 0) return otherwise;
        var value = tag[(at + name.Length)..];
        var end = value.IndexOfAny(" />");
        return float.TryParse(end < 0 ? value : value[..end], CultureInfo.InvariantCulture, out var number)
            && float.IsFinite(number) ? number : otherwise;
    }
}
