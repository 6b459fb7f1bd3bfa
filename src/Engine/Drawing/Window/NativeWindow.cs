using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's window and its graphics context. There is only one at a time.</summary>
internal sealed unsafe class NativeWindow : IDisposable
{
    /// <summary>Kept with everything on the graphics card when the window closes, so that another window can use it.</summary>
    private static SDL_GLContextState* context;

    private readonly SDL_Window* window;
    private readonly bool isSeen;

    /// <summary>Opens a window. On screens with a higher pixel density it has more pixels than `width` and `height`.</summary>
    public NativeWindow(string title, int width, int height)
    {
        Start();
        isSeen = SDL_GetCurrentVideoDriver() != "offscreen";
        window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (window is null) throw Failure("The window cannot be opened");
        if (context is null) context = SDL_GL_CreateContext(window);
        else SDL_GL_MakeCurrent(window, context);
        if (context is null) throw Failure("The graphics card cannot draw for the window");
        SDL_GL_SetSwapInterval(0);
        FitToScreen(width, height);
        // Remove events that were meant for an earlier window.
        SDL_FlushEvents(SDL_EventType.SDL_EVENT_FIRST, SDL_EventType.SDL_EVENT_LAST);
    }

    /// <summary>Whether there is a display. Without one, frames are still drawn, and screenshots can be taken.</summary>
    public static bool HasDisplay => !OperatingSystem.IsLinux() || IsSet("DISPLAY") || IsSet("WAYLAND_DISPLAY");

    public bool HasFocus => !isSeen || Has(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);

    public bool IsPutAway => Has(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    public (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return (width, height);
        }
    }

    public static void KeepScreenAwake(bool isAwake) => _ = isAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();

    public void Show()
    {
        SDL_GL_SwapWindow(window);
        // Without a display the system doesn't wait for the picture. Unfinished ones would pile up until a frame waits for all.
        if (!isSeen) Gl.Finish();
    }

    /// <summary>Converts a position in the window, measured from the upper left, to screen units.</summary>
    public Vector2 ToUnits(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return new Vector2(x * density, Screen.PixelHeight - y * density) / Screen.PixelsPerUnit;
    }

    /// <summary>Starts the system's input method, which shows its choices next to the caret.</summary>
    public void StartWriting(Vector2 caret, float height)
    {
        if (!SDL_TextInputActive(window)) SDL_StartTextInput(window);
        var scale = Screen.PixelsPerUnit / SDL_GetWindowPixelDensity(window);
        var area = new SDL_Rect
        {
            x = (int)(caret.X * scale),
            y = (int)((Screen.Height - caret.Y - height) * scale),
            w = 1,
            h = (int)(height * scale),
        };
        SDL_SetTextInputArea(window, &area, 0);
    }

    public void StopWriting() => SDL_StopTextInput(window);

    public void Dispose() => SDL_DestroyWindow(window);

    private static void Start()
    {
        if (SDL_WasInit(SDL_InitFlags.SDL_INIT_VIDEO) != 0) return;
        // Signals are only handled while `GameWindow.Run` does so; the game decides whether the screen may sleep; and input
        // fields show drafts of input methods themselves.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // A quick click would count twice if the window manager looks at it first.
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2"u8, "0"u8);
        if (!HasDisplay) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw Failure("There is no screen to open a window on");
        // Loaded here, since the driver would otherwise be unloaded with the first window.
        SDL_GL_LoadLibrary((byte*)null);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    private static bool IsSet(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));

    private static NoWindowException Failure(string what) => new($"{what}: {SDL_GetError()}.");

    /// <summary>
    /// Corrects the size on systems that measure windows in physical pixels, and limits it so that the window fits on the screen
    /// with its frame.
    /// </summary>
    private void FitToScreen(int width, int height)
    {
        SDL_Rect room;
        if (!isSeen || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room)) return;
        var scale = SDL_GetWindowDisplayScale(window) / SDL_GetWindowPixelDensity(window);
        if (!(scale > 1)) scale = 1;
        int top, left, bottom, right;
        SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
        var (roomWidth, roomHeight) = (room.w - left - right, room.h - top - bottom);
        scale = Math.Min(scale, Math.Min((float)roomWidth / width, (float)roomHeight / height));
        if (scale == 1) return;
        (width, height) = ((int)(width * scale), (int)(height * scale));
        SDL_SetWindowSize(window, width, height);
        // Its upper left corner would stay where it is.
        SDL_SetWindowPosition(window, room.x + left + (roomWidth - width) / 2, room.y + top + (roomHeight - height) / 2);
        SDL_SyncWindow(window);
    }

    private bool Has(SDL_WindowFlags flag) => (SDL_GetWindowFlags(window) & flag) != 0;
}
