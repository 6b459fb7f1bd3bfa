/*
 * Forwards each interface event to the callback slot of the same name, passing this object and the
 * event's data; an empty slot does nothing. Clicks alone pass a gate, `_canClick`, which closes
 * after a handled click and reopens through ResetCanClick. Wants answers from the slots as they
 * are at that moment: drags need any of the three drag slots filled, drops and scrolling their
 * own, and other events are always accepted.
 */
namespace UIExtend;

/// <summary>Receives the interface's events.</summary>
public partial class UIEventHandlerBase : IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag,
    IEndDrag, IDrop, IScroll, IUpdateSelected, IDeselect, IMove, ISubmit, ICancel, ISelectiveHandler
{
    public void OnPointerEnter(PointerEvent e) => onPointerEnter?.Invoke(Object, e);

    public void OnPointerExit(PointerEvent e) => onPointerExit?.Invoke(Object, e);

    public void OnPointerDown(PointerEvent e) => onPointerDown?.Invoke(Object, e);

    public void OnPointerUp(PointerEvent e) => onPointerUp?.Invoke(Object, e);

    public void OnPointerClick(PointerEvent e)
    {
        // A click during the pause is dropped entirely, without sound or callback.
        if (!Object.Exists() || !_canClick) return;
        // Played before the callback, which may destroy this object and its name with it.
        PlayClickSound(Object);
        onPointerClick?.Invoke(Object, e);
        // With a ClickPause of 0.4, a click 0.3 scaled seconds after a handled one is ignored, and
        // one after 0.5 is handled.
        _canClick = false;
        // Not called if the click destroyed this object.
        CallAfter(ClickPause, ResetCanClick);
    }

    public void OnBeginDrag(PointerEvent e) => onBeginDrag?.Invoke(Object, e);

    public void OnDrag(PointerEvent e) => onDrag?.Invoke(Object, e);

    public void OnEndDrag(PointerEvent e) => onEndDrag?.Invoke(Object, e);

    public void OnDrop(PointerEvent e) => onDrop?.Invoke(Object, e);

    public void OnScroll(PointerEvent e) => onScroll?.Invoke(Object, e);

    public void OnUpdateSelected(UiEvent e) => onUpdateSelected?.Invoke(Object, e);

    public void OnDeselect(UiEvent e) => onDeselect?.Invoke(Object, e);

    public void OnMove(MoveEvent e) => onMove?.Invoke(Object, e);

    public void OnSubmit(UiEvent e) => onSubmit?.Invoke(Object, e);

    public void OnCancel(UiEvent e) => onCancel?.Invoke(Object, e);

    /// <summary>Cells that only listen to clicks leave drags to their list, and what is dropped on them to their slot.</summary>
    bool ISelectiveHandler.Wants(Type handler) =>
        handler == typeof(IDrag) ? (onBeginDrag ?? onDrag ?? onEndDrag) is not null
        : handler == typeof(IDrop) ? onDrop is not null
        : handler != typeof(IScroll) || onScroll is not null;
}
