namespace Engine;

/// <summary>Keys that edit a text or move through an interface.</summary>
public enum EditKey
{
    None,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    Tab,
    Escape,
    Copy,
    Cut,
    Paste,
    SelectAll,
}

/// <summary>A typed character, which may be a whole surrogate pair, or an editing key.</summary>
public readonly record struct Typed(string? Text, EditKey Key, bool WithShift);

/// <summary>What was typed since the last frame, in order. Whoever edits a text reads it; the rest is dropped at the frame's end.</summary>
public static class TextInput
{
    private static readonly Queue<Typed> Waiting = [];
    private static string ownClipboard = "";

    /// <summary>What copying and pasting use; the window puts the system's clipboard here.</summary>
    public static Func<string> ReadClipboard { get; set; } = static () => ownClipboard;

    public static Action<string> WriteClipboard { get; set; } = static text => ownClipboard = text;

    public static void Type(string text) => Waiting.Enqueue(new Typed(text, EditKey.None, false));

    public static void Press(EditKey key, bool withShift = false) => Waiting.Enqueue(new Typed(null, key, withShift));

    internal static bool TryRead(out Typed typed) => Waiting.TryDequeue(out typed);

    internal static void Clear() => Waiting.Clear();
}
