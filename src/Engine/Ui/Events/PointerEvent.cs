using System.Numerics;

namespace Engine;

/// <summary>What every interface event carries.</summary>
[ForScripts]
public class UiEvent
{
    /// <summary>The object selected when the event was sent.</summary>
    public SceneObject? Selected => UiEvents.Selected;
}

/// <summary>A step with the arrow keys: right and up are positive.</summary>
[ForScripts]
public sealed class MoveEvent : UiEvent
{
    public Vector2 Direction { get; internal set; }
}

/// <summary>One finger or the mouse, from its first touch to its last. Positions are screen units.</summary>
[ForScripts]
public sealed class PointerEvent : UiEvent
{
    public int Id { get; init; }

    public Vector2 Position { get; internal set; }

    /// <summary>How far it moved since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The camera of the canvas on which it was pressed.</summary>
    public Camera? PressCamera { get; internal set; }

    /// <summary>The topmost object below it now.</summary>
    public SceneObject? Under { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that it drags, or would.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Set while a drag is prepared, it begins with the first movement instead of after a short way.</summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>The wheel's turn; up is positive.</summary>
    public Vector2 Scroll { get; internal set; }

    internal SceneObject? ClickTarget { get; set; }

    /// <summary>All objects that it is over, the innermost first.</summary>
    internal List<SceneObject> Entered { get; } = [];

    internal bool IsDown { get; set; }

    internal int SeenChanges { get; set; } = -1;
}
