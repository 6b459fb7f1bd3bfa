/*
 * Draws up to three kinds of quads over the label: the selection, a thin line under the draft, and
 * the caret. The field calls Show after changes and while it blinks; Show keeps a snapshot and
 * asks for a new mesh when the snapshot differs. FillMesh then reads positions from the field's
 * current layout, so the field lays out its text before it calls Show.
 */
using System.Numerics;

namespace Engine;

/// <summary>The caret and the selection of an input field, drawn over its label.</summary>
internal sealed class InputCaret : UiGraphic
{
    private UiInputField? field;
    private (bool IsShown, int Caret, int Anchor, string Text, string Draft) seen;

    public void Show(UiInputField of, bool isShown)
    {
        var now = (isShown, of.ShownCaret, of.SelectionAnchor, of.Text, of.Draft);
        field = of;
        if (seen == now) return;
        seen = now;
        Redraw();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        if (field is not { IsEditing: true }) return;
        var corner = new Vector2(Rect.Min.X, Rect.Max.Y);
        Mark(mesh, corner, field.Selection, float.PositiveInfinity, field.SelectionColor);
        Mark(mesh, corner, (field.Caret, field.Caret + field.Draft.Length), UiInputField.CaretWidth, field.CaretColor);
        if (!seen.IsShown) return;
        var caret = corner + field.PlaceOf(field.ShownCaret);
        var height = field.ShownLines[field.LineOf(field.ShownCaret)].Height;
        mesh.AddQuad(caret - new Vector2(0, height), caret + new Vector2(UiInputField.CaretWidth, 0), field.CaretColor);
    }

    /// <summary>
    /// Underlays a range of characters, line by line: the lines' full height for a selection, a thin line for a draft.
    /// </summary>
    private void Mark(UiMesh mesh, Vector2 corner, (int First, int End) range, float mostHeight, Color color)
    {
        for (var line = 0; line < field!.ShownLines.Length && range.First < range.End; line++)
        {
            var at = field.ShownLines[line];
            var (from, to) = (Math.Max(range.First, at.First), Math.Min(range.End, at.End));
            if (from >= to) continue;
            var start = field.PlaceOf(from);
            // PlaceOf(to) at a line's end can already mean the start of the next line, so the
            // right edge comes from this line's own width.
            var right = to == at.End ? field.PlaceOf(at.First).X + at.Width : field.PlaceOf(to).X;
            var lower = corner + start - new Vector2(0, at.Height);
            mesh.AddQuad(lower, new Vector2(corner.X + right, lower.Y + Math.Min(at.Height, mostHeight)), color);
        }
    }
}
