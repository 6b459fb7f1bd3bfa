using System.Numerics;

namespace Engine;

/// <summary>
/// Turns touches, mouse and keys into events of interface elements. An exception in a handler is logged, and the others are still
/// called.
/// </summary>
public static partial class UiEvents
{
    private static readonly List<PointerEvent> Pointers = [];
    private static readonly UiEvent Plain = new();
    private static readonly MoveEvent Arrow = new();
    private static SceneObject? selected;
    private static bool isSelectedByTouch;

    /// <summary>The distance a press must move to become a drag.</summary>
    public static float DragThreshold { get; set; } = 10;

    /// <summary>The object that receives keys; null for none.</summary>
    public static SceneObject? Selected
    {
        get => selected.IfExists();
        set
        {
            isSelectedByTouch = false;
            if (selected == value) return;
            var former = selected;
            selected = value;
            Send<IDeselect, UiEvent>(former, Plain, static (c, e) => c.OnDeselect(e));
            // A handler may have selected another object by now.
            if (selected == value) Send<ISelect, UiEvent>(value, Plain, static (c, e) => c.OnSelect(e));
        }
    }

    private static bool IsWriting => Selected?.Get<UiInputField>() is { IsEditing: true };

    /// <summary>Whether a touch, or the mouse, is over an element that takes touches.</summary>
    public static bool IsPointerOverUi(int id = Input.MouseId)
    {
        foreach (var pointer in Pointers)
            if (pointer.Id == id) return pointer.Under.Exists();
        // Also answers for a touch that has just ended.
        foreach (var touch in Input.Touches)
            if (touch.Id == id) return FindAt(touch.Position) is not null;
        return false;
    }

    /// <summary>
    /// Whether touches or keys go to an element in an object, which must not stand for something else meanwhile.
    /// </summary>
    public static bool IsInUse(SceneObject at) => IsTouched(at) || Selected?.IsInside(at) == true;

    public static bool IsTouched(SceneObject at) => TouchIn(at) is not null;

    /// <summary>Whether an element in an object is pressed, but not dragged.</summary>
    public static bool IsHeld(SceneObject at) => TouchIn(at) is { IsDown: true, IsDragging: false };

    internal static void StepAll()
    {
        // The key that ends a text belongs to the text for the rest of the frame.
        Input.WritesText = IsWriting;
        foreach (var touch in Input.Touches) Follow(PointerOf(touch.Id), touch.Position, touch.Phase != TouchPhase.Ended);
        // Without a touch, the mouse still points at something.
        if (Input.Touches.IsEmpty) Follow(PointerOf(Input.MouseId), Input.MousePosition, isDown: false);
        for (var i = Pointers.Count - 1; i >= 0; i--)
        {
            var pointer = Pointers[i];
            if (pointer.IsDown || pointer.Id == Input.MouseId) continue;
            MoveOver(pointer, null);
            Pointers.Remove(pointer);
        }
        Input.WritesText |= IsWriting;
        Send<IUpdateSelected, UiEvent>(Selected, Plain, static (c, e) => c.OnUpdateSelected(e));
        SendKeys();
    }

    internal static void Reset()
    {
        Pointers.Clear();
        (selected, isSelectedByTouch) = (null, false);
    }

    /// <summary>
    /// Tells dragged objects that are being destroyed of the end of the drag, for example the icon in a row that new data has
    /// removed. The listeners of a whole panel that is destroyed have nothing left to tidy up.
    /// </summary>
    internal static void EndDragsOfDestroyed()
    {
        foreach (var pointer in Pointers)
        {
            if (pointer is not { IsDragging: true, Dragged: { IsDestroyed: true } dragged }) continue;
            if (!IsInDestroyedPanel(dragged))
                Send<IEndDrag, PointerEvent>(dragged, pointer, static (c, e) => c.OnEndDrag(e), hiddenToo: true);
            // So that nothing is dropped later.
            (pointer.IsDragging, pointer.Dragged) = (false, null);
        }
    }

