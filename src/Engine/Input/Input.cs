using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Fingers, mouse, keys and typed text, as they are in this frame. The window feeds it, and so do tests and tours, through the
/// same operations. Everything arrives once and in order: what would hide other news of the same frame waits for the next one.
/// </summary>
public static partial class Input
{
    /// <summary>The mouse counts as this finger while its button is down.</summary>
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

    /// <summary>In the order in which they were set down.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(CurrentTouches);

    /// <summary>Where the mouse is, or the last finger was, in screen units from the lower left.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>The wheel's turn in this frame; up and right are positive.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>What was typed in this frame; Chinese arrives as it is committed.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>Keys pressed in this frame and those that repeat while held, in order.</summary>
    public static IReadOnlyList<Key> TypedKeys => TypedNow;

    /// <summary>The texts and typed keys of this frame among each other, for editing texts.</summary>
    public static IReadOnlyList<Stroke> Strokes => StrokesNow;

    /// <summary>What an input method has not committed yet: shown where the caret is, and none of the text so far.</summary>
    public static string Draft { get; private set; } = "";

    /// <summary>The caret's place within the draft.</summary>
    public static int DraftCaret { get; private set; }

    /// <summary>
    /// Whether an input field has the keys. They then seem up to all other code, or the hero would walk while the player chats.
    /// </summary>
    public static bool WritesText { get; internal set; }

    /// <summary>Whether something that came already waits for the next frame.</summary>
    internal static bool IsBehind => Waiting.Count > 0;

    public static bool IsDown(Key key) => !WritesText && Is(key, KeyState.Down);

    /// <summary>Whether any key went down in this frame.</summary>
    public static bool WasAnyPressed => Array.Exists(Keys, static state => (state & KeyState.Pressed) != 0);

    /// <summary>Whether it went down in this frame.</summary>
    public static bool WasPressed(Key key) => !WritesText && Is(key, KeyState.Pressed);

    public static bool WasReleased(Key key) => Is(key, KeyState.Released);

    public static void Press(Key key)
    {
        if (key == Key.None || Held[(int)key]) return;
        Held[(int)key] = true;
        Add(SignalKind.KeyDown, (int)key);
        Strike(key);
    }

    public static void Release(Key key)
    {
        if (!Held[(int)key]) return;
        Held[(int)key] = false;
        Add(SignalKind.KeyUp, (int)key);
    }

    /// <summary>A key that is held types again.</summary>
    public static void Repeat(Key key)
    {
        if (Held[(int)key]) Strike(key);
    }

    public static void Type(string text) => Add(SignalKind.Stroke, stroke: new Stroke(Key.None, text, false, false));

    /// <summary>Shows what an input method is about to type; an empty text ends it.</summary>
    public static void Compose(string draft, int caret) =>
        Add(SignalKind.Draft, Math.Clamp(caret, 0, draft.Length), stroke: new Stroke(Key.None, draft, false, false));

    /// <summary>Sets a finger down or moves it, in screen units.</summary>
    public static void TouchAt(Vector2 position, int id = MouseId) => Add(SignalKind.Touch, id, position);

    public static void Lift(int id = MouseId) => Add(SignalKind.Lift, id);

    /// <summary>A whole press at a place: down in the next frame, up in the one after.</summary>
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

    private static void Strike(Key key) => Add(SignalKind.Stroke, stroke: new Stroke(key, "",
        Held[(int)Key.LeftShift] || Held[(int)Key.RightShift], Held[(int)Key.LeftControl] || Held[(int)Key.RightControl]));

    private static bool Is(Key key, KeyState state) => (Keys[(int)key] & state) != 0;

    /// <summary>What was news in the last frame is none any more.</summary>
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

    /// <summary>False when it has to wait, and all that follows of the same key or finger with it.</summary>
    private static bool Take(in Signal signal)
    {
        if (signal.Kind is SignalKind.Stroke or SignalKind.Draft) return !delaysTyping && Write(in signal);
        var isKey = signal.Kind is SignalKind.KeyDown or SignalKind.KeyUp;
        // Keys and fingers have numbers of their own: fingers count below the keys here.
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
        // A press may decide who hears what is typed after it.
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
    /// False when the key has changed in this frame already: code that asks once a frame has to see it both down and up.
    /// </summary>
    private static bool Turn(int key, KeyState state)
    {
        if ((Keys[key] & ~KeyState.Down) != 0) return false;
        Keys[key] = state;
        return true;
    }

    private static bool Point(int id, Vector2 position)
    {
        var at = CurrentTouches.FindIndex(t => t.Id == id);
        if (at < 0)
        {
            // What was typed before still belongs to the field that this press may leave.
            if (WritesText && StrokesNow.Count > 0) return false;
            CurrentTouches.Add(new Touch(id, position, default, TouchPhase.Began));
            MousePosition = position;
            return true;
        }
        ref var touch = ref CollectionsMarshal.AsSpan(CurrentTouches)[at];
        // After its end this is the next press already.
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
