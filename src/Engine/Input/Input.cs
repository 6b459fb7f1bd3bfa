using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Fingers, mouse, keys and typed text, as they are in this frame. The window feeds it, and so do tests and tours, through the
/// same operations. What was pressed and let go within one frame counts as let go in the next, so that nobody misses it.
/// </summary>
public static partial class Input
{
    /// <summary>The mouse counts as this finger while its button is down.</summary>
    public const int MouseId = 0;

    private const int KeyCount = 512;

    private static readonly List<Signal> Waiting = [];
    private static readonly List<Signal> Now = [];
    private static readonly List<Touch> CurrentTouches = [];
    private static readonly List<int> Settled = [];
    private static readonly KeyState[] Keys = new KeyState[KeyCount];
    private static readonly List<Key> TypedNow = [];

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
        KeyRepeat,
        Touch,
        Lift,
        MouseAt,
        Wheel,
        Text,
    }

    /// <summary>In the order in which they were set down.</summary>
    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(CurrentTouches);

    /// <summary>Where the mouse is, or the last finger was, in screen units from the lower left.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>The wheel's turn in this frame; up is positive.</summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>What was typed in this frame; Chinese arrives as it is committed.</summary>
    public static string Text { get; private set; } = "";

    /// <summary>Keys pressed in this frame and those that repeat while held, in order: for editing texts.</summary>
    public static IReadOnlyList<Key> TypedKeys => TypedNow;

    /// <summary>
    /// Whether an input field has the keys. They then seem up to everyone else, or the hero would walk while his player chats.
    /// </summary>
    public static bool WritesText { get; internal set; }

    public static bool IsDown(Key key) => !WritesText && Is(key, KeyState.Down);

    /// <summary>Whether it went down in this frame.</summary>
    public static bool WasPressed(Key key) => !WritesText && Is(key, KeyState.Pressed);

    public static bool WasReleased(Key key) => Is(key, KeyState.Released);

    public static bool WithShift => Is(Key.LeftShift, KeyState.Down) || Is(Key.RightShift, KeyState.Down);

    public static bool WithControl => Is(Key.LeftControl, KeyState.Down) || Is(Key.RightControl, KeyState.Down);

    public static void Press(Key key) => Waiting.Add(new Signal(SignalKind.KeyDown, (int)key, default, null));

    public static void Release(Key key) => Waiting.Add(new Signal(SignalKind.KeyUp, (int)key, default, null));

    public static void Repeat(Key key) => Waiting.Add(new Signal(SignalKind.KeyRepeat, (int)key, default, null));

    public static void Type(string text) => Waiting.Add(new Signal(SignalKind.Text, -1, default, text));

    /// <summary>Sets a finger down or moves it, in screen units.</summary>
    public static void TouchAt(Vector2 position, int id = MouseId) =>
        Waiting.Add(new Signal(SignalKind.Touch, id, position, null));

    public static void Lift(int id = MouseId) => Waiting.Add(new Signal(SignalKind.Lift, id, default, null));

    /// <summary>A whole press at a place: down in the next frame, up in the one after.</summary>
    public static void Tap(Vector2 position, int id = MouseId)
    {
        TouchAt(position, id);
        Lift(id);
    }

    public static void MoveMouse(Vector2 position) => Waiting.Add(new Signal(SignalKind.MouseAt, -1, position, null));

    public static void TurnWheel(Vector2 turn) => Waiting.Add(new Signal(SignalKind.Wheel, -1, turn, null));

    internal static void Step()
    {
        Settle();
        Now.AddRange(Waiting);
        Waiting.Clear();
        foreach (var signal in Now) Take(in signal);
        Now.Clear();
        Settled.Clear();
    }

    internal static void Reset()
    {
        Waiting.Clear();
        CurrentTouches.Clear();
        Array.Clear(Keys);
        TypedNow.Clear();
        (Text, Wheel, MousePosition, WritesText) = ("", default, default, false);
    }

    private static bool Is(Key key, KeyState state) => (Keys[(int)key] & state) != 0;

    /// <summary>What was news in the last frame is none any more.</summary>
    private static void Settle()
    {
        TypedNow.Clear();
        (Text, Wheel) = ("", default);
        foreach (ref var key in Keys.AsSpan()) key &= KeyState.Down;
        CurrentTouches.RemoveAll(static t => t.Phase == TouchPhase.Ended);
        foreach (ref var touch in CollectionsMarshal.AsSpan(CurrentTouches))
            touch = touch with { Phase = TouchPhase.Resting, Delta = default };
    }

    private static void Take(in Signal signal)
    {
        // Keys and fingers have numbers of their own: fingers count below the keys here.
        var isKey = signal.Kind is SignalKind.KeyDown or SignalKind.KeyUp or SignalKind.KeyRepeat;
        var who = isKey ? signal.Id : -2 - signal.Id;
        if (signal.Id >= 0 && Settled.Contains(who))
        {
            Waiting.Add(signal);
            return;
        }
        switch (signal.Kind)
        {
            case SignalKind.KeyDown when !Is((Key)signal.Id, KeyState.Down):
                Keys[signal.Id] = KeyState.Down | KeyState.Pressed;
                TypedNow.Add((Key)signal.Id);
                break;
            case SignalKind.KeyRepeat when Is((Key)signal.Id, KeyState.Down):
                TypedNow.Add((Key)signal.Id);
                break;
            case SignalKind.KeyUp when Is((Key)signal.Id, KeyState.Pressed):
                Settled.Add(who);
                Waiting.Add(signal);
                break;
            case SignalKind.KeyUp when Is((Key)signal.Id, KeyState.Down):
                Keys[signal.Id] = KeyState.Released;
                // A second press in the same frame would hide this one's end.
                Settled.Add(who);
                break;
            case SignalKind.Touch: Touch(signal.Id, signal.Position); break;
            case SignalKind.Lift: Lift(in signal, who); break;
            case SignalKind.MouseAt: MousePosition = signal.Position; break;
            case SignalKind.Wheel: Wheel += signal.Position; break;
            case SignalKind.Text: Text += signal.Text; break;
        }
    }

    private static void Touch(int id, Vector2 position)
    {
        MousePosition = position;
        var at = CurrentTouches.FindIndex(t => t.Id == id);
        if (at < 0)
        {
            CurrentTouches.Add(new Touch(id, position, default, TouchPhase.Began));
            return;
        }
        ref var touch = ref CollectionsMarshal.AsSpan(CurrentTouches)[at];
        if (touch.Position == position) return;
        touch = touch with
        {
            Position = position,
            Delta = touch.Delta + position - touch.Position,
            Phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : TouchPhase.Moved,
        };
    }

    private static void Lift(in Signal signal, int who)
    {
        var id = signal.Id;
        var at = CurrentTouches.FindIndex(t => t.Id == id);
        if (at < 0) return;
        Settled.Add(who);
        ref var touch = ref CollectionsMarshal.AsSpan(CurrentTouches)[at];
        if (touch.Phase == TouchPhase.Began) Waiting.Add(signal);
        else touch = touch with { Phase = TouchPhase.Ended };
    }

    private readonly record struct Signal(SignalKind Kind, int Id, Vector2 Position, string? Text);
}
