using System.Numerics;

namespace Engine;

/// <summary>The base of all interface events.</summary>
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

/// <summary>A touch or the mouse, from the first contact to the end. Positions are in screen units.</summary>
[ForScripts]
public sealed class PointerEvent : UiEvent
{
    public int Id { get; init; }

    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The camera of the canvas on which the pointer was pressed.</summary>
    public Camera? PressCamera { get; internal set; }

    /// <summary>The topmost object at the pointer's position.</summary>
    public SceneObject? Under { get; internal set; }

    /// <summary>The object that received the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that the pointer drags, or will drag.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>
    /// Can be set in `OnPrepareDrag`: the drag then starts with the first movement instead of at `DragThreshold`.
    /// </summary>
    public bool DragsAtOnce { get; set; }

    /// <summary>The movement of the wheel; up is positive.</summary>
    public Vector2 Scroll { get; internal set; }

    internal SceneObject? ClickTarget { get; set; }

    /// <summary>All objects under the pointer, the innermost first.</summary>
    internal List<SceneObject> Entered { get; } = [];

    internal bool IsDown { get; set; }

    internal int SeenChanges { get; set; } = -1;
}
