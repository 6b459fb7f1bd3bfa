/*
 * Checks how listeners are added to, replaced on, removed from and called by the event receiver of
 * a scene object. Listeners made by Write append a letter to the shared string calls, so the
 * expected strings give the order of the calls. Script listeners come from writer in the base
 * class and are read with TakeCalls. Events reach the receiver by direct calls, by
 * InvokeClickListener or by taps in the middle of the screen, where the constructor puts the
 * target.
 */
using UIExtend;

namespace Game.Tests.Ui;

public sealed class EventReceiverTests : PanelTest
{
    private static readonly PointerEvent Pointer = new();
    private static readonly UiEvent Plain = new();
    private static readonly MoveEvent Arrow = new();

    private readonly SceneObject target;
    private string calls = "";

    public EventReceiverTests() => target = AddTarget("target");

    /// <summary>
    /// Pairs an event type with the receiver method that must run its listeners. A new type needs a
    /// row here to be sent by the test below.
    /// </summary>
    public static TheoryData<UIEventType, Action<UIEventHandlerBase>> Events => new()
    {
        { UIEventType.ON_POINTER_ENTER, static r => r.OnPointerEnter(Pointer) },
        { UIEventType.ON_POINTER_EXIT, static r => r.OnPointerExit(Pointer) },
        { UIEventType.ON_POINTER_DOWN, static r => r.OnPointerDown(Pointer) },
        { UIEventType.ON_POINTER_UP, static r => r.OnPointerUp(Pointer) },
        { UIEventType.ON_POINTER_CLICK, static r => r.OnPointerClick(Pointer) },
        { UIEventType.ON_BEGIN_DRAG, static r => r.OnBeginDrag(Pointer) },
        { UIEventType.ON_DRAG, static r => r.OnDrag(Pointer) },
        { UIEventType.ON_END_DRAG, static r => r.OnEndDrag(Pointer) },
        { UIEventType.ON_SCROLL, static r => r.OnScroll(Pointer) },
        { UIEventType.ON_UPDATE_SELECTED, static r => r.OnUpdateSelected(Plain) },
        { UIEventType.ON_DESELECT, static r => r.OnDeselect(Plain) },
        { UIEventType.ON_MOVE, static r => r.OnMove(Arrow) },
        { UIEventType.ON_SUBMIT, static r => r.OnSubmit(Plain) },
        { UIEventType.ON_CANCEL, static r => r.OnCancel(Plain) },
    };

    [Theory]
    [MemberData(nameof(Events))]
    public void Each_event_runs_its_own_callbacks_in_order_until_one_replaces_them(
        UIEventType type, Action<UIEventHandlerBase> send)
    {
        // With a "wrong" listener on the other types, an event that ends up at another type's
        // listeners shows in the result.
        foreach (var other in Enum.GetValues<UIEventType>())
            if (other != type) UIEventHandlerBase.AddListener(target, other, Write("wrong"), addToHead: false);
        UIEventHandlerBase.AddListener(target, type, Write("a"), addToHead: false);
        UIEventHandlerBase.AddListener(target, type, Write("b"), addToHead: false);
        // Adding to the head puts "c" before "a" and "b", which gives "cab".
        UIEventHandlerBase.AddListener(target, type, Write("c"), addToHead: true);
        var receiver = target.Get<UIEventHandlerBase>()!;
        send(receiver);
        // OnDrop must add nothing, although by now each UIEventType has a listener.
        receiver.OnDrop(Pointer);
        Assert.Equal("cab", calls);

        UIEventHandlerBase.AddSingleListener(target, type, Write("d"));
        // The row for clicks sends its second click without any time in between; without the reset
        // it would be ignored and "d" would be missing.
        receiver.ResetCanClick();
        send(receiver);
        Assert.Equal("cabd", calls);
        Assert.Single(target.Components.ToArray().OfType<UIEventHandlerBase>());
    }

