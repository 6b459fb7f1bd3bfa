/*
 * Translates SDL's key events into the engine's Key values in two ways. Find goes by the sign that
 * the player's layout gives a key, with ranges for runs of consecutive codes and a table for the
 * rest. FindPlace goes by the physical place, but only for the 26 letter places; other keys fall
 * back to Find and thus to their sign.
 */
using SDL;

namespace Engine;

/// <summary>The system's numbers of the keys.</summary>
internal static class KeyCodes
{
    /// <summary>
    /// Keys outside the ranges in Find, which shift by the distance from the first code: SDLK_C
    /// lies 2 after SDLK_A and becomes Key.A + 2. Codes from space to grave are cast directly, so
    /// Key must keep the same numbers there. Keypad 0 stands here because SDL numbers it after
    /// keypad 9, not before 1. A code missing here gives Key's zero value.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Key> Others = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_RETURN] = Key.Enter,
        [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_INSERT] = Key.Insert,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_LEFT] = Key.Left,
        [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_UP] = Key.Up,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_HOME] = Key.Home,
        [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_KP_0] = Key.NumPad0,
        [SDL_Keycode.SDLK_KP_PERIOD] = Key.NumPadPeriod,
        [SDL_Keycode.SDLK_KP_DIVIDE] = Key.NumPadDivide,
        [SDL_Keycode.SDLK_KP_MULTIPLY] = Key.NumPadMultiply,
        [SDL_Keycode.SDLK_KP_MINUS] = Key.NumPadMinus,
        [SDL_Keycode.SDLK_KP_PLUS] = Key.NumPadPlus,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.NumPadEnter,
        [SDL_Keycode.SDLK_LSHIFT] = Key.LeftShift,
        [SDL_Keycode.SDLK_LCTRL] = Key.LeftControl,
        [SDL_Keycode.SDLK_LALT] = Key.LeftAlt,
        [SDL_Keycode.SDLK_RSHIFT] = Key.RightShift,
        [SDL_Keycode.SDLK_RCTRL] = Key.RightControl,
        [SDL_Keycode.SDLK_RALT] = Key.RightAlt,
    };

    /// <summary>`Key.None` for keys that games and texts don't use.</summary>
    public static Key Find(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_SPACE and <= SDL_Keycode.SDLK_GRAVE => (Key)code,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => Key.NumPad1 + (int)(code - SDL_Keycode.SDLK_KP_1),
        _ => Others.GetValueOrDefault(code),
    };

    /// <summary>
    /// The key by its place: letters are those of an American keyboard, so that W, A, S and D lie together in every layout.
    /// </summary>
    public static Key FindPlace(in SDL_KeyboardEvent moved) =>
        moved.scancode is >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z
            ? Key.A + (int)(moved.scancode - SDL_Scancode.SDL_SCANCODE_A) : Find(moved.key);
}
