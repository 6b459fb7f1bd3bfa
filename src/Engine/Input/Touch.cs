using System.Numerics;

namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Resting,
    /// <summary>The touch has ended; this is the last frame in which it is listed.</summary>
    Ended,
}

/// <summary>A touch on the screen, or the mouse while its button is down, in screen units.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