    /// <summary>Panels lie directly in a canvas.</summary>
    private static bool IsInDestroyedPanel(SceneObject dragged)
    {
        var top = dragged;
        while (top.Parent is { IsDestroyed: true } above) top = above;
        return top.Parent is null || (top != dragged && top.Parent.Get<Canvas>() is not null);
    }

    private static PointerEvent? TouchIn(SceneObject at)
    {
        foreach (var pointer in Pointers)
        {
            if (pointer.Pressed?.IsInside(at) == true || pointer.Dragged?.IsInside(at) == true
                || pointer.ClickTarget?.IsInside(at) == true) return pointer;
        }
        return null;
    }

    private static PointerEvent PointerOf(int id)
    {
        foreach (var pointer in Pointers)
            if (pointer.Id == id) return pointer;
        var created = new PointerEvent { Id = id, Position = new Vector2(float.NaN) };
        Pointers.Add(created);
        return created;
    }

    private static void Follow(PointerEvent pointer, Vector2 position, bool isDown)
    {
        pointer.Delta = float.IsNaN(pointer.Position.X) ? Vector2.Zero : position - pointer.Position;
        pointer.Position = position;
        // Under a pointer that doesn't move, nothing changes until a canvas changes.
        var isResting = isDown == pointer.IsDown && pointer.Delta == Vector2.Zero && pointer.SeenChanges == Canvas.Changes;
        var hit = isResting ? null : FirstHit(position);
        if (!isResting) MoveOver(pointer, hit?.Object);
        pointer.SeenChanges = Canvas.Changes;
        if (isDown && !pointer.IsDown) Press(pointer, hit);
        else if (isDown && pointer.Delta != Vector2.Zero) Drag(pointer);
        else if (!isDown && pointer.IsDown) Release(pointer);
        if (pointer.Id != Input.MouseId || Input.Wheel == default) return;
        pointer.Scroll = Input.Wheel;
        var scrolled = ScrollerAlong<IScroll>(pointer.Scroll, HandlerOf<IScroll>(pointer.Under));
        Send<IScroll, PointerEvent>(scrolled, pointer, static (c, e) => c.OnScroll(e));
    }

    /// <summary>Leaves all objects that don't contain the present element, and enters those that now do.</summary>
    private static void MoveOver(PointerEvent pointer, SceneObject? now)
    {
        if (pointer.Under == now) return;
        pointer.Under = now;
        // The former element may have other parents by now, so the entered objects are stored one by one.
        var entered = pointer.Entered;
        for (var i = 0; i < entered.Count;)
        {
            var left = entered[i];
            if (now?.IsInside(left) ?? false)
            {
                i++;
                continue;
            }
            entered.RemoveAt(i);
            Send<IPointerExit, PointerEvent>(left, pointer, static (c, e) => c.OnPointerExit(e));
        }
        var place = 0;
        for (var at = now; at is not null && !entered.Contains(at); at = at.Parent)
        {
            entered.Insert(place++, at);
            Send<IPointerEnter, PointerEvent>(at, pointer, static (c, e) => c.OnPointerEnter(e));
        }
    }

    private static void Press(PointerEvent pointer, UiGraphic? hit)
    {
        (pointer.IsDown, pointer.IsDragging, pointer.DragsAtOnce) = (true, false, false);
        pointer.PressPosition = pointer.Position;
        pointer.PressCamera = hit?.Canvas?.ViewCamera;
        pointer.ClickTarget = HandlerOf<IPointerClick>(pointer.Under);
        var selectable = HandlerOf<ISelect>(pointer.Under);
        if (selectable != Selected) Selected = selectable;
        isSelectedByTouch = true;
        pointer.Pressed = HandlerOf<IPointerDown>(pointer.Under) ?? pointer.ClickTarget;
        Send<IPointerDown, PointerEvent>(pointer.Pressed, pointer, static (c, e) => c.OnPointerDown(e));
        // A listener to the press may begin to listen to the drag.
        pointer.Dragged = HandlerOf<IDrag>(pointer.Under);
        for (var at = pointer.Dragged; at is not null; at = HandlerOf<IDrag>(at.Parent))
            Send<IPrepareDrag, PointerEvent>(at, pointer, static (c, e) => c.OnPrepareDrag(e));
    }

