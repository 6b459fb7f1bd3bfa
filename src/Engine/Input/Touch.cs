using System.Numerics;

namespace Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Resting,
    /// <summary>It was lifted; this is the last frame that knows it.</summary>
    Ended,
}

/// <summary>A finger on the screen, or the mouse with its button down, in screen units.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);
