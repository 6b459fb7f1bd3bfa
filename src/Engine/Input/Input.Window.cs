using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Engine;

/// <summary>
/// What the window hears. It listens several times a frame, since the window library forgets a click that is over when it looks.
/// </summary>
public static partial class Input
{
    /// <summary>An input method hands over its text up to a frame after the Enter that chose it.</summary>
    private const int FramesForText = 2;

    private static readonly List<Key> Held = [];
    private static string ownClipboard = "";
    private static bool mouseIsDown;
    private static Vector2 mouseWas;
    private static int enterWaits;
    private static bool enterIsNew;

    /// <summary>The system's clipboard, or one of our own without a window.</summary>
    public static string Clipboard
    {
        get => GameWindow.IsOpen ? Raylib.GetClipboardText_() : ownClipboard;
        set
        {
            ownClipboard = value;
            if (GameWindow.IsOpen) Raylib.SetClipboardText(value);
        }
    }

    internal static void Listen()
    {
        Raylib.PollInputEvents();
        // The library forgets the close button when it looks again.
        if (Raylib.WindowShouldClose()) GameWindow.AskToClose();
        enterIsNew = false;
        ListenToKeys();
        ListenToText();
        ListenToMouse();
    }

    /// <summary>An Enter that only chose a text of the input method is none for the game.</summary>
    internal static void DeliverEnter()
    {
        if (enterWaits == 0 || --enterWaits > 0) return;
        Press(Key.Enter);
        if (!Held.Contains(Key.Enter)) Release(Key.Enter);
    }

    private static void ListenToKeys()
    {
        for (var i = Held.Count - 1; i >= 0; i--)
        {
            var key = Held[i];
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key)) Repeat(key);
            if (Raylib.IsKeyDown((KeyboardKey)key)) continue;
            Held.RemoveAt(i);
            if (key != Key.Enter || enterWaits == 0) Release(key);
        }
        while (Raylib.GetKeyPressed() is var number and not 0)
        {
            var key = (Key)number;
            if ((uint)number >= KeyCount || Held.Contains(key)) continue;
            if (key == Key.Enter) (enterWaits, enterIsNew) = (FramesForText, true);
            else Press(key);
            if (Raylib.IsKeyDown((KeyboardKey)number)) Held.Add(key);
            else if (key != Key.Enter) Release(key);
        }
    }

    private static void ListenToText()
    {
        var first = Raylib.GetCharPressed();
        if (first == 0) return;
        var text = new StringBuilder();
        for (var code = first; code != 0; code = Raylib.GetCharPressed())
            if (Rune.IsValid(code)) text.Append(new Rune(code).ToString());
        // Text that came before the key, or with it, was typed by hand.
        if (!enterIsNew) enterWaits = 0;
        Type(text.ToString());
    }

    private static void ListenToMouse()
    {
        var pixels = Raylib.GetMousePosition() * (Raylib.GetRenderWidth() / Math.Max((float)Raylib.GetScreenWidth(), 1));
        var position = new Vector2(pixels.X, Screen.PixelHeight - pixels.Y) / Screen.PixelsPerUnit;
        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != default) TurnWheel(wheel);
        var isDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        if (isDown && (!mouseIsDown || position != mouseWas)) TouchAt(position);
        else if (position != mouseWas) MoveMouse(position);
        if (mouseIsDown && !isDown) Lift();
        (mouseIsDown, mouseWas) = (isDown, position);
    }
}
