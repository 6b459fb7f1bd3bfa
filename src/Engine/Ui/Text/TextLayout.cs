using System.Numerics;

namespace Engine;

/// <summary>A 16-bit unit of a laid-out text. Units of tags have no width.</summary>
public struct TextCharacter
{
    /// <summary>The distance from the line's left end, in whole units.</summary>
    public int X;
    public int Advance;
    public int Line;
    public int Size;
    public uint Color;
    public FontStyle Style;
    /// <summary>The height of a picture that starts here; 0 for letters.</summary>
    public float PictureHeight;
    public bool IsTag;
}

/// <summary>A line; `End` is the index after its last character.</summary>
public readonly record struct TextLine(int First, int End, int Width, int Top, int Height, int Size);

/// <summary>
/// Lays texts out: breaks lines, measures, places every character and creates its quad. Keep an instance and reuse it: it grows
/// to the longest text and then allocates nothing. Measures are whole units.
/// </summary>
public sealed class TextLayout
{
    private const string NeverFirst = "，。、；：？！）》」』】〉”’…,.;:?!)]}%";
    private const string NeverLast = "（《「『【〈“‘([{";

    private TextCharacter[] characters = [];
    private readonly List<TextLine> lines = [];
    private TextSettings settings;
    private string text = "";

    /// <summary>The width of the widest line and the height of all lines.</summary>
    public Vector2 Size { get; private set; }

    public ReadOnlySpan<TextCharacter> Characters => characters.AsSpan(0, Count);

    public ReadOnlySpan<TextLine> Lines => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(lines);

    /// <summary>Less than the text's length if its last lines were cut off.</summary>
    public int Count { get; private set; }

    /// <summary>The size in use, which may result from fitting.</summary>
    public int FontSize => settings.Size;

    /// <summary>From the upper left corner of the room to the top of the first line, y upwards.</summary>
    private Vector2 BlockOffset => new(0, -MathF.Round((settings.Room.Y - Size.Y) * settings.Alignment.FreeBefore().Y));

    public void LayOut(string content, in TextSettings wanted)
    {
        (text, settings) = (content, wanted);
        if (settings.LargestFit > 0) ChooseSize(settings.SmallestFit, settings.LargestFit);
        Measure();
        if (!settings.CutsOff) return;
        while (lines.Count > 1 && lines[^1].Top + lines[^1].Height > settings.Room.Y)
        {
            Count = lines[^1].First;
            lines.RemoveAt(lines.Count - 1);
        }
        Size = Size with { Y = lines[^1].Top + lines[^1].Height };
    }

    /// <summary>From the upper left corner of the room to that of the line, y upwards.</summary>
    public Vector2 LineOffset(int line)
    {
        var at = lines[line];
        var free = settings.Room.X - WidthWithoutEndBlanks(at);
        return BlockOffset + new Vector2(MathF.Round(free * settings.Alignment.FreeBefore().X), -at.Top);
    }

    /// <summary>
    /// Adds four corners for every character, with the room's upper left corner at the origin. The corners of a letter extend
    /// beyond its shape by <see cref="RimOf"/>.
    /// </summary>
    public void AddTo(UiMesh mesh, Vector2 origin, Color? outline = null)
    {
        var quads = mesh.AddQuads(Count);
        for (var line = 0; line < lines.Count; line++) AddLine(quads, lines[line], origin + LineOffset(line), outline);
    }

    /// <summary>How far a character's quad extends beyond its shape on each side.</summary>
    public float RimOf(int index)
    {
        ref readonly var at = ref characters[index];
        var hasRim = !at.IsTag && at.Advance > 0 && !IsBlank(text[index]) && settings.Font.PictureOf(text[index]) is null;
        return hasRim ? GlyphAtlas.Margin(PixelsOf(at.Size, out var scale)) / scale : 0;
    }

    /// <summary>The size at which the atlas draws letters, and the number of its pixels for a unit.</summary>
    private static int PixelsOf(int size, out float scale)
    {
        scale = Math.Min(Screen.PixelsPerUnit, (float)GlyphAtlas.MostPixels / size);
        return (int)MathF.Round(size * scale);
    }

    private static bool IsBlank(char c) => c is ' ' or '\t' or '\u3000';

