/*
 * Gathers the rectangles and texts of the tool widgets into one drawing, in batches of equal
 * texture and depth. BeginDrawing empties it, Fill, DrawText and DrawLines add quads that all end
 * in the last AddQuad, and EndDrawing sorts the batches. Layouts and glyph meshes are kept in
 * slots handed out in the order of calls, so they are only reused if nextSlot starts at 0 again
 * and the calls come in the same order. Tool areas count y downwards but vertices upwards, so y is
 * flipped with the screen's height.
 */
using System.Numerics;

namespace Engine;

/// <summary>Draws the widgets. Texts are only laid out again if they have changed since the last frame.</summary>
public static partial class ToolGui
{
    /// <summary>The outline of texts, which makes them readable on any scene.</summary>
    private static readonly Color Rim = Color.Parse("#1B2230");

    private static readonly CanvasDrawing Drawing = new();
    /// <summary>
    /// The depth of each batch, at the same index as in Drawing.Batches. Both lists must be filled,
    /// sorted and cleared together.
    /// </summary>
    private static readonly List<int> Depths = [];
    private static readonly List<TextSlot> Slots = [];
    private static int nextSlot;

    /// <summary>The text that a widget showed in the last frame, found by its position in the order of calls.</summary>
    private sealed class TextSlot
    {
        public readonly TextLayout Layout = new();
        public readonly TextLayout VisibleLayout = new();
        public readonly UiMesh Mesh = new();
        /// <summary>
        /// What Layout was made from; the text is null until the first layout.
        /// </summary>
        public (string Text, ToolStyle Style, float Width) Seen;
        /// <summary>
        /// The lines and the atlas texture that Mesh was built for. A first line of -1 matches no
        /// request and so forces a rebuild.
        /// </summary>
        public (int First, int End, Texture? Glyphs) Shown = (-1, 0, null);
    }

    internal static CanvasDrawing? Finished => Drawing.IndexCount > 0 ? Drawing : null;

    private static void BeginDrawing()
    {
        // Emptying counts as a change only if there was something to remove, so frames that stay
        // empty keep their version.
        if (Drawing.VertexCount > 0) Drawing.Version++;
        Drawing.VertexCount = Drawing.IndexCount = 0;
        Drawing.Batches.Clear();
        Depths.Clear();
    }

    private static void EndDrawing()
    {
        if (Drawing.VertexCount > 0) Drawing.Version++;
        // There are few batches, mostly in order, so a simple stable sort is best.
        var batches = Drawing.Batches;
        // Greater depths move to the front and equal ones keep their order: 0, 2, 0 becomes 2, 0,
        // 0. The indices can stay in place, since each batch knows its first one.
        for (var i = 1; i < batches.Count; i++)
        {
            for (var at = i; at > 0 && Depths[at] > Depths[at - 1]; at--)
            {
                (batches[at], batches[at - 1]) = (batches[at - 1], batches[at]);
                (Depths[at], Depths[at - 1]) = (Depths[at - 1], Depths[at]);
            }
        }
    }

    /// <summary>
    /// When a widget appears or vanishes, the slots after it shift to other texts. LayOut notices
    /// the difference and lays them out again.
    /// </summary>
    private static TextSlot NextSlot()
    {
        if (nextSlot == Slots.Count) Slots.Add(new TextSlot());
        return Slots[nextSlot++];
    }

    private static TextLayout LayOut(TextSlot slot, string text, ToolStyle style, float width)
    {
        // Width only matters to wrapped text, so resizing an area doesn't cause a new layout for
        // other styles.
        var wanted = (text, style, style.Wraps ? width : 0);
        if (slot.Seen.Text is not null && slot.Seen == wanted) return slot.Layout;
        slot.Seen = wanted;
        slot.Shown = (-1, 0, null);
        slot.Layout.LayOut(text, SettingsFor(style, width));
        return slot.Layout;
    }

    private static TextSettings SettingsFor(ToolStyle style, float width) => new()
    {
        Size = style.FontSize,
        Style = style.IsBold ? FontStyle.Bold : FontStyle.Normal,
        Color = style.Color,
        Wraps = style.Wraps,
        Room = new Vector2(width, 0),
    };

    /// <summary>
    /// Wraps at the room that is left in the group: with its right edge at 300, the cursor at 20
    /// and a padding of 8, that is 272. Takes a slot of its own, apart from the one for drawing.
    /// </summary>
    private static Vector2 Measure(string text, ToolStyle style, float padding)
    {
        var width = group.Area.Right - group.Cursor.X - padding;
        return LayOut(NextSlot(), text, style, width).Size + new Vector2(padding);
    }

    private static void DrawText(ToolArea area, string text, ToolStyle style, Alignment alignment)
    {
        var slot = NextSlot();
        var size = LayOut(slot, text, style, area.Width).Size;
        // Rounded so that centring shifts the text by whole units. Other alignments start at the
        // left.
        var x = alignment == Alignment.Centre ? MathF.Round((area.Width - size.X) / 2) : 0;
        AddLines(slot, text, style, 0, slot.Layout.Lines.Length, area.Width,
            new Vector2(area.X + x, area.Y + MathF.Round((area.Height - size.Y) / 2)), area);
    }

