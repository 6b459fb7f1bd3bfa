/*
 * Places the letters and pictures of a text after the base class has filled the mesh. `LayOutAnew`
 * walks the letters with a pen: `Move` sets a letter down, `AddPicture` notes a picture in place
 * of its code, and `BeginLine` and `EndLine` close a line once its full height is known. The
 * picture centres end up in `m_PosList`, which `RefreshImage` reads afterwards. Letter i of the
 * layout, character i of `Text` and corners 4i to 4i + 3 must belong together.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace CustomUI;

/// <summary>
/// Lays the letters out again, from left to right with a space of one unit. The base class has created their quads; only the
/// positions change.
/// </summary>
public sealed partial class PicText
{
    /// <summary>The space between two letters or pictures.</summary>
    private const int Space = 1;

    /// <summary>The pictures in the present line, with their left edges.</summary>
    private readonly List<(ConfigSerDataPicText Row, float X)> linePictures = [];

    /// <summary>The position of the next letter, on the line's lower edge without its pictures.</summary>
    private Vector2 pen;
    private float lineHeight;
    private int lineStart;

    private void LayOutAnew(Span<CanvasVertex> corners)
    {
        m_PosList.Clear();
        linePictures.Clear();
        (pen, lineHeight, lineStart) = (new Vector2(Rect.Min.X, Rect.Max.Y - FontSize), FontSize, 0);
        var (code, count) = (Code().Match(Text), Layout.Count);
        for (var i = 0; i < count; i++)
        {
            while (code.Success && code.Index < i) code = code.NextMatch();
            // An unknown number gives no row, so its code stays visible as plain letters, one per
            // round.
            var row = code.Success && code.Index == i ? RowOf(code) : null;
            var length = row is null ? 1 : code.Length;
            var widest = 0f;
            // For a code this is only its widest letter; `AddPicture` tests the picture's own
            // width.
            for (var part = i; part < i + length; part++) widest = Math.Max(widest, WidthOf(part, corners));
            var step = widest > 0 ? Space + widest : 0;
            if (pen.X + step > Rect.Max.X || (i > 0 && Text[i - 1] == '\n')) BeginLine(i, corners);
            // Read before `Move` changes the quad, since it needs the position from the base
            // class.
            var height = HeightAboveLine(i, corners);
            if (pen.Y + height < Rect.Min.Y)
            {
                EndLine(i, corners);
                Hide(i, count, corners);
                return;
            }
            if (row is null)
            {
                Move(i, new Vector2(pen.X, pen.Y + height), corners);
                pen.X += step;
                continue;
            }
            AddPicture(row, i, corners);
            Hide(i, i + length, corners);
            // The loop adds the last one: "f12;" at 5 sets i to 8, and 9 follows.
            i += length - 1;
        }
        EndLine(count, corners);
    }

    private static ConfigSerDataPicText? RowOf(Match code) =>
        GetConfigByConfigId(int.Parse(code.Groups[1].ValueSpan, CultureInfo.InvariantCulture));

    private static float WidthOf(int letter, Span<CanvasVertex> corners) =>
        corners[letter * 4 + 1].Position.X - corners[letter * 4].Position.X - 2 * Layout.RimOf(letter);

    private static void Hide(int first, int end, Span<CanvasVertex> corners)
    {
        // The corners fall on one point, so nothing shows, but the quad stays and later indices
        // still hold.
        foreach (ref var corner in corners[(first * 4)..(end * 4)]) corner.Position = default;
    }

    /// <summary>The distance from the lower edge of the line to that of the letter.</summary>
    private float HeightAboveLine(int letter, Span<CanvasVertex> corners)
    {
        // With a font size of 20 and no line spacing, a letter whose edge lay 18 below its old
        // line's top gets 2.
        var lineTop = Rect.Max.Y + Layout.LineOffset(Layout.Characters[letter].Line).Y;
        return corners[letter * 4 + 3].Position.Y + Layout.RimOf(letter) - lineTop + FontSize + 2 * LineSpacing;
    }

    private static void Move(int letter, Vector2 lowerLeft, Span<CanvasVertex> corners)
    {
        var quad = corners.Slice(letter * 4, 4);
        var way = new Vector3(lowerLeft - new Vector2(Layout.RimOf(letter)), 0) - quad[3].Position;
        foreach (ref var corner in quad) corner.Position += way;
    }

    private void AddPicture(ConfigSerDataPicText row, int letter, Span<CanvasVertex> corners)
    {
        lineHeight = Math.Max(lineHeight, row.Height);
        if (pen.X + Space + row.Width > Rect.Max.X)
        {
            BeginLine(letter, corners);
            // `BeginLine` has reset the height, so the picture must raise its new line again.
            lineHeight = Math.Max(row.Height, FontSize);
        }
        linePictures.Add((row, pen.X));
        pen.X += Space + row.Width;
    }

    private void BeginLine(int letter, Span<CanvasVertex> corners)
    {
        // The old line needs the old pen and height, so it is placed before both change.
        EndLine(letter, corners);
        pen = new Vector2(Rect.Min.X, pen.Y - LineSpacing - lineHeight);
        lineHeight = FontSize;
    }

    /// <summary>Places a finished line with room for its pictures. A line that would leave the element is hidden.</summary>
    private void EndLine(int end, Span<CanvasVertex> corners)
    {
        var more = lineHeight - FontSize;
        if (pen.Y - more < Rect.Min.Y)
        {
            Hide(lineStart, end, corners);
        }
        else
        {
            // The part of the spare height that goes above: 0, 0.5 or 1. With a font size of 20
            // and a picture of 50, centred letters sink by 15 and a second picture of 30 by 10.
            var share = (int)textAlign / 2f;
            for (var i = lineStart; i < end; i++) Move(i, PlaceOf(i, corners) - new Vector2(0, more * share), corners);
            foreach (var (row, x) in linePictures)
            {
                var free = (FontSize + more - row.Height) * share;
                m_PosList.Add((row, new Vector2(x + row.Width / 2f, pen.Y + FontSize - row.Height / 2f - free)));
            }
        }
        linePictures.Clear();
        lineStart = end;
    }

    private static Vector2 PlaceOf(int letter, Span<CanvasVertex> corners)
    {
        // Adds the rim that `Move` takes off, so `EndLine` shifts a letter by exactly the distance
        // it asks for.
        var corner = corners[letter * 4 + 3].Position;
        return new Vector2(corner.X, corner.Y) + new Vector2(Layout.RimOf(letter));
    }

    [GeneratedRegex(@"f(\d{1,3});")]
    private static partial Regex Code();
}
