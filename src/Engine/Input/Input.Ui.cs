/*
 * Translates key presses, typed text, the wheel and touches into what text fields and the
 * interface read. Keys and text go to TextInput as they arrive, while TellUi copies the current
 * state of wheel and touches to UiInput.
 */
namespace Engine;

/// <summary>Hands on to the interface what concerns it.</summary>
public static partial class Input
{
    private static readonly Dictionary<Key, EditKey> EditKeys = new()
    {
        [Key.Left] = EditKey.Left,
        [Key.Right] = EditKey.Right,
        [Key.Up] = EditKey.Up,
        [Key.Down] = EditKey.Down,
        [Key.Home] = EditKey.Home,
        [Key.End] = EditKey.End,
        [Key.Backspace] = EditKey.Backspace,
        [Key.Delete] = EditKey.Delete,
        [Key.Enter] = EditKey.Enter,
        [Key.NumPadEnter] = EditKey.Enter,
        [Key.Tab] = EditKey.Tab,
        [Key.Escape] = EditKey.Escape,
    };

    private static readonly Dictionary<Key, EditKey> ControlKeys = new()
    {
        [Key.C] = EditKey.Copy,
        [Key.X] = EditKey.Cut,
        [Key.V] = EditKey.Paste,
        [Key.A] = EditKey.SelectAll,
    };

    private static bool uiHasTouches;

    private static void TypeKey(Key key)
    {
        TypedNow.Add(key);
        // Control combinations come first, but other keys fall through, so Control+Left still
        // moves as Left.
        if ((WithControl && ControlKeys.TryGetValue(key, out var edit)) || EditKeys.TryGetValue(key, out edit)) TextInput.Press(edit, WithShift);
    }

    private static void TypeText(string text)
    {
        Text += text;
        // Goes by runes, so that a character made of two UTF-16 units arrives whole.
        foreach (var rune in text.EnumerateRunes()) TextInput.Type(rune.ToString());
    }

    /// <summary>Fingers that were lifted are simply gone for the interface.</summary>
    private static void TellUi()
    {
        if (Wheel != default) UiInput.Wheel = Wheel;
        // The flag allows one more pass after the last touch has gone, which empties the
        // interface's list; without it, that touch would stay there.
        if (!uiHasTouches && CurrentTouches.Count == 0) return;
        UiInput.Touches.Clear();
        foreach (var touch in CurrentTouches)
            if (touch.Phase != TouchPhase.Ended) UiInput.Touches.Add((touch.Id, touch.Position));
        uiHasTouches = UiInput.Touches.Count > 0;
    }
}
