using static UIExtend.UIEventHandlerBase;

namespace UIExtend;

/// <summary>
/// The callbacks of one event on a receiver. Callers pass a common type of callback, which the slot converts to the event's own
/// type.
/// </summary>
internal abstract class EventSlot
{
    private static readonly Dictionary<UIEventType, EventSlot> ByType = new()
    {
        [UIEventType.ON_POINTER_ENTER] = Pointer(static r => ref r.onPointerEnter),
        [UIEventType.ON_POINTER_EXIT] = Pointer(static r => ref r.onPointerExit),
        [UIEventType.ON_POINTER_DOWN] = Pointer(static r => ref r.onPointerDown),
        [UIEventType.ON_POINTER_UP] = Pointer(static r => ref r.onPointerUp),
        [UIEventType.ON_POINTER_CLICK] = Pointer(static r => ref r.onPointerClick),
        [UIEventType.ON_BEGIN_DRAG] = Pointer(static r => ref r.onBeginDrag),
        [UIEventType.ON_DRAG] = Pointer(static r => ref r.onDrag),
        [UIEventType.ON_END_DRAG] = Pointer(static r => ref r.onEndDrag),
        [UIEventType.ON_SCROLL] = Pointer(static r => ref r.onScroll),
        [UIEventType.ON_UPDATE_SELECTED] = Base(static r => ref r.onUpdateSelected),
        [UIEventType.ON_DESELECT] = Base(static r => ref r.onDeselect),
        [UIEventType.ON_MOVE] = new Of<AxisEvtCallBackFunc>(static r => ref r.onMove, static func => (o, e) => func(o, e)),
        [UIEventType.ON_SUBMIT] = Base(static r => ref r.onSubmit),
        [UIEventType.ON_CANCEL] = Base(static r => ref r.onCancel),
    };

    private delegate ref T? Place<T>(UIEventHandlerBase receiver) where T : Delegate;

    /// <summary>Null for events without a slot.</summary>
    public static EventSlot? Find(UIEventType type) => ByType.GetValueOrDefault(type);

    public abstract void Clear(UIEventHandlerBase receiver);

    /// <summary>
    /// Adds a callback and returns the delegate that is in the slot: a new one each time, so that each can be removed separately.
    /// </summary>
    public abstract Delegate Add(UIEventHandlerBase receiver, BaseEvtCallBackFunc func, bool addToHead);

    /// <summary>Removes the delegate that was added last. Throws for a delegate of another event type.</summary>
    public abstract void Remove(UIEventHandlerBase receiver, Delegate callback);

    private static EventSlot Pointer(Place<PointerEvetCallBackFunc> place) =>
        new Of<PointerEvetCallBackFunc>(place, static func => (o, e) => func(o, e));

    private static EventSlot Base(Place<BaseEvtCallBackFunc> place) =>
        new Of<BaseEvtCallBackFunc>(place, static func => (o, e) => func(o, e));

    private sealed class Of<T>(Place<T> place, Func<BaseEvtCallBackFunc, T> convert) : EventSlot where T : Delegate
    {
        public override void Clear(UIEventHandlerBase receiver) => place(receiver) = null;

        public override Delegate Add(UIEventHandlerBase receiver, BaseEvtCallBackFunc func, bool addToHead)
        {
            var added = convert(func);
            ref var callbacks = ref place(receiver);
            callbacks = (T?)(addToHead ? Delegate.Combine(added, callbacks) : Delegate.Combine(callbacks, added));
            return added;
        }

        public override void Remove(UIEventHandlerBase receiver, Delegate callback)
        {
            ref var callbacks = ref place(receiver);
            callbacks = (T?)Delegate.Remove(callbacks, (T)callback);
        }
    }
}
