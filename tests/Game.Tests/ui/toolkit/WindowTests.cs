/*
 * Tests the window manager, the singletons, the bands of a guide, a sprite animation and time
 * helpers. A window test packs templates with Window, opens them by name through a manager and
 * looks at the windows that result. Time for recycling comes from the field now, which the
 * constructor puts behind Clock.RealTimeSource; a test moves it by hand, and Dispose must take
 * this static source away again.
 */
using Lui;

namespace Game.Tests.Ui;

/// <summary>Windows that are opened by the name of their template, and other parts that need no panel script.</summary>
public sealed class WindowTests : ToolkitTest
{
    private readonly PackageFolder package = new();
    private double now = 100;

    public WindowTests() => Clock.RealTimeSource = () => now;

    public override void Dispose()
    {
        Clock.RealTimeSource = null;
        package.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void A_closed_window_is_kept_as_long_as_its_template_says_but_never_outlives_the_manager()
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<UiRect>().Size = new Vector2(800, 600);
        package.AddBuiltIn([
            Window("Kept", WindowDispose.Cache), Window("Waiting", WindowDispose.Delay), Window("Gone", WindowDispose.Normal)]);
        var manager = new SceneObject("Windows").Add<LWindowManager>();
        // No template is called Unknown, so that call must add no window.
        foreach (var name in new[] { "Kept", "Waiting", "Gone", "Unknown" }) manager.runWindow(name, WindowHierarchy.Message, []);
        // Kept is already open on the message layer, so asking for it on another one neither moves
        // nor doubles it.
        manager.runWindow("Kept", WindowHierarchy.Suspend, []);
        Assert.Equal(["Kept", "Waiting", "Gone"],
            canvas.Find("Layer_Message")!.Children.ToArray().Select(static child => child.Name));
        Assert.Equal(0, canvas.Find("Layer_Suspend")!.ChildCount);
        var (kept, waiting) = (manager.seekWindow("Kept")!, manager.seekWindow("Waiting")!);
        Assert.Equal(new Vector2(800, 600), kept.Object.Rect!.Size);

        manager.popAllWindow();
        // Half a second is too short for Waiting to be destroyed, but its object is already
        // inactive. The frame below lets the destruction of Gone take effect.
        now += 0.5;
        manager.checkRecycle();
        StepFrames(1);
        Assert.Equal((true, false, null), (waiting.Exists(), waiting.Object.ActiveInScene, World.Find("Gone")));
        manager.runWindow("Waiting", WindowHierarchy.Normal, []);
        Assert.Same(waiting, manager.seekWindow("Waiting"));
        // Opened again in time, it is the same window and its countdown is off: 2 more seconds do
        // not remove it.
        now += 2;
        manager.checkRecycle();
        Assert.True(waiting.Exists());
        manager.popWindow("Waiting");
        now += 2;
        // Nothing calls checkRecycle here; the manager has to do that by itself within these
        // frames.
        StepFrames(130);
        Assert.Equal((false, true), (waiting.Exists(), kept.Exists()));

        manager.Object.Destroy();
        StepFrames(1);
        Assert.False(kept.Exists());
    }

    [Fact]
    public void A_window_that_was_destroyed_elsewhere_can_open_again()
    {
        new SceneObject("Canvas").Add<UiRect>();
        package.AddBuiltIn([Window("Kept", WindowDispose.Cache)]);
        var manager = new SceneObject("Windows").Add<LWindowManager>();
        manager.runWindow("Kept", WindowHierarchy.Normal, []);
        manager.seekWindow("Kept")!.Object.Destroy();
        // No frame has passed, so a destroyed window must count as closed at once.
        Assert.False(manager.isRunning("Kept"));
        manager.runWindow("Kept", WindowHierarchy.Normal, []);
        Assert.True(manager.isRunning("Kept"));
    }

    [Fact]
    public void A_window_may_close_itself_while_it_opens_and_open_again_while_it_closes()
    {
        ComponentKind.Register([new ComponentKind(nameof(Willful), typeof(Willful), static () => new Willful())]);
        new SceneObject("Canvas").Add<UiRect>();
        package.AddBuiltIn([Window<Willful>("Shy", WindowDispose.Cache)]);
        var manager = new SceneObject("Windows").Add<LWindowManager>();
        (Willful.Opened, Willful.Closed) = (() => manager.popWindow("Shy"), null);
        // The window pops itself from inside open, so runWindow must not leave it listed as
        // running.
        Open();
        Assert.False(manager.isRunning("Shy"));
        (Willful.Opened, Willful.Closed) = (null, Open);
        // Now close opens the window again from inside popWindow, and the rest of the closing must
        // not hide it.
        Open();
        manager.popWindow("Shy");
        Assert.True(manager.seekWindow("Shy")!.Object.ActiveInScene);

        void Open() => manager.runWindow("Shy", WindowHierarchy.Normal, []);
    }

