using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Touches, mouse, keys and typed text in this frame. The window, tests and tours all use the same methods to add input. Each
/// event arrives once and in order: one that would hide another of the same frame waits for the next.
/// </summary>
public static partial class Input
{
    /// <summary>While its button is down, the mouse counts as a touch with this id.</summary>
    public const int MouseId = 0;

    private const int KeyCount = 512;

    private static readonly List<Signal> Waiting = [];
    private static readonly List<Signal> Now = [];
    private static readonly List<Touch> CurrentTouches = [];
    private static readonly List<int> Delayed = [];
    private static readonly bool[] Held = new bool[KeyCount];
    private static readonly KeyState[] Keys = new KeyState[KeyCount];
    private static readonly List<Key> TypedNow = [];
    private static readonly List<Stroke> StrokesNow = [];
    private static bool delaysTyping;

    [Flags]
    private enum KeyState : byte
    {
        Down = 1,
        Pressed = 2,
        Released = 4,
    }

    private enum SignalKind : byte
    {
        KeyDown,
        KeyUp,
        Stroke,
        Draft,
        Touch,
        Lift,
        MouseAt,
        Wheel,
    }

    /// <summary>In the order in which the touches began.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(CurrentTouches);

    /// <summary>The position of the mouse or the last touch, in screen units from the lower left.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>The wheel's movement in this frame; up and right are positive.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>The text typed in this frame; Chinese text arrives when the input method commits it.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>Keys that were pressed in this frame, and held keys that repeat, in order.</summary>
    public static IReadOnlyList<Key> TypedKeys => TypedNow;

    /// <summary>The texts and typed keys of this frame in their common order, for editing texts.</summary>
    public static IReadOnlyList<Stroke> Strokes => StrokesNow;

    /// <summary>The uncommitted text of an input method, which is shown at the caret without being part of the text.</summary>
    public static string Draft { get; private set; } = "";

    /// <summary>The caret's position within the draft.</summary>
    public static int DraftCaret { get; private set; }

    /// <summary>
    /// Whether an input field receives the keys. For all other code they then seem to be up, so that the hero doesn't walk while
    /// the player chats.
    /// </summary>
    public static bool WritesText { get; internal set; }

    /// <summary>Whether any key was pressed in this frame.</summary>
    public static bool WasAnyPressed => Array.Exists(Keys, static state => (state & KeyState.Pressed) != 0);

    /// <summary>Whether an event is waiting for the next frame.</summary>
    internal static bool IsBehind => Waiting.Count > 0;

    public static bool IsDown(Key key) => !WritesText && Is(key, KeyState.Down);

    /// <summary>Whether the key was pressed in this frame.</summary>
    public static bool WasPressed(Key key) => !WritesText && Is(key, KeyState.Pressed);

    /// <summary>Hides a press of the key from the rest of the frame, since it has already done its work.</summary>
    internal static void Use(Key key) => Keys[(int)key] &= ~KeyState.Pressed;

    public static bool WasReleased(Key key) => Is(key, KeyState.Released);

    public static void Press(Key key) => Press(key, key);

    /// <summary>Presses a key that bears another sign in the player's layout. Shortcuts such as Ctrl+A go by the sign.</summary>
    private static void Press(Key key, Key sign)
    {
        if (key == Key.None || Held[(int)key]) return;
        Held[(int)key] = true;
        Add(SignalKind.KeyDown, (int)key);
        Strike(sign);
    }

    public static void Release(Key key)
    {
        if (!Held[(int)key]) return;
        Held[(int)key] = false;
        Add(SignalKind.KeyUp, (int)key);
    }

    /// <summary>Repeats a held key.</summary>
    public static void Repeat(Key key) => Repeat(key, key);

    private static void Repeat(Key key, Key sign)
    {
        if (Held[(int)key]) Strike(sign);
    }

    public static void Type(string text) => Add(SignalKind.Stroke, stroke: new Stroke(Key.None, text, false, false));

    /// <summary>Sets the draft of an input method; an empty text ends it.</summary>
    public static void Compose(string draft, int caret)
    {
        // Input methods keep releases for themselves. Afterwards arrow keys would select text, and a letter would move the hero.
        Release(Key.LeftShift);
        Release(Key.RightShift);
        for (var letter = Key.A; letter <= Key.Z; letter++) Release(letter);
        Add(SignalKind.Draft, Math.Clamp(caret, 0, draft.Length), stroke: new Stroke(Key.None, draft, false, false));
    }

    /// <summary>Starts or moves a touch, in screen units.</summary>
    public static void TouchAt(Vector2 position, int id = MouseId) => Add(SignalKind.Touch, id, position);

    public static void Lift(int id = MouseId) => Add(SignalKind.Lift, id);

    /// <summary>Presses and releases at a position: the touch starts in the next frame and ends in the one after.</summary>
    public static void Tap(Vector2 position, int id = MouseId)
    {
        TouchAt(position, id);
        Lift(id);
    }

    public static void MoveMouse(Vector2 position) => Add(SignalKind.MouseAt, MouseId, position);

    public static void TurnWheel(Vector2 turn) => Add(SignalKind.Wheel, MouseId, turn);

    internal static void Step()
    {
        Settle();
        Now.AddRange(Waiting);
        Waiting.Clear();
        foreach (var signal in Now)
            if (!Take(in signal)) Waiting.Add(signal);
        Now.Clear();
        Delayed.Clear();
        delaysTyping = false;
    }

