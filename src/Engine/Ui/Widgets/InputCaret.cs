using System.Numerics;

namespace Engine;

/// <summary>The caret and the selection of an input field, drawn over its label.</summary>
internal sealed class InputCaret : UiGraphic
{
    private UiInputField? field;
    private (bool IsShown, int Caret, int Anchor, string Text) seen;

    public void Show(UiInputField of, bool isShown)
    {
        var now = (isShown, of.Caret, of.SelectionAnchor, of.Text);
        field = of;
        if (seen == now) return;
        seen = now;
        Redraw();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        if (field is not { IsEditing: true }) return;
        var corner = new Vector2(Rect.Min.X, Rect.Max.Y);
        var (first, end) = field.Selection;
        for (var line = 0; line < field.ShownLines.Length && first < end; line++)
        {
            var at = field.ShownLines[line];
            var (from, to) = (Math.Max(first, at.First), Math.Min(end, at.End));
            if (from >= to) continue;
            var start = field.PlaceOf(from);
            var right = to == at.End ? field.PlaceOf(at.First).X + at.Width : field.PlaceOf(to).X;
            mesh.AddQuad(corner + start - new Vector2(0, at.Height), corner + start with { X = right }, field.SelectionColor);
        }
        if (!seen.IsShown) return;
        var caret = corner + field.PlaceOf(field.Caret);
        var height = field.ShownLines[field.LineOf(field.Caret)].Height;
        mesh.AddQuad(caret - new Vector2(0, height), caret + new Vector2(UiInputField.CaretWidth, 0), field.CaretColor);
    }
}
