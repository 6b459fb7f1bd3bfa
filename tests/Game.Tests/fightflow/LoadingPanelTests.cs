namespace Game.Tests.FightFlow;

public sealed class LoadingPanelTests : Scenes.SceneTest
{
    private readonly LoadingPanel panel;

    public LoadingPanelTests()
    {
        EnterLogin();
        Scenes.SwapScene(Town);
        panel = ViewTree.LoadingMaskCanvas.GetBelow<LoadingPanel>()!;
    }

    private string Tip => panel.Object.Find("Center/TxtTip")!.Get<UiText>()!.Text;

    private UiImage Bar => panel.Object.Find("Center/Bg/ProgressBar")!.Get<UiImage>()!;

    public override void Dispose()
    {
        GameDefine.IsMask = false;
        Clock.RealTimeSource = null;
        Global.Instance.level = 0;
        base.Dispose();
    }

    [Fact]
    public void The_panel_follows_the_load_and_leaves_with_it()
    {
        Assert.Equal((true, 0f), (panel.Object.ActiveInScene, Bar.FillAmount));
        Assert.Contains(Tip, LoadingPicTests.Tips.Select(static tip => tip.Value));
        Assert.Equal(Math.Max(Screen.Width / 2, Screen.Height), panel.Object.Find("Center/Bg")!.Rect!.Height);
        CoreDispatcher.Dispatch<float>(CoreEvent.LOADING_PROGRESS_UPDATE, 0.25f);
        CoreDispatcher.Dispatch<string>(CoreEvent.LOADING_TIPS_UPDATE, "等一等");
        var light = panel.Object.Find("Center/Bg/ProgressBar/ProgressLight")!.Rect!;
        Assert.Equal((0.25f, Bar.Rect.Width / 4, "等一等"), (Bar.FillAmount, light.AnchoredPosition.X, Tip));
        StepUntil(static () => Scenes.IsInCity);
        // The people of this town have no models here: it waits for them, but not for ever.
        StepFrames(30);
        Assert.True(panel.Object.Active);
        Clock.RealTimeSource = static () => 1e6;
        StepFrames(2);
        Assert.False(panel.Object.Active);

        // It is the same panel for every way there.
        Scenes.SwapScene(Tower);
        Assert.True(panel.Object.Active);
    }

    [Fact]
    public void A_load_does_not_end_at_a_picture_that_is_missing()
    {
        StepUntil(static () => Scenes.IsInCity);
        // The picture for grown players is in no package.
        Global.Instance.level = 15;
        Enter(Tower);
        Assert.Equal(Tower, Scenes.GetCurrentSceneID());
    }

    [Fact]
    public void The_panel_stays_until_the_last_of_several_loads_has_ended()
    {
        panel.Open(new LoadingData());
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH_TO_PANEL);
        Assert.True(panel.Object.Active);
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH_TO_PANEL);
        Assert.False(panel.Object.Active);
    }

    [Fact]
    public void A_reviewed_version_speaks_of_updates_only()
    {
        GameDefine.IsMask = true;
        CoreDispatcher.Dispatch<string>(CoreEvent.LOADING_TIPS_UPDATE, "等一等");
        Assert.Equal(("正在为你检查版本更新，此过程不消耗流量。", false), (Tip, Bar.Object.Active));
    }

    [Fact]
    public void The_way_into_fights_between_servers_has_no_panel()
    {
        StepUntil(static () => Scenes.IsInCity);
        Scenes.SwapScene(Court, 0, FightData(FightType.CROSS_FIGHT_SINGLE, isSync: true));
        Assert.False(panel.Object.Active);
    }
}
