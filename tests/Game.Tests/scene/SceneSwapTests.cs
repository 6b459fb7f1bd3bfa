/*
 * Drives ScenesManager through scene changes that overlap, fail, are interrupted or are made by
 * scripts. A request made while nothing loads begins at once; those made meanwhile wait, and
 * EnterTaskCount counts them. Frames have to be stepped until IsLoading is false before the
 * outcome can be read. The outcome is compared across the manager's own state, the engine's
 * current scene, the objects in the world and the events that the base class records.
 */
namespace Game.Tests.Scenes;

public sealed class SceneSwapTests : SceneTest
{
    /// <summary>Changes to other maps, within one map, and by rows of fights.</summary>
    [Theory]
    [InlineData(Tower, Town, Court, Tower, 0)]
    [InlineData(Tower, Town, Town, TownGate, 0)]
    [InlineData(Town, TownGate, Town, TownGate, 0)]
    [InlineData(Town, CourtFight, Tower, QuietFight, QuietFight)]
    [InlineData(Court, QuietFight, CourtFight, Town, 0)]
    public void Of_three_scenes_requested_in_one_frame_only_the_last_is_entered(
        int from, int first, int second, int third, int fight)
    {
        EnterLogin();
        Enter(from);
        var left = Scenes.currentScene!;
        // Entering the login and the first scene has sent the same events already, so the list is
        // emptied before they are counted.
        ScriptEvents.Clear();
        foreach (var scene in new[] { first, second, third }) Scenes.SwapScene(scene);
        // The first request is loading and the other two wait.
        Assert.Equal((true, 2), (Scenes.IsLoading, Scenes.EnterTaskCount));
        StepUntil(static () => !Scenes.IsLoading);
        StepFrames(5);

        // The id of a fight is not that of a scene: QuietFight, 100002, leads to Court, 2001.
        Assert.Equal(fight > 0 ? Court : third, Scenes.GetCurrentSceneID());
        Assert.Equal((fight, 0), (Scenes.fightMakeId, Scenes.EnterTaskCount));
        Assert.Single(ScriptEvents, CoreEvent.SCENE_ENTER_SCENE);
        // Each request announces its start, even the two that are never entered.
        Assert.Equal(3, ScriptEvents.Count(static e => e == CoreEvent.SCENE_START_CHANGE_SCENE));
        // A change from Tower back to Tower may give the same scene object again, which must then
        // be active. If another object is current, the one left must be inactive.
        Assert.Equal(Scenes.currentScene == left, left.isActive);
        Assert.Equal(Scenes.currSceneName, Engine.Scenes.Current);
        Assert.NotNull(World.Find("/" + Scenes.currSceneName));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void A_change_that_fails_does_not_block_the_next()
    {
        EnterLogin();
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Fail);
        Assert.Throws<InvalidOperationException>(static () => Scenes.SwapScene(Town));
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Fail);
        // Nothing is loading at this point, so the missing package throws inside the call. The
        // same request below is made while Town loads: it waits, and its caller sees no exception.
        Assert.Throws<ArgumentException>(SwapToUnpacked);
        Scenes.SwapScene(Town);
        SwapToUnpacked();
        Scenes.SwapScene(Court);
        // The wait also asks for an empty queue, so that it can't end between the request that
        // fails and the one waiting behind it.
        StepUntil(static () => !Scenes.IsLoading && Scenes.EnterTaskCount == 0);
        Assert.Equal(Court, Scenes.GetCurrentSceneID());

        static void Fail() => throw new InvalidOperationException();

