using Engine;
using GameBase.UtilsExt;
using GameEvent;

namespace Game.Tests.FightFlow;

public sealed class SyncFightLoadTests : Scenes.SceneTest
{
    private readonly List<string> tips = [];

    public SyncFightLoadTests()
    {
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
        new SceneObject("ClientSocket") { SurvivesSceneChange = true }.Add<NetAppLayer>();
        CoreDispatcher.AddEventListener<string>(CoreEvent.LOADING_TIPS_UPDATE, tips.Add);
        EnterLogin();
        Scenes.SwapScene(CourtFight, 0, FightData(FightType.TREASURE_MAP, isSync: true));
    }

    private int Reports => Logged.Count(static line => line.Text.Contains("m_fight_load_finish_tos"));

    public override void Dispose()
    {
        CoreDispatcher.RemoveEventListener<string>(CoreEvent.LOADING_TIPS_UPDATE, tips.Add);
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = false;
        base.Dispose();
    }

    [Fact]
    public void AFightIsEnteredWhenTheServerLetsItGo()
    {
        StepUntil(() => tips.Count > 0);
        StepFrames(10, 0.19f);
        Assert.Equal((0, true), (Reports, Scenes.IsLoading));
        StepFrames(10, 0.15f);
        Assert.Equal((1, 1, true), (Reports, tips.Count, Scenes.IsLoading));
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        Assert.True(Scenes.IsInSyncFight);
    }

    [Fact]
    public void AFightThatGoesAlreadyIsEnteredAtOnceAndReportedAllTheSame()
    {
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        Assert.True(Scenes.IsLoading);
        StepUntil(static () => Scenes.IsInSyncFight);
        Assert.Equal(0, Reports);
        StepFrames(10, 0.4f);
        Assert.Equal(1, Reports);
    }

    [Fact]
    public void AFightThatEndsWhileItLoadsIsLeftAndNotReportedForTheNextOne()
    {
        StepUntil(() => tips.Count > 0);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
        Assert.False(Scenes.IsLoading);
        Enter(Town);
        Scenes.SwapScene(QuietFight, 0, FightData(FightType.TREASURE_MAP, isSync: true));
        StepFrames(1, 3);
        Assert.Equal(0, Reports);
    }
}
