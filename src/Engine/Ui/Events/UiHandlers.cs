using System.Numerics;

namespace Engine;

// Interfaces with which components receive interface events. Of several objects above one another in the hierarchy, the one
// nearest to the touched element receives presses, clicks, drags, drops and the wheel; all of them receive entering and leaving.

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}

/// <summary>Called at the end of a press that began on this object, wherever the pointer is.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>Called at a press that may become a drag of this object or of one in it.</summary>
public interface IPrepareDrag
{
    void OnPrepareDrag(PointerEvent e);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent e);
}

public interface IDrag
{
    void OnDrag(PointerEvent e);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent e);
}

/// <summary>Called when a dragged object is released over this one.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent e);
}

public interface IScroll
{
    void OnScroll(PointerEvent e);
}

public interface ISelect
{
    void OnSelect(UiEvent e);
}

public interface IDeselect
{
    void OnDeselect(UiEvent e);
}

/// <summary>Called every frame while the object is selected.</summary>
public interface IUpdateSelected
{
    void OnUpdateSelected(UiEvent e);
}

public interface IMove
{
    void OnMove(MoveEvent e);
}

public interface ISubmit
{
    void OnSubmit(UiEvent e);
}

public interface ICancel
{
    void OnCancel(UiEvent e);
}

/// <summary>A handler that leaves some events to the objects above, for example drags to the list around it.</summary>
public interface ISelectiveHandler
{
    /// <param name="handler">One of the interfaces above.</param>
    bool Wants(Type handler);
}

/// <summary>
/// A scroll view. It leaves drags and the wheel to a scroll view around it if only that one can scroll this way.
/// </summary>
public interface IScroller
{
    bool ScrollsAlong(Vector2 way);
}