    private static void Drag(PointerEvent pointer)
    {
        if (!pointer.Dragged.Exists() || !pointer.Dragged.ActiveInScene) return;
        if (!pointer.IsDragging)
        {
            var way = pointer.Position - pointer.PressPosition;
            if (!pointer.DragsAtOnce && way.LengthSquared() < DragThreshold * DragThreshold) return;
            pointer.IsDragging = true;
            pointer.Dragged = ScrollerAlong<IDrag>(way, pointer.Dragged);
            Send<IBeginDrag, PointerEvent>(pointer.Dragged, pointer, static (c, e) => c.OnBeginDrag(e));
            if (pointer.Pressed != pointer.Dragged)
            {
                // The pressed element is part of the dragged object, so the press ends without a click.
                Send<IPointerUp, PointerEvent>(pointer.Pressed, pointer, static (c, e) => c.OnPointerUp(e));
                (pointer.Pressed, pointer.ClickTarget) = (null, null);
            }
            else if (pointer.ClickTarget != pointer.Dragged)
            {
                // The pressed list is dragged by a link in it.
                pointer.ClickTarget = null;
            }
        }
        Send<IDrag, PointerEvent>(pointer.Dragged, pointer, static (c, e) => c.OnDrag(e));
    }

    /// <summary>The nearest receiver, or if that is a scroll view that can't scroll this way, one around it that can.</summary>
    private static SceneObject? ScrollerAlong<T>(Vector2 way, SceneObject? nearest) where T : class
    {
        if (nearest?.Get<IScroller>()?.ScrollsAlong(way) != false) return nearest;
        for (var at = HandlerOf<T>(nearest.Parent); at is not null; at = HandlerOf<T>(at.Parent))
            if (at.Get<IScroller>()?.ScrollsAlong(way) == true) return at;
        return nearest;
    }

    private static void Release(PointerEvent pointer)
    {
        pointer.IsDown = false;
        Send<IPointerUp, PointerEvent>(pointer.Pressed, pointer, static (c, e) => c.OnPointerUp(e));
        if (pointer.ClickTarget.Exists() && HandlerOf<IPointerClick>(pointer.Under) == pointer.ClickTarget)
            Send<IPointerClick, PointerEvent>(pointer.ClickTarget, pointer, static (c, e) => c.OnPointerClick(e));
        else if (pointer.IsDragging)
            SendUp<IDrop, PointerEvent>(pointer.Under, pointer, static (c, e) => c.OnDrop(e));
        // The drop may have hidden or destroyed the dragged object, such as the row of a thing that was moved elsewhere.
        if (pointer.IsDragging)
            Send<IEndDrag, PointerEvent>(pointer.Dragged, pointer, static (c, e) => c.OnEndDrag(e), hiddenToo: true);
        (pointer.IsDragging, pointer.Pressed, pointer.Dragged, pointer.ClickTarget) = (false, null, null, null);
    }

    /// <summary>Keys select other elements, unless a text is being written.</summary>
    private static void SendKeys()
    {
        if (Input.TypedKeys.Count == 0 || Input.WritesText) return;
        foreach (var key in Input.TypedKeys)
        {
            switch (key)
            {
                // Enter must not press an element again that was selected by a touch.
                case Key.Enter or Key.NumPadEnter when !isSelectedByTouch:
                    Send<ISubmit, UiEvent>(Selected, Plain, static (c, e) => c.OnSubmit(e));
                    break;
                // A touch may have selected an option in the open list, which must close all the same.
                case Key.Escape:
                    Send<ICancel, UiEvent>(UiDropDown.Opened ?? Selected, Plain, static (c, e) => c.OnCancel(e));
                    break;
                case Key.Left: SendMove(-Vector2.UnitX); break;
                case Key.Right: SendMove(Vector2.UnitX); break;
                case Key.Up: SendMove(Vector2.UnitY); break;
                case Key.Down: SendMove(-Vector2.UnitY); break;
            }
        }
    }

    private static void SendMove(Vector2 direction)
    {
        Arrow.Direction = direction;
        Send<IMove, MoveEvent>(Selected, Arrow, static (c, e) => c.OnMove(e));
    }
}