    [Fact]
    public void Clicks_within_four_tenths_of_a_second_after_a_click_are_ignored()
    {
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK, Write("x"));
        Tap();
        StepFrames(1, 0.25f);
        Tap();
        Assert.Equal("x", calls);
        // The pause counts from the last accepted click: at least 0.45 seconds have passed since
        // the first tap, but only a little over 0.2 since the ignored one, which therefore did not
        // start a new pause.
        StepFrames(1, 0.2f);
        Tap();
        Assert.Equal("xx", calls);
    }

    [Fact]
    public void A_click_may_destroy_the_clicked_object()
    {
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK, static (o, _) => o.DestroyNow());
        Tap();
        // One second is longer than the pause after a click, so whatever the receiver does at its
        // end has met the destroyed object by then.
        StepFrames(5, 0.2f);
        Assert.Empty(LoggedErrors);
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK, Write("x"));
        Assert.Null(UIEventHandlerBase.AddListenerAndReg(null, UIEventType.ON_DRAG, Write("x"), false, null!));
    }

    [Fact]
    public void InvokeClickListener_clicks_only_what_a_touch_could_click()
    {
        var button = target.Add<UiButton>();
        button.Clicked = () => calls += "b";
        UIEventHandlerBase.AddSingleListener(target, UIEventType.ON_POINTER_CLICK,
            (o, data) => calls += data is null ? "r" : "?");
        // The first call runs the button and then the listener, "br". With the button switched off
        // the listener still runs, "r". An image that takes no touches and an object without any
        // image add nothing. The second "r" comes without a frame in between, so the pause after
        // clicks does not hold here.
        UIEventHandlerBase.InvokeClickListener(target);
        button.IsInteractive = false;
        UIEventHandlerBase.InvokeClickListener(target);
        target.Get<UiImage>()!.TakesTouches = false;
        UIEventHandlerBase.InvokeClickListener(target);
        UIEventHandlerBase.InvokeClickListener(new SceneObject("bare"));
        Assert.Equal("brr", calls);
    }

    [Fact]
    public void A_script_removes_the_function_that_it_added()
    {
        Run("""
            click, other = writer('click'), writer('other')
            UIEventHandler.AddListener(target, UIEventType.ON_POINTER_CLICK, click)
            UIEventHandler.AddListener(target, UIEventType.ON_POINTER_CLICK, other)
            UIEventHandler.AddListenerToHead(target, UIEventType.ON_POINTER_CLICK, writer('first'))
            """);
        // Called for its garbage collections, the count is not used: the removal below must still
        // recognise the function afterwards.
        CountHeldByCore();
        Tap();
        Assert.Equal("first SceneObject PointerEvent, click SceneObject PointerEvent, other SceneObject PointerEvent",
            TakeCalls());

        // A removal that names the wrong event leaves the function in place for good.
        Run("""
            UIEventHandler.RemoveListener(target, UIEventType.ON_POINTER_CLICK, click)
            UIEventHandler.RemoveListener(target, UIEventType.ON_POINTER_DOWN, other)
            UIEventHandler.RemoveListener(target, UIEventType.ON_POINTER_CLICK, other)
            UIEventHandler.RemoveListener(target, UIEventType.ON_POINTER_CLICK, nil)
            """);
        // Half a second outlasts the pause after the first click; otherwise the second tap would
        // be ignored.
        StepFrames(1, 0.5f);
        Tap();
        Assert.Equal("first SceneObject PointerEvent, other SceneObject PointerEvent", TakeCalls());
    }

    [Fact]
    public void Scripts_set_event_properties_and_get_an_error_for_the_wrong_kind_of_event()
    {
        Run("""
            UIEventHandler.AddSingleListener(target, UIEventType.ON_DRAG, writer('drag'))
            """);
        Run("UIEventHandler.GetReceiver(target).onDrop = writer('drop')");
        target.Get<UIEventHandlerBase>()!.OnDrop(Pointer);
        Assert.Equal("drop SceneObject PointerEvent", TakeCalls());
        // Submit and drag events carry different kinds of data, so the function can't be taken for
        // a drag listener and the removal throws. Click and pointer down share one kind, which is
        // why the mismatch in the test above passes silently.
        Assert.Throws<LuaException>(() => Run("""
            f = writer('f')
            UIEventHandler.AddListener(target, UIEventType.ON_SUBMIT, f)
            UIEventHandler.RemoveListener(target, UIEventType.ON_DRAG, f)
            """));
    }

    private UIEventHandlerBase.BaseEvtCallBackFunc Write(string letter) => (_, _) => calls += letter;
}
