/*
 * Tests fights that run in step with a server, from the start of their load to the moment they are
 * entered, ended or given up. The constructor logs in and starts loading such a fight, so tests
 * that need another beginning first send `FIGHT_EXIT`. A loading tip shows that the scene itself
 * is loaded and now waits. The report to the server is found by searching the log for its message
 * name.
 */
namespace Game.Tests.FightFlow;

public sealed class SyncFightLoadTests : Scenes.SceneTest
{
    private readonly List<string> tips = [];

    public SyncFightLoadTests()
    {
        // `Reports` reads the log, so it would stay at 0 if messages were not written there.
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
        base.Dispose();
    }

    [Fact]
    public void A_loaded_fight_is_entered_when_the_server_starts_it()
    {
        StepUntil(() => tips.Count > 0);
        // The report is sent between 1.9 and 3.4 seconds after the tip: ten frames of 0.19 are too
        // few, and ten more of 0.15 are enough.
        StepFrames(10, 0.19f);
        Assert.Equal((0, true), (Reports, Scenes.IsLoading));
        StepFrames(10, 0.15f);
        // Being loaded and reported isn't enough to enter the fight; the scene still waits for
        // `FIGHT_GO`.
        Assert.Equal((1, 1, true), (Reports, tips.Count, Scenes.IsLoading));
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        Assert.True(Scenes.IsInSyncFight);
    }

    [Fact]
    public void A_fight_that_has_already_started_is_entered_at_once_and_still_reported_as_loaded()
    {
        // The start arrives before the scene is loaded, so it has to be remembered until the load
        // is done.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        Assert.True(Scenes.IsLoading);
        StepUntil(static () => Scenes.IsInSyncFight);
        Assert.Equal(0, Reports);
        // The report is still due after the fight has been entered, and these four seconds are
        // long enough for it.
        StepFrames(10, 0.4f);
        Assert.Equal(1, Reports);
    }

    /// <summary>After a lost connection, the message that starts the fight never comes.</summary>
    [Fact]
    public void A_waiting_scene_change_ends_the_wait_for_a_fight()
    {
        StepUntil(() => tips.Count > 0);
        // `FIGHT_GO` is never sent in this test, so the load can end only because another scene is
        // waiting.
        Scenes.SwapScene(SceneId.Login);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal(SceneType.Login, Scenes.currSceneType);
    }

    /// <summary>Otherwise the hero would stand still in the fight, or in the next town.</summary>
    [Theory]
    [InlineData(typeof(m_fight_go_toc))]
    [InlineData(typeof(m_fight_exit_toc))]
    [InlineData(null)]
    public void The_pause_in_which_a_fight_loads_ends_with_its_start_its_end_or_a_new_login(Type? message)
    {
        new SceneObject("FightModel") { SurvivesSceneChange = true }.Add<FightModel>();
        StepFrames(1);
        Receive(new m_fight_start_toc { stage_id = CourtFight, fight_type = (int)FightType.TREASURE_MAP, is_sync = true });
        Scenes.Pause();
        Assert.True(CTimerManager.Instance.isPause);
        // Null stands for the new login, which comes as an event and not as a message from the
        // server.
        if (message is null) CoreDispatcher.Dispatch(CoreEvent.LOGIN_RESET_LOGIN);
        else Receive((BaseToSC)Activator.CreateInstance(message)!);
        Assert.Equal((false, 1), (CTimerManager.Instance.isPause, Clock.TimeScale));
    }

    [Fact]
    public void A_fight_that_starts_while_another_scene_loads_is_entered()
    {
        Package.AddTemplate("prefab/ui/modulepanel/uipvploading");
        // Ends the fight that the constructor began, so that the town can be loaded next.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
        var model = new SceneObject("FightModel") { SurvivesSceneChange = true }.Add<FightModel>();
        StepFrames(1);
        Scenes.SwapScene(Town);
        // Both messages arrive while the town is still loading. Neither may be lost, or the fight
        // would not be entered after it.
        Receive(new m_fight_start_toc { stage_id = CourtFight, fight_type = (int)FightType.PVP, is_sync = true });
        Receive(new m_fight_go_toc());
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal((true, true), (model.isGoing, Scenes.IsInSyncFight));
        // Gives a loading panel of the fight time to go away before the search for leftovers.
        StepFrames(30);
        Assert.Empty(World.FindAll<PVPLoadingPanel>());
    }

    [Fact]
    public void A_fight_that_ends_while_it_loads_is_never_reported_as_loaded()
    {
        StepUntil(() => tips.Count > 0);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
        Assert.False(Scenes.IsLoading);
        Enter(Town);
        Scenes.SwapScene(QuietFight, 0, FightData(FightType.TREASURE_MAP, isSync: true));
        // One frame of three seconds would be long enough for a report left over from the fight
        // that was ended. The new fight has not been reported by then either.
        StepFrames(1, 3);
        Assert.Equal(0, Reports);
    }

    /// <summary>Each round ends the fight one frame later in its load. The town must be complete every time.</summary>
    [Fact]
    public void The_player_can_return_from_a_fight_that_ends_while_it_loads()
    {
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
        // The loop has no limit of its own: it ends with the first round in which the load gets as
        // far as its tip before the fight is ended.
        for (var frames = 0; ; frames++)
        {
            Enter(Town);
            Assert.Equal(("SceneTown", true), (Engine.Scenes.Current, World.Find("/SceneTown") is not null));
            // A count above 1 would mean that an earlier round had left a reference to the town
            // behind.
            Assert.Equal(1, ResourceManager.Instance.GetAssetReferencedCount(AssetType.Scene, "Scenes/SceneTown"));
            // Cleared just before the fight's load, so that a tip found later belongs to this
            // round.
            tips.Clear();
            Scenes.SwapScene(CourtFight, 0, FightData(FightType.TREASURE_MAP, isSync: true));
            for (var i = 0; i < frames; i++)
            {
                StepFrames(1);
                // Lets real time pass as well as frames, for work that doesn't depend on the frame
                // count.
                Thread.Sleep(1);
            }
            var isLoaded = tips.Count > 0;
            CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT);
            Assert.False(Scenes.IsLoading);
            if (isLoaded) break;
        }
        Assert.Empty(LoggedErrors);
    }

    private static void Receive(BaseToSC toc) => NetAppLayer.Instance.Dispatch([toc]);
}
