using System.Runtime.InteropServices;

namespace Lui;

/// <summary>Breaks the content into lines, and groups characters of the same look into runs.</summary>
public sealed partial class LRichText
{
    /// <summary>The height of a line before its real height is known; `PlaceLine` corrects it.</summary>
    private const int LineStep = 27;

    private readonly List<LRenderElement> _elemRenderArr = [];

    private static Font TextFont => DefaultFont.IfExists() ?? Font.Standard;

    private static Vector2 SizeOf(string path) => GetSpriteSizeFunc?.Invoke(path) ?? Vector2.Zero;

    private void AddRenderElements(LRichElement element)
    {
        switch (element)
        {
            case LRichElementText text: AddCharacters(text); break;
            case LRichElementImage image:
                var own = image.width == 0 || image.height == 0 ? SizeOf(image.path) : Vector2.Zero;
                Add(image, image.width != 0 ? image.width : (int)own.X, image.height != 0 ? image.height : (int)own.Y);
                break;
            case LRichElementButton button: Add(button, button.width, button.height); break;
            case LRichElementAnim anim:
                var size = SizeOf(anim.path);
                Add(anim, (int)size.X, (int)size.Y);
                break;
            case LRichElementNewline: AddNewLine(); break;
        }

        void Add(LRichElement source, int width, int height) =>
            _elemRenderArr.Add(new LRenderElement { Source = source, Type = source.type, Width = width, Height = height });
    }

    private void AddNewLine() => _elemRenderArr.Add(new LRenderElement { Type = RichType.TEXT, Height = LineStep });

    private void AddCharacters(LRichElementText element)
    {
        var (text, font, height) = (element.txt, TextFont, TextFont.LineHeight(element.fontSize));
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '\n')
            {
                AddNewLine();
                continue;
            }
            // The second half of a surrogate pair has width 0, so it always stays with the first one.
            var isPair = char.IsHighSurrogate(text[i]) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]);
            var character = isPair ? char.ConvertToUtf32(text[i], text[i + 1]) : text[i];
            _elemRenderArr.Add(new LRenderElement
            {
                Source = element,
                Type = RichType.TEXT,
                Character = text[i],
                Width = char.IsLowSurrogate(text[i]) ? 0 : font.Advance(character, element.fontSize),
                Height = height,
            });
        }
    }

    private void formarRenderers()
    {
        var all = CollectionsMarshal.AsSpan(_elemRenderArr);
        BreakLines(all, maxLineWidth);
        realLineHeight = realLineWidth = 0;
        var drop = 0;
        for (var first = 0; first < all.Length;)
        {
            var end = first;
            while (end < all.Length && all[end].Line == all[first].Line) end++;
            drop = PlaceLine(all[first..end], drop);
            realLineWidth = Math.Max(realLineWidth, BuildLine(all[first..end]));
            first = end;
        }
        // Set before the positions, which are relative to the text's corner.
        if (alignType == RichAlignType.LEFT_TOP) Rect.Size = new Vector2(realLineWidth, realLineHeight);
        else if (alignType == RichAlignType.DESIGN_CENTER) Rect.Size = new Vector2(maxLineWidth, realLineHeight);
        foreach (ref var element in all)
            if (element.Shown is { } shown) shown.PlaceAt(element.Position);
    }

    private static void BreakLines(Span<LRenderElement> all, int maxLineWidth)
    {
        var (line, x) = (1, 0);
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i].IsNewLine)
            {
                line++;
                x = 0;
            }
            else if (x + all[i].Width > maxLineWidth)
            {
                line++;
                x = 0;
                // The rest of the word moves to the new line, too.
                for (var moved = all[i].CanBeginLine ? i : WordStart(all, i); moved < i; moved++) Place(ref all[moved]);
            }
            Place(ref all[i]);
        }

        void Place(ref LRenderElement element)
        {
            (element.Line, element.Position) = (line, new Vector2(x, -LineStep * line));
            x += element.Width;
        }
    }

    /// <summary>The position after the last space in the line before `at`; `at` if there is none.</summary>
    private static int WordStart(Span<LRenderElement> all, int at)
    {
        for (var i = at - 1; i > 0 && all[i].Line == all[at - 1].Line; i--)
            if (all[i].Character == ' ') return i + 1;
        return at;
    }

    /// <summary>Aligns everything in a line to its lower edge. Returns how far the next lines move down.</summary>
    private int PlaceLine(Span<LRenderElement> line, int drop)
    {
        var height = 0;
        foreach (ref var element in line) height = Math.Max(height, element.Height);
        realLineHeight += height;
        drop += height - LineStep;
        foreach (ref var element in line) element.Position.Y -= drop;
        realLineHeight = Math.Max(realLineHeight, (int)-line[0].Position.Y);
        return drop;
    }

    /// <summary>Creates the objects of a line: characters of the same look share a label. Returns the line's width.</summary>
    private int BuildLine(Span<LRenderElement> line)
    {
        var width = 0;
        for (var i = 0; i < line.Length;)
        {
            ref var first = ref line[i];
            var length = 1;
            if (first.Type == RichType.TEXT)
                while (i + length < line.Length && BelongTogether(first, line[i + length])) length++;
            if (!first.IsNewLine) width += Build(ref first, line.Slice(i, length));
            i += length;
        }
        return width;
    }

    /// <summary>Each underlined character has a label of its own.</summary>
    private static bool BelongTogether(in LRenderElement first, in LRenderElement next) =>
        first.Source is LRichElementText a && next.Source is LRichElementText b && !a.isUnderLine && !b.isUnderLine
        && (a == b || (a.color == b.color && a.data == b.data && a.fontSize == b.fontSize && a.isOutLine == b.isOutLine));
}
