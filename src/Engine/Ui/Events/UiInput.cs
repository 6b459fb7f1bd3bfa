using System.Numerics;

namespace Engine;

/// <summary>What the interface needs to know of fingers, mouse and keys. The input service fills it; so do tests.</summary>
public static class UiInput
{
    /// <summary>The number of the mouse, which is there without being pressed.</summary>
    public const int Mouse = 0;

    /// <summary>The fingers on the screen, and the mouse while its button is down.</summary>
    public static List<(int Id, Vector2 Position)> Touches { get; } = [];

    /// <summary>Where the mouse rests; null where there is none.</summary>
    public static Vector2? MousePosition { get; set; }

    /// <summary>The wheel's turn in this frame.</summary>
    public static Vector2 Wheel { get; set; }

    public static void Reset()
    {
        Touches.Clear();
        MousePosition = null;
        Wheel = default;
        TextInput.Clear();
    }
}