    private static void DrawLines(ToolArea area, string text, float scroll, ToolStyle style)
    {
        var slot = NextSlot();
        var lines = LayOut(slot, text, style, area.Width).Lines;
        var first = 0;
        while (first < lines.Length && lines[first].Top + lines[first].Height <= scroll) first++;
        var end = first;
        while (end < lines.Length && lines[end].Top < scroll + area.Height) end++;
        if (first == end) return;
        AddLines(slot, text, style, first, end, area.Width, new Vector2(area.X, area.Y - scroll + lines[first].Top), area);
    }

    private static void AddLines(TextSlot slot, string text, ToolStyle style, int first, int end, float width, Vector2 corner,
        ToolArea clip)
    {
        if (!GameWindow.IsOpen || text.Length == 0) return;
        // The quads are drawn with the present atlas texture, so a mesh built for another one
        // can't be used.
        if (slot.Shown != (first, end, GlyphAtlas.Texture))
        {
            var lines = slot.Layout.Lines;
            var isWhole = first == 0 && end == lines.Length;
            // The visible lines are laid out as a text of their own that starts at the top, which
            // is why DrawLines adds the top of the first line to the corner.
            if (!isWhole) slot.VisibleLayout.LayOut(text[lines[first].First..lines[end - 1].End], SettingsFor(style, width));
            slot.Mesh.Clear();
            (isWhole ? slot.Layout : slot.VisibleLayout).AddTo(slot.Mesh, Vector2.Zero, Rim);
            slot.Shown = (first, end, GlyphAtlas.Texture);
        }
        var cut = AreaOf(group.Clip.Cut(clip));
        // The cached mesh sits at the origin and is only moved here, so scrolling within the same
        // lines needs no rebuild.
        var offset = new Vector3(corner.X, Screen.Height - corner.Y, 0);
        Span<CanvasVertex> quad = stackalloc CanvasVertex[4];
        for (var i = 0; i + 3 < slot.Mesh.Count; i += 4)
        {
            // A copy, since moving the corners must not alter the cached mesh.
            slot.Mesh.Corners.Slice(i, 4).CopyTo(quad);
            if (quad[0].Position.X == quad[2].Position.X) continue;
            foreach (ref var vertex in quad) vertex.Position += offset;
            if (CanvasWriter.CutUpright(quad, cut)) AddQuad(quad, GlyphAtlas.Texture);
        }
    }

    private static void Fill(ToolArea area, Color color) => AddQuad(area, null, color);

    private static void AddQuad(ToolArea area, Texture? texture, Color color)
    {
        if (color.A <= 0 || !GameWindow.IsOpen) return;
        // On a screen 600 high, an area at y 10 with height 20 reaches from 570 to 590.
        var (min, max, rgba) =
            (new Vector2(area.X, Screen.Height - area.Bottom), new Vector2(area.Right, Screen.Height - area.Y), color.ToBytes());
        // Clockwise from the upper left, so that corners 0 and 2 are the diagonal the indices rely
        // on.
        Span<CanvasVertex> quad =
        [
            new() { Position = new Vector3(min.X, max.Y, 0), Uv = new Vector2(0, 1), Color = rgba },
            new() { Position = new Vector3(max, 0), Uv = Vector2.One, Color = rgba },
            new() { Position = new Vector3(max.X, min.Y, 0), Uv = new Vector2(1, 0), Color = rgba },
            new() { Position = new Vector3(min, 0), Color = rgba },
        ];
        if (CanvasWriter.CutUpright(quad, AreaOf(group.Clip))) AddQuad(quad, texture);
    }

    private static void AddQuad(ReadOnlySpan<CanvasVertex> quad, Texture? texture)
    {
        var drawing = Drawing;
        if (drawing.VertexCount + 4 > drawing.Vertices.Length) Array.Resize(ref drawing.Vertices, drawing.Vertices.Length * 2);
        if (drawing.IndexCount + 6 > drawing.Indices.Length) Array.Resize(ref drawing.Indices, drawing.Indices.Length * 2);
        var (first, index) = (drawing.VertexCount, drawing.IndexCount);
        quad.CopyTo(drawing.Vertices.AsSpan(first));
        // Two triangles along the diagonal: with first at 8, the indices are 8, 9, 10 and 8, 10,
        // 11.
        foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) drawing.Indices[drawing.IndexCount++] = first + corner;
        drawing.VertexCount += 4;
        var batches = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(drawing.Batches);
        // Only the last batch can grow, because its indices end where the new ones begin. The span
        // must not be used after Batches.Add, which may move the list to a new array.
        if (batches.Length > 0 && batches[^1].Texture == texture && Depths[^1] == Depth)
        {
            batches[^1].IndexCount += 6;
            return;
        }
        drawing.Batches.Add(new CanvasBatch { Texture = texture, FirstIndex = index, IndexCount = 6 });
        Depths.Add(Depth);
    }

    private static UiArea AreaOf(ToolArea area) =>
        new(new Vector2(area.X, Screen.Height - area.Bottom), new Vector2(area.Right, Screen.Height - area.Y));
}
