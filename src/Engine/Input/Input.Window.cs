using System.Numerics;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Input from the window. The system keeps events in order until a frame reads them.</summary>
public static unsafe partial class Input
{
    private static string ownClipboard = "";
    private static bool isWriting, isDrafting, dropsDraft, isMouseHeld;

    /// <summary>The caret of the active input field: its lower end and its height; null without one.</summary>
    private static (Vector2 Place, float Height)? writer;

    /// <summary>Whether a key is down that ends a text. The release of others may belong to a draft and never arrive.</summary>
    private static bool IsEndKeyHeld => Held[(int)Key.Enter] || Held[(int)Key.NumPadEnter] || Held[(int)Key.Escape];

    private static bool IsLetterHeld => Held.AsSpan((int)Key.A, Key.Z - Key.A + 1).Contains(true);

    /// <summary>The system's clipboard; a text of the process without a window.</summary>
    public static string Clipboard
    {
        get => GameWindow.IsOpen ? SDL_GetClipboardText() ?? "" : ownClipboard;
        set
        {
            ownClipboard = value;
            if (GameWindow.IsOpen) SDL_SetClipboardText(value);
        }
    }

    /// <summary>
    /// Called in every frame by the active input field, so that an input method can show its choices next to the caret.
    /// </summary>
    internal static void WriteAt(Vector2 caret, float height) => writer = (caret, height);

    /// <summary>Drops the draft of an input method when its field is left.</summary>
    internal static void DropDraft() => (Draft, DraftCaret, dropsDraft) = ("", 0, true);

    /// <summary>Called once a frame: passes on all events since the last call.</summary>
    internal static void Listen(NativeWindow window)
    {
        if (writer is not null || isWriting) ServeWriter(window);
        SDL_Event e;
        while (SDL_PollEvent(&e)) Handle(window, in e);
    }

    private static void ServeWriter(NativeWindow window)
    {
        // The input method must get the release of the key that ended the text: otherwise it ignores the next text's first key.
        if (writer is null && IsEndKeyHeld && !isDrafting) return;
        // A key that still moves the hero when the player clicks on a field would repeat its letter there.
        if (!isWriting && IsLetterHeld) writer = null;
        if (writer is null || dropsDraft)
        {
            window.StopWriting();
            HandleDraft("", 0);
        }
        if (writer is { } caret) window.StartWriting(caret.Place, caret.Height);
        (isWriting, dropsDraft, writer) = (writer is not null, false, null);
    }

    private static void Handle(NativeWindow window, in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED: GameWindow.AskToClose(); break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: HandleKey(in e.key); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: Release(KeyCodes.FindPlace(in e.key)); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                HandleDraft("", 0);
                Type(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: HandleDraft(e.edit.GetText() ?? "", e.edit.start); break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var place = window.ToUnits(e.motion.x, e.motion.y);
                if (isMouseHeld) TouchAt(place);
                else MoveMouse(place);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                isMouseHeld = true;
                TouchAt(window.ToUnits(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT: ReleaseMouse(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // The system reports neither a later release of the button nor that the input method has dropped its draft.
                ReleaseMouse();
                HandleDraft("", 0);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when isMouseHeld:
                // Usually a drag out of the window ends before the mouse leaves. If the button went down in the moment in which
                // the mouse entered, the system doesn't report the release outside, and the hero would walk on.
                ReleaseMouse();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: TurnWheel(new Vector2(e.wheel.x, e.wheel.y)); break;
        }
    }

    private static void ReleaseMouse()
    {
        isMouseHeld = false;
        Lift();
    }

    private static void HandleKey(in SDL_KeyboardEvent pressed)
    {
        // During a draft, keys belong to the input method, such as Enter to choose from it.
        if (isDrafting) return;
        var (key, sign) = (KeyCodes.FindPlace(in pressed), KeyCodes.Find(pressed.key));
        // If an input method has kept the release of a letter, the system takes the next press for a repetition.
        if (pressed.repeat && (Held[(int)key] || key is < Key.A or > Key.Z))
        {
            Repeat(key, sign);
            return;
        }
        Press(key, sign);
        if (!isWriting) TypeAsWritten(in pressed);
    }

    /// <summary>
    /// Writes the letter of a key. The system only sends texts after a field has requested them, but in a slow frame the click on
    /// a field and its first letters can arrive together.
    /// </summary>
    private static void TypeAsWritten(in SDL_KeyboardEvent pressed)
    {
        const SDL_Keymod commands = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI;
        var letter = (uint)SDL_GetKeyFromScancode(pressed.scancode, pressed.mod, false);
        if ((pressed.mod & commands) == 0 && Rune.IsValid(letter) && !Rune.IsControl(new Rune(letter)))
            Type(new Rune(letter).ToString());
    }

    /// <summary>`caret` counts whole characters; it is negative if the system doesn't know it.</summary>
    private static void HandleDraft(string draft, int caret)
    {
        if (!isDrafting && draft.Length == 0) return;
        isDrafting = draft.Length > 0;
        Compose(draft, caret < 0 ? draft.Length
            : draft.EnumerateRunes().Take(caret).Sum(static rune => rune.Utf16SequenceLength));
    }
}
