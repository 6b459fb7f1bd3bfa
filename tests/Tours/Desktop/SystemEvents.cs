using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tours.Desktop;

/// <summary>Sends the window the system's events while an input method is at work, and shows a frame.</summary>
internal static unsafe class SystemEvents
{
    public static void Compose(string draft, int caret) => SendText(draft, text =>
        new SDL_Event { edit = new() { type = SDL_EventType.SDL_EVENT_TEXT_EDITING, text = (byte*)text, start = caret } });

    public static void Type(string written) => SendText(written, text =>
        new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)text } });

    /// <summary>Presses the key at a letter's place on an American keyboard, which may bear another sign.</summary>
    public static void Press(SDL_Scancode place, SDL_Keycode sign)
    {
        Push(Move(place, sign, isDown: true));
        GameWindow.ShowFrame(1 / 60f);
        Push(Move(place, sign, isDown: false));
    }

    public static void PressEnter()
    {
        Push(Enter(isDown: true));
        Push(Enter(isDown: false));
        GameWindow.ShowFrame(1 / 60f);
    }

    /// <summary>Presses or releases Enter, and returns whether the input method gets the keys afterwards.</summary>
    public static bool MoveEnter(bool isDown) => IsWritingAfter(Enter(isDown));

    /// <summary>The same with the key of W, which also repeats while it is held.</summary>
    public static bool MoveW(bool isDown, bool repeats = false)
    {
        var moved = Move(SDL_Scancode.SDL_SCANCODE_W, SDL_Keycode.SDLK_W, isDown);
        moved.key.repeat = repeats;
        return IsWritingAfter(moved);
    }

    /// <summary>This and the next two return the number of touches afterwards.</summary>
    public static int HoldMouse() => CountTouchesAfter(new SDL_Event
    {
        button = new() { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = (byte)SDLButton.SDL_BUTTON_LEFT, down = true },
    });

    public static int LoseFocus() =>
        CountTouchesAfter(new SDL_Event { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });

    /// <summary>The system still believes that the button is down.</summary>
    public static int DragMouse() => CountTouchesAfter(new SDL_Event
    {
        motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, state = SDL_MouseButtonFlags.SDL_BUTTON_LMASK, x = 9 },
    });

    private static SDL_Event Enter(bool isDown) => Move(SDL_Scancode.SDL_SCANCODE_RETURN, SDL_Keycode.SDLK_RETURN, isDown);

    private static SDL_Event Move(SDL_Scancode place, SDL_Keycode sign, bool isDown) => new()
    {
        key = new()
        {
            type = isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP,
            scancode = place,
            key = sign,
            down = isDown,
        },
    };

    private static bool IsWritingAfter(SDL_Event told)
    {
        Push(told);
        for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
        return SDL_TextInputActive(SDL_GL_GetCurrentWindow());
    }

    private static int CountTouchesAfter(SDL_Event told)
    {
        Push(told);
        for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
        return Input.Touches.Length;
    }

    private static void SendText(string text, Func<nint, SDL_Event> make)
    {
        var bytes = Marshal.StringToCoTaskMemUTF8(text);
        Push(make(bytes));
        GameWindow.ShowFrame(1 / 60f);
        Marshal.FreeCoTaskMem(bytes);
    }

    private static void Push(SDL_Event told) => Assert.True(SDL_PushEvent(&told));
}
