/*
 * Tests the panel that covers the screen while a scene loads. The constructor logs in and starts
 * the change to the town, so a test begins with the panel open and the load still running. Tests
 * then either send loading events by hand or step frames until the town is reached, and read the
 * result from the panel's own objects. Static settings that a test changes are put back in
 * `Dispose`, since they would outlive it.
 */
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
    public void The_panel_shows_the_progress_and_hides_after_the_load()
    {
        Assert.Equal((true, 0f), (panel.Object.ActiveInScene, Bar.FillAmount));
        Assert.Contains(Tip, LoadingPicTests.Tips.Select(static tip => tip.Value));
        // The background is as high as the screen or half as wide, whichever is more. At 800 by
        // 600 half the width is 400, so the height decides.
        Assert.Equal(Math.Max(Screen.Width / 2, Screen.Height), panel.Object.Find("Center/Bg")!.Rect!.Height);
        Screen.Resize(800, 600);
        Assert.Equal(Screen.Height, panel.Object.Find("Center/Bg")!.Rect!.Height);
        Screen.Resize((int)Screen.LeastWidth, (int)Screen.LeastHeight);
        CoreDispatcher.Dispatch<float>(CoreEvent.LOADING_PROGRESS_UPDATE, 0.25f);
        CoreDispatcher.Dispatch<string>(CoreEvent.LOADING_TIPS_UPDATE, "等一等");
        // The light marks the end of the filled part: at a progress of 0.25 it stands at a quarter
        // of the bar's width.
        var light = panel.Object.Find("Center/Bg/ProgressBar/ProgressLight")!.Rect!;
        Assert.Equal((0.25f, Bar.Rect.Width / 4, "等一等"), (Bar.FillAmount, light.AnchoredPosition.X, Tip));
        StepUntil(static () => Scenes.IsInCity);
        // The town's people have no models here: the panel waits for them, but not for ever.
        StepFrames(30);
        var camera = CameraManager.Instance.mainCamera!;
        Assert.Equal((true, true), (panel.Object.Active, camera.IsCovered));
        // Puts the real time far ahead, so that the panel's limit for waiting has passed without
        // the test having to wait.
        Clock.RealTimeSource = static () => 1e6;
        StepFrames(3);
        Assert.Equal((false, false), (panel.Object.Active, camera.IsCovered));

        // Every change of scene uses the same panel.
        Scenes.SwapScene(Tower);
        Assert.True(panel.Object.Active);
    }

    [Fact]
    public void A_load_goes_on_if_its_picture_is_missing()
    {
        // The first load has to end before the level changes, so that the missing picture concerns
        // the load of the tower.
        StepUntil(static () => Scenes.IsInCity);
        // The picture for players from level 10 to 20 is in no package.
        Global.Instance.level = 15;
        Enter(Tower);
        Assert.Equal(Tower, Scenes.GetCurrentSceneID());
    }

    [Fact]
    public void The_panel_stays_until_the_last_of_several_loads_has_ended()
    {
        // The constructor's change of scene has already opened the panel, so this is the second
        // load and two finish events are needed to hide it.
        panel.Open(new LoadingData());
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH_TO_PANEL);
        Assert.True(panel.Object.Active);
        CoreDispatcher.Dispatch(CoreEvent.LOADING_FINISH_TO_PANEL);
        Assert.False(panel.Object.Active);
    }

    [Fact]
    public void A_version_for_reviewers_mentions_only_updates()
    {
        GameDefine.IsMask = true;
        CoreDispatcher.Dispatch<string>(CoreEvent.LOADING_TIPS_UPDATE, "等一等");
        // The text that was just sent is not shown: a fixed one takes its place, and the bar is
        // hidden.
        Assert.Equal(("正在为你检查版本更新，此过程不消耗流量。", false), (Tip, Bar.Object.Active));
    }

    [Fact]
    public void Fights_between_servers_load_without_a_panel()
    {
        StepUntil(static () => Scenes.IsInCity);
        // The panel is hidden since the town was reached, and this change of scene must not bring
        // it back.
        Scenes.SwapScene(Court, 0, FightData(FightType.CROSS_FIGHT_SINGLE, isSync: true));
        Assert.False(panel.Object.Active);
    }
}