    internal static void Reset()
    {
        Waiting.Clear();
        CurrentTouches.Clear();
        Array.Clear(Held);
        Array.Clear(Keys);
        TypedNow.Clear();
        StrokesNow.Clear();
        (Text, Draft, DraftCaret, Wheel, MousePosition, WritesText) = ("", "", 0, default, default, false);
    }

    private static void Add(SignalKind kind, int id = 0, Vector2 position = default, Stroke stroke = default) =>
        Waiting.Add(new Signal(kind, id, position, stroke));

    private static void Strike(Key sign)
    {
        if (sign == Key.None) return;
        Add(SignalKind.Stroke, stroke: new Stroke(sign, "",
            Held[(int)Key.LeftShift] || Held[(int)Key.RightShift], Held[(int)Key.LeftControl] || Held[(int)Key.RightControl]));
    }

    private static bool Is(Key key, KeyState state) => (Keys[(int)key] & state) != 0;

    /// <summary>Ends the states that only apply to a single frame.</summary>
    private static void Settle()
    {
        TypedNow.Clear();
        StrokesNow.Clear();
        (Text, Wheel) = ("", default);
        foreach (ref var key in Keys.AsSpan()) key &= KeyState.Down;
        CurrentTouches.RemoveAll(static t => t.Phase == TouchPhase.Ended);
        foreach (ref var touch in CollectionsMarshal.AsSpan(CurrentTouches))
            touch = touch with { Phase = TouchPhase.Resting, Delta = default };
    }

    /// <summary>Applies an event; false if it must wait, and with it all later ones of the same key or touch.</summary>
    private static bool Take(in Signal signal)
    {
        if (signal.Kind is SignalKind.Stroke or SignalKind.Draft) return !delaysTyping && Write(in signal);
        var isKey = signal.Kind is SignalKind.KeyDown or SignalKind.KeyUp;
        // Keys and touches share a set of numbers: touches are negative.
        var who = isKey ? signal.Id : -1 - signal.Id;
        var isTaken = !Delayed.Contains(who) && signal.Kind switch
        {
            SignalKind.KeyDown => Turn(signal.Id, KeyState.Down | KeyState.Pressed),
            SignalKind.KeyUp => Turn(signal.Id, KeyState.Released),
            SignalKind.Touch => Point(signal.Id, signal.Position),
            SignalKind.Lift => End(signal.Id),
            SignalKind.MouseAt => Hover(signal.Position),
            _ => TurnWheelNow(signal.Position),
        };
        if (isTaken) return true;
        Delayed.Add(who);
        // A waiting press may change which field receives later text.
        delaysTyping |= !isKey;
        return false;
    }

    private static bool Write(in Signal signal)
    {
        var stroke = signal.Stroke;
        if (signal.Kind == SignalKind.Draft)
        {
            (Draft, DraftCaret) = (stroke.Text, signal.Id);
            return true;
        }
        StrokesNow.Add(stroke);
        if (stroke.Key != Key.None) TypedNow.Add(stroke.Key);
        Text += stroke.Text;
        return true;
    }

    /// <summary>
    /// Changes a key's state; false if it has already changed in this frame, since code that checks once a frame must see both
    /// states. While a text is written, nothing checks: keys that waited would move the hero once the text is finished.
    /// </summary>
    private static bool Turn(int key, KeyState state)
    {
        var earlier = Keys[key] & ~KeyState.Down;
        if (earlier != 0 && !WritesText) return false;
        Keys[key] = earlier | state;
        return true;
    }

    private static bool Point(int id, Vector2 position)
    {
        var at = CurrentTouches.FindIndex(t => t.Id == id);
        if (at < 0)
        {
            // This press may select another field, which must not receive what was typed earlier.
            if (StrokesNow.Count > 0) return false;
            CurrentTouches.Add(new Touch(id, position, default, TouchPhase.Began));
            MousePosition = position;
            return true;
        }
        ref var touch = ref CollectionsMarshal.AsSpan(CurrentTouches)[at];
        // After the end of a touch, this is the next press.
        if (touch.Phase == TouchPhase.Ended) return false;
        if (touch.Position == position) return true;
        if (touch.Phase == TouchPhase.Began) return false;
        touch = touch with { Position = position, Delta = touch.Delta + position - touch.Position, Phase = TouchPhase.Moved };
        MousePosition = position;
        return true;
    }

    private static bool End(int id)
    {
        var at = CurrentTouches.FindIndex(t => t.Id == id);
        if (at < 0) return true;
        ref var touch = ref CollectionsMarshal.AsSpan(CurrentTouches)[at];
        if (touch.Phase != TouchPhase.Resting) return false;
        touch = touch with { Phase = TouchPhase.Ended };
        return true;
    }

    private static bool Hover(Vector2 position)
    {
        if (CurrentTouches.Exists(static t => t is { Id: MouseId, Phase: TouchPhase.Ended })) return false;
        MousePosition = position;
        return true;
    }

    private static bool TurnWheelNow(Vector2 turn)
    {
        Wheel += turn;
        return true;
    }

    private readonly record struct Signal(SignalKind Kind, int Id, Vector2 Position, Stroke Stroke);
}
