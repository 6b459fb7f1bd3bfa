using System.Numerics;

namespace Engine;

/// <summary>Shows the text, and converts between characters and positions.</summary>
public sealed partial class UiInputField
{
    internal const float CaretWidth = 2;

    private const float BlinkTime = 0.5f;

    private readonly TextLayout layout = new();
    private InputCaret? mark;
    private Vector2? labelHome;
    private double blinkStart;
    private bool isCut;

    private bool IsCaretShown => IsEditing && (int)((Clock.UnscaledTime - blinkStart) / BlinkTime) % 2 == 0;

    internal ReadOnlySpan<TextLine> ShownLines => layout.Lines;

    private void Show()
    {
        if (!IsRunning || !Label.Exists()) return;
        (Label.ReadsTags, Label.Wraps) = (false, Lines != InputLines.Single);
        Label.Text = ShownText;
        if (Placeholder.Exists()) Placeholder.Enabled = text.Length + Draft.Length == 0;
        CutAtEdges();
        if (mark is null && !IsEditing) return;
        if (!mark.Exists())
        {
            mark = new SceneObject("Caret", Label.Object).Add<InputCaret>();
            mark.Rect.Fill();
            mark.TakesTouches = false;
        }
        blinkStart = Clock.UnscaledTime;
        LayOut();
        ScrollToCaret();
        mark.Show(this, IsCaretShown);
    }

    private void Blink()
    {
        if (mark.Exists()) mark.Show(this, IsCaretShown);
    }

    /// <summary>Sets where an input method shows its choices.</summary>
    private void ReportCaret()
    {
        if (!Label.Exists()) return;
        var height = ShownLines[LineOf(ShownCaret)].Height;
        var lower = new Vector2(Label.Rect.Min.X, Label.Rect.Max.Y - height) + PlaceOf(ShownCaret);
        var place = Label.Object.PointToWorld(new Vector3(lower, 0));
        Input.WriteAt(new Vector2(place.X, place.Y), height);
    }

    private void LayOut() => layout.LayOut(ShownText, Label!.Settings with { CutsOff = false });

    /// <summary>
    /// Adds a mask so that a long text isn't visible outside the field, unless the label has a mask of its own.
    /// </summary>
    private void CutAtEdges()
    {
        if (isCut || Label!.Object.Parent != Object) return;
        isCut = true;
        if (Get<UiRectMask>() is not null) return;
        var (field, label, place) = (Object.Rect!, Label.Rect, Label.Object.LocalPosition);
        var before = new Vector2(place.X, place.Y) + label.Min - field.Min;
        var after = field.Max - new Vector2(place.X, place.Y) - label.Max;
        // The text of a single line may be higher than its label, and letters may extend a little beyond the sides.
        if (Lines == InputLines.Single) before.Y = after.Y = 0;
        Object.Add<UiRectMask>().Padding = Vector4.Max(new Vector4(before, after.X, after.Y) - new Vector4(2), Vector4.Zero);
    }

    /// <summary>Scrolls a text that is larger than its label, so that the caret is visible.</summary>
    private void ScrollToCaret()
    {
        var (rect, start, place) = (Label!.Rect, layout.LineOffset(0), PlaceOf(ShownCaret));
        var home = labelHome ??= rect.AnchoredPosition;
        var scroll = home - rect.AnchoredPosition;
        if (Lines == InputLines.Single)
            scroll.X = ScrollTo(scroll.X, place.X, CaretWidth, start.X, layout.Size.X + CaretWidth, rect.Width);
        else
            scroll.Y = -ScrollTo(
                -scroll.Y, -place.Y, layout.Lines[LineOf(ShownCaret)].Height, -start.Y, layout.Size.Y, rect.Height);
        rect.AnchoredPosition = home - scroll;
    }

    /// <summary>The scroll offset at which the caret is within the room, without a gap at either end.</summary>
    private float ScrollTo(float scroll, float place, float size, float start, float length, float room)
    {
        scroll = IsEditing ? Math.Clamp(scroll, place + size - room, Math.Max(place, place + size - room)) : 0;
        return Math.Clamp(scroll, Math.Min(start, 0), Math.Max(start + length - room, 0));
    }

    /// <summary>
    /// The caret's position before a character, at the top of the line: relative to the label's upper left corner, y upwards.
    /// </summary>
    internal Vector2 PlaceOf(int index)
    {
        var line = LineOf(index);
        var (characters, at) = (layout.Characters.Length, layout.Lines[line]);
        var x = index < at.End && index < characters ? layout.Characters[index].X : at.Width;
        return layout.LineOffset(line) + new Vector2(x, 0);
    }

    internal int LineOf(int index)
    {
        var lines = layout.Lines;
        for (var line = lines.Length - 1; line > 0; line--)
            if (index >= lines[line].First) return line;
        return 0;
    }

    private (int First, int End) LineEnds()
    {
        LayOut();
        var line = layout.Lines[LineOf(caret)];
        var isLast = line.End == text.Length && !text.EndsWith('\n');
        return (line.First, isLast || line.End == line.First ? line.End : line.End - 1);
    }

    private int PlaceAt(PointerEvent e)
    {
        if (!Label.Exists() || Label.Rect.LocalPoint(e.Position, e.PressCamera) is not { } local) return caret;
        LayOut();
        var point = local - new Vector2(Label.Rect.Min.X, Label.Rect.Max.Y);
        var line = 0;
        while (line < layout.Lines.Length - 1 && point.Y < layout.LineOffset(line + 1).Y) line++;
        var place = Nearest(line, point.X);
        return place <= caret ? place : Math.Max(place - Draft.Length, caret);
    }

    private int PlaceInLine(int way)
    {
        LayOut();
        var line = LineOf(caret) + way;
        if (line < 0) return 0;
        return line >= layout.Lines.Length ? text.Length : Nearest(line, PlaceOf(caret).X);
    }

    private int Nearest(int line, float x)
    {
        var at = layout.Lines[line];
        x -= layout.LineOffset(line).X;
        for (var i = at.First; i < at.End; i++)
        {
            ref readonly var character = ref layout.Characters[i];
            if (x < character.X + character.Advance / 2f) return i;
        }
        return line == layout.Lines.Length - 1 ? at.End : at.End - 1;
    }
}
