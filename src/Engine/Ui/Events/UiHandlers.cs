namespace Engine;

// What components implement to take part in interface events. Of those that lie above one another in the hierarchy, the one
// nearest to the touched element takes presses, clicks, drags, drops and the wheel; entering and leaving reach all of them.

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

/// <summary>Hears the release of a press that its own object took, wherever it happens.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}

/// <summary>Hears of the press that may become a drag of it.</summary>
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

/// <summary>Hears that something dragged was let go over it.</summary>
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

/// <summary>Is called every frame while selected.</summary>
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