        static void SwapToUnpacked() => Scenes.SwapSceneByData(RequestFor(Unpacked, "SceneUnpacked"));
    }

    [Fact]
    public void A_damaged_scene_is_not_entered_and_the_player_is_told()
    {
        // Without this template the two messages counted below could not be shown.
        Package.Add("prefab/ui/other/alertbox.bdlpack", MakeAlertBox());
        EnterLogin();
        Enter(Court);
        Package.Damage("scenes/scenetown.bdlpack");
        // A scene whose file is gone is reported like the damaged one. SceneUnpacked, which was
        // never packed, throws instead.
        File.Delete(Package.PathOf("scenes/scenetower.bdlpack"));
        var stays = Scenes.currentScene!;
        Scenes.SwapScene(Town);
        Scenes.SwapScene(Tower);
        // No frame is stepped before this check, so both requests must be refused within their
        // calls.
        Assert.Equal((false, 0, true), (Scenes.IsLoading, Scenes.EnterTaskCount, stays.isActive));
        Assert.Equal((2, 2), (LoggedErrors.Count(), ViewTree.AlertUICanvas!.ChildCount));
        Assert.NotNull(World.Find("/SceneCourt"));
        Enter(SceneId.Login);
        Assert.Equal("SceneLogin", Engine.Scenes.Current);
    }

    [Fact]
    public void Every_waiting_request_keeps_its_own_fight()
    {
        EnterLogin();
        var started = new List<int>();
        // The listener reads fightMakeId at the start of each change, which shows the value that
        // each request brought with it while others were waiting.
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Note);
        Scenes.SwapScene(CourtFight);
        // A request that was not made from a fight's row has no fight.
        Scenes.SwapSceneByData(
            new LoadingData { sceneType = SceneType.City, sceneName = "SceneTown", LoadingFinishCallBack = Scenes.EnterScene });
        Scenes.SwapScene(QuietFight);
        StepUntil(static () => !Scenes.IsLoading);
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, Note);
        Assert.Equal([CourtFight, 0, QuietFight], started);
        // The previous id is 0 and not CourtFight, because the town's request came in between.
        Assert.Equal((QuietFight, 0), (Scenes.fightMakeId, Scenes.preFightMakeId));

        // The request of a fight can be used again to repeat the fight.
        var again = Scenes.currentScene!.GetLoadingData();
        Enter(Town);
        Assert.Equal((0, QuietFight), (Scenes.fightMakeId, Scenes.preFightMakeId));
        Scenes.SwapSceneByData(again);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal(QuietFight, Scenes.fightMakeId);

        void Note() => started.Add(Scenes.fightMakeId);
    }

    [Fact]
    public void A_change_that_is_interrupted_leaves_nothing_behind()
    {
        EnterLogin();
        // Each round interrupts the change to Court one frame later than the round before, so that
        // every stage of the load is hit. The loop ends in the first round where Court finishes
        // before it can be interrupted.
        for (var frames = 0; ; frames++)
        {
            Enter(Town);
            Scenes.SwapScene(Court);
            for (var i = 0; i < frames; i++)
            {
                StepFrames(1);
                // Some real time passes with each frame, for work that does not depend on the
                // game's clock.
                Thread.Sleep(1);
            }
            if (!Scenes.IsLoading) break;
            ScriptEvents.Clear();
            // SwapScene would only queue the request behind Court, so DoSwap is called directly.
            Scenes.DoSwap(RequestFor(Tower, "SceneTower"));
            StepUntil(static () => !Scenes.IsLoading);
            StepFrames(10);
            Assert.Equal((Tower, "SceneTower"), (Scenes.GetCurrentSceneID(), Engine.Scenes.Current));
            Assert.Single(ScriptEvents, CoreEvent.SCENE_ENTER_SCENE);
            // A count of 1 or more for Town or Court would mean that the interrupted change still
            // holds its scene.
            Assert.Equal((-1, -1, 1), (ReferencesTo("SceneTown"), ReferencesTo("SceneCourt"), ReferencesTo("SceneTower")));
        }
        Assert.NotNull(World.Find("/SceneCourt"));
        Assert.Empty(LoggedErrors);

        static int ReferencesTo(string scene) =>
            ResourceManager.Instance.GetAssetReferencedCount(AssetType.Scene, "Scenes/" + scene);
    }

    /// <summary>A fight of this type pauses the game at its start, and ends the pause when it is left.</summary>
    [Fact]
    public void Scripts_may_leave_a_fight_while_it_is_being_entered()
    {
        EnterLogin();
        ScriptEvents.Clear();
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, static (name, _, _, _) =>
            {
                // The request for Town is made from inside the entry of the fight, while the
                // manager is still busy with it.
                if (name == CoreEvent.C2L_GUIDE_START_ENTER_FIGHT) Scenes.SwapScene(Town);
            });
        Enter(QuietFight, FightData(FightType.FIGHT_TYPE_MONI_3V3, isSync: false));
        Assert.Equal((Town, false), (Scenes.GetCurrentSceneID(), CTimerManager.Instance.isPause));
        string[] change = [CoreEvent.SCENE_START_CHANGE_SCENE, CoreEvent.SCENE_ENTER_SCENE];
        // The two changes must not interleave: the fight is entered completely before the change
        // to Town starts.
        Assert.Equal([.. change, .. change], ScriptEvents.Where(change.Contains));
    }

    [Fact]
    public void A_new_login_while_the_town_loads_leads_back_to_the_login()
    {
        EnterLogin();
        Scenes.SwapScene(Town);
        new ShellConnectionHost().ShowLogin();
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal((SceneType.Login, "SceneLogin"), (Scenes.currSceneType, Engine.Scenes.Current));
    }

    [Fact]
    public void Destroying_a_scene_that_was_left_does_not_affect_the_present_one()
    {
        EnterLogin();
        var login = Scenes.currentScene!;
        Enter(Town);
        var music = AudioManager.Instance.GetAudioSource(AudioManager.AudioType.BgMusic);
        StepUntil(() => music.IsPlaying);
        login.OnDestory();
        // The music gets time to stop, in case destroying the old login scene had reached it.
        StepFrames(60);
        Assert.True(music.IsPlaying);

        var town = Scenes.currentScene!;
        town.OnDestory();
        // A second call must do no harm.
        town.OnDestory();
        Assert.Equal((null, -1, 0), (Scenes.currentScene, Scenes.GetCurrentSceneID(), Scenes.GetCurSceneBgMusicId()));
        Enter(Town);
        // The destroyed scene object is used again for the same place, so OnDestory has to leave
        // it fit for another entry.
        Assert.Same(town, Scenes.currentScene);
    }

    [Fact]
    public void A_scene_that_cannot_be_entered_is_refused_and_the_game_goes_on()
    {
        EnterLogin();
        Scenes.SwapScene(12345);
        // Unlike 12345, Nowhere has a row, but one that joins the type City to the subtype
        // StoryFight. Both are logged with their id instead of throwing.
        Scenes.SwapScene(Nowhere);
        Assert.Equal((false, 0), (Scenes.IsLoading, Scenes.EnterTaskCount));
        Assert.Collection(LoggedErrors,
            static line => Assert.Contains("12345", line),
            static line => Assert.Contains("9001", line));
        Enter(Town);
        Assert.Throws<ArgumentException>(static () => Scenes.SwapScene(Unpacked));
        Assert.Equal((true, Town), (Scenes.IsInCity, Scenes.GetCurrentSceneID()));
    }

    /// <summary>
    /// Makes a request without going through the table. The callback has to be set here, since it
    /// is what hands the loaded request to EnterScene.
    /// </summary>
    private static LoadingData RequestFor(int id, string scene) => new()
    {
        sceneId = id,
        sceneName = scene,
        sceneType = SceneType.City,
        LoadingFinishCallBack = Scenes.EnterScene,
    };
}