    [Fact]
    public void A_singleton_is_created_once_for_each_name_until_it_is_removed()
    {
        var one = LSingleton.getInstance("UVLoopAnimation")!;
        Assert.Same(one, LSingleton.getInstance("UVLoopAnimation"));
        Assert.Null(LSingleton.getInstance("Nobody"));
        LSingleton.RemoveInstance("UVLoopAnimation");
        Assert.False(LSingleton.IsCreatedInstance("UVLoopAnimation"));
        var other = LSingleton.getInstance("UVLoopAnimation")!;
        Assert.NotSame(one, other);
        // The next one is created while the old container is still being destroyed.
        other.Object.Destroy();
        var last = LSingleton.getInstance("UVLoopAnimation")!;
        // The old container goes in this frame and must not take the entry of its successor with
        // it.
        StepFrames(1);
        Assert.Equal((true, true), (last.Exists(), LSingleton.IsCreatedInstance("UVLoopAnimation")));
    }

    [Fact]
    public void Four_bands_cover_the_screen_around_the_target()
    {
        var panel = AddBox("guide", 0, 0, 1280, 720);
        var target = AddBox(panel, "target", 400, 300, 100, 50);
        target.Rect!.Pivot = new Vector2(0.5f);
        // The target covers X 350 to 450 and Y 275 to 325. So the band above is 720 - 325 = 395
        // high and the right one 1280 - 450 = 830 wide. The pivots below say which edge of the
        // screen a band is held at.
        target.Position = new Vector3(400, 300, 0);
        var guide = panel.Add<LGuideLayer>();
        Vector2[] pivots = [new(0, 1), new(1, 0.5f), Vector2.Zero, new(0, 0.5f)];
        var bands = Array.ConvertAll(pivots, pivot =>
        {
            var band = AddBox(panel, "band", 0, 0, 1, 1);
            band.Rect!.Pivot = pivot;
            return band;
        });
        (guide.panel_guide_sub1, guide.panel_guide_sub2, guide.panel_guide_sub3, guide.panel_guide_sub4) =
            (bands[0], bands[1], bands[2], bands[3]);
        guide.btn_target = target;
        StepFrames(2);
        Assert.Equal([new(1280, 395), new(830, 50), new(1280, 275), new(350, 50)], bands.Select(static band => band.Rect!.Size));
        Assert.Equal([new(0, 720, 0), new(1280, 300, 0), Vector3.Zero, new(0, 300, 0)],
            bands.Select(static band => band.Position));
    }

    [Fact]
    public void A_sprite_animation_plays_from_picture_one_to_the_last_and_starts_over()
    {
        var animation = AddBox("lamp", 0, 0, 30, 40).Add<SpriteAnimation>();
        // Picture 2 is shown first, but playing then goes 1, 2, 3 and back to 1, not on from 2.
        animation.Init("lamp_{0}", 2, 3, 10);
        animation.Play();
        StepFrames(8, 0.05f);
        animation.Reset();
        StepFrames(4, 0.05f);
        // The pictures are in no table, so the log names each one, after an error about the table itself.
        Assert.Equal(["2", "1", "2", "3", "1", "2", "2"], LoggedErrors.Skip(1).Select(static error => error[^1..]));
    }

    [Theory]
    [InlineData(3725, "01:02:05")]
    [InlineData(59, "00:00:59")]
    public void Seconds_are_shown_as_hours_minutes_and_seconds(int seconds, string shown) =>
        Assert.Equal(shown, LUtils.GetSecondString(seconds));

    [Fact]
    public void Timestamps_are_counted_in_the_kind_of_the_given_time()
    {
        // The start of 2 January is 86400 in whatever time zone the test runs, because no offset
        // to UTC may come in.
        var second = new DateTime(1970, 1, 2, 0, 0, 0, DateTimeKind.Local);
        Assert.Equal(86400, LUtils.DateTimeToUnixTimestamp(second));
        Assert.Equal(second, LUtils.UnixTimestampToDateTime(second, 86400));
    }

    private static Template Window(string name, WindowDispose dispose) => Window<LWindowBase>(name, dispose);

    private static Template Window<T>(string name, WindowDispose dispose) where T : LWindowBase, new()
    {
        // The stored object is destroyed at once, so a name found later in the world belongs to a
        // window that the manager made. The check for Gone depends on it.
        var stored = new SceneObject(name);
        stored.Add<T>().disposeType = dispose;
        var template = new Template(stored) { Name = $"Prefabs/{name}" };
        stored.DestroyNow();
        return template;
    }

    private sealed class Willful : LWindowBase
    {
        /// <summary>
        /// These are static because the manager creates the window itself, and the test sets the
        /// actions before there is one.
        /// </summary>
        public static Action? Opened, Closed;

        public override void open(IReadOnlyList<object?> list) => Opened?.Invoke();

        public override void close() => Closed?.Invoke();
    }
}