    private static bool IsIdeograph(char c) => c >= '\u2E80' && c is < '\uD800' or >= '\uF900';

    private static bool CanBreakBetween(char before, char after) =>
        IsBlank(before)
        || ((IsIdeograph(before) || IsIdeograph(after) || char.IsSurrogate(after))
            && !NeverFirst.Contains(after) && !NeverLast.Contains(before));

    private void ChooseSize(int smallest, int largest)
    {
        while (smallest < largest)
        {
            settings.Size = (smallest + largest + 1) / 2;
            Measure();
            if (Size.X <= settings.Room.X && Size.Y <= settings.Room.Y) smallest = settings.Size;
            else largest = settings.Size - 1;
        }
        settings.Size = Math.Max(smallest, 1);
    }

    private void Measure()
    {
        Count = text.Length;
        if (Count > characters.Length) characters = new TextCharacter[Math.Max(Count, characters.Length * 2)];
        lines.Clear();
        Size = Vector2.Zero;
        ReadCharacters();
        BreakLines();
    }

    private void ReadCharacters()
    {
        var tags = new TextTags(settings);
        for (var i = 0; i < Count; i++)
        {
            var picture = Vector2.Zero;
            var length = settings.ReadsTags && text[i] == '<' ? tags.Read(text.AsSpan(i), out picture) : 0;
            if (length > 0)
            {
                characters.AsSpan(i, length).Fill(new TextCharacter { Size = tags.Size, IsTag = true });
                characters[i].Advance = (int)MathF.Round(picture.X);
                characters[i].PictureHeight = picture.Y;
                i += length - 1;
                continue;
            }
            var pair = char.IsHighSurrogate(text[i]) && i + 1 < Count && char.IsLowSurrogate(text[i + 1]);
            var character = pair ? char.ConvertToUtf32(text[i], text[i + 1]) : text[i];
            characters[i] = new TextCharacter
            {
                Advance = settings.Font.Advance(character, tags.Size, tags.Style),
                Size = tags.Size,
                Color = tags.Rgba,
                Style = tags.Style,
            };
            if (pair) characters[++i] = new TextCharacter { Size = tags.Size, IsTag = true };
        }
    }

    private void BreakLines()
    {
        var (start, x, breakAt, before) = (0, 0, 0, '\0');
        for (var i = 0; i < Count; i++)
        {
            ref var at = ref characters[i];
            at.X = x;
            if (at.IsTag && at.Advance == 0) continue;
            if (text[i] == '\n')
            {
                EndLine(start, i + 1, x);
                (start, x, before) = (i + 1, 0, '\0');
                continue;
            }
            if (settings.Wraps && !IsBlank(text[i]))
            {
                if (before != 0 && (at.IsTag || CanBreakBetween(before, text[i]))) breakAt = i;
                while (x > 0 && x + at.Advance > settings.Room.X)
                {
                    var next = breakAt > start ? breakAt : i;
                    EndLine(start, next, characters[next].X);
                    start = next;
                    x -= characters[next].X;
                    for (var moved = i; moved >= next; moved--) characters[moved].X -= characters[next].X;
                }
            }
            before = at.IsTag ? '\u3000' : text[i];
            x += at.Advance;
        }
        EndLine(start, Count, x);
    }

    private void EndLine(int first, int end, int width)
    {
        var (size, height) = (0, 0f);
        for (var i = first; i < end; i++)
        {
            characters[i].Line = lines.Count;
            if (!characters[i].IsTag) size = Math.Max(size, characters[i].Size);
            height = Math.Max(height, characters[i].PictureHeight);
        }
        if (size == 0) size = first < end ? characters[first].Size : settings.Size;
        var lineHeight = Math.Max(settings.Font.LineHeight(size), (int)MathF.Ceiling(height));
        var top = lines.Count == 0 ? 0 : lines[^1].Top + (int)MathF.Round(lines[^1].Height * settings.LineSpacing);
        lines.Add(new TextLine(first, end, width, top, lineHeight, size));
        Size = new Vector2(Math.Max(Size.X, width), top + lineHeight);
    }

    /// <summary>The width of a line without the space at which it was broken, which must not shift the line.</summary>
    private int WidthWithoutEndBlanks(TextLine line)
    {
        if (line.End >= text.Length || (line.End > line.First && text[line.End - 1] == '\n')) return line.Width;
        var width = line.Width;
        for (var i = line.End - 1; i >= line.First && (characters[i].IsTag || IsBlank(text[i])); i--)
            width -= characters[i].Advance;
        return width;
    }

    private void AddLine(Span<CanvasVertex> quads, in TextLine line, Vector2 corner, Color? outline)
    {
        for (var i = line.First; i < line.End; i++)
        {
            ref readonly var at = ref characters[i];
            var quad = quads.Slice(i * 4, 4);
            var pen = corner + new Vector2(at.X, 0);
            if (!at.IsTag && at.Advance > 0 && !IsBlank(text[i]))
            {
                AddLetter(quad, i, line, pen, outline);
                continue;
            }
            // An invisible quad with the character's room, for code that needs its position.
            var bottom = pen - new Vector2(0, (line.Height + at.PictureHeight) / 2);
            Fill(quad, bottom, bottom + new Vector2(at.Advance, at.PictureHeight), default, 0, 0);
        }
    }

    private void AddLetter(Span<CanvasVertex> quad, int index, in TextLine line, Vector2 pen, Color? outline)
    {
        ref readonly var at = ref characters[index];
        var font = settings.Font;
        var character = char.IsHighSurrogate(text[index]) ? char.ConvertToUtf32(text[index], text[index + 1]) : text[index];
        // Letters of all sizes are on the line's base line. If a picture makes the line higher, they are vertically centred.
        var drop = MathF.Round(font.Ascent(line.Size) - font.Ascent(at.Size)) + (line.Height - font.LineHeight(line.Size)) / 2;
        if (font.PictureOf(character) is { } picture)
        {
            var foot = pen - new Vector2(0, drop + at.Size);
            Fill(quad, foot, foot + picture.Size * font.PictureScale(at.Size), picture.Uv, at.Color, 0, isGlyph: false);
            return;
        }
        var isBold = at.Style is FontStyle.Bold or FontStyle.BoldItalic;
        var glyph = GlyphAtlas.Find(font, character, PixelsOf(at.Size, out var scale), isBold, outline is not null);
        var upperLeft = pen + new Vector2(glyph.OffsetX, -glyph.OffsetY) / scale - new Vector2(0, drop);
        var size = new Vector2(glyph.Width, glyph.Height) / scale;
        var atlas = (float)GlyphAtlas.Texture.Width;
        var (right, bottom) = (glyph.X + glyph.Width, glyph.Y + glyph.Height);
        var uv = new Vector4(glyph.X / atlas, 1 - bottom / atlas, right / atlas, 1 - glyph.Y / atlas);
        var rim = outline is { } o ? (o with { A = o.A * (at.Color >> 24) / 255f }).ToBytes() : 0;
        Fill(quad, upperLeft - new Vector2(0, size.Y), upperLeft + new Vector2(size.X, 0), uv, at.Color, rim);
        if (at.Style >= FontStyle.Italic) Slant(quad, pen.Y - drop - font.Ascent(at.Size));
    }

    private static void Fill(
        Span<CanvasVertex> quad, Vector2 min, Vector2 max, Vector4 uv, uint color, uint outline, bool isGlyph = true)
    {
        var corner = new CanvasVertex { Color = color, Outline = outline, Kind = isGlyph ? 1 : 0 };
        quad[0] = corner with { Position = new Vector3(min.X, max.Y, 0), Uv = new Vector2(uv.X, uv.W) };
        quad[1] = corner with { Position = new Vector3(max, 0), Uv = new Vector2(uv.Z, uv.W) };
        quad[2] = corner with { Position = new Vector3(max.X, min.Y, 0), Uv = new Vector2(uv.Z, uv.Y) };
        quad[3] = corner with { Position = new Vector3(min, 0), Uv = new Vector2(uv.X, uv.Y) };
    }

    private static void Slant(Span<CanvasVertex> quad, float baseLine)
    {
        foreach (ref var corner in quad) corner.Position.X += (corner.Position.Y - baseLine) * 0.2f;
    }
}
