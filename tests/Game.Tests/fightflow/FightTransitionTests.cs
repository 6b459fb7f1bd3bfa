/*
 * Checks that a change of scene comes to its end even if the picture, the panel or a callback
 * fails, that a player can get out of a fight the server forgot, and that the right assets are
 * preloaded. Tests of the change log in, enter scenes and look at the scene they end in. Tests of
 * preloading set up tables and a hero, call AnalyzePreload and read the lists by asset type. That
 * analysis uses shared state such as the current hero and fightMake, so these must be set before
 * the call.
 */
using SampleServer;

namespace Game.Tests.FightFlow;

public sealed class FightTransitionTests : Scenes.SceneTest
{
    /// <summary>The picture that covers the change cannot be drawn here. The scene must change without it.</summary>
    [Fact]
    public void The_next_scene_is_entered_once_even_if_that_fails()
    {
        EnterLogin();
        Enter(Town);
        var entries = 0;
        // The callback enters the scene itself and then throws. Code that handles the failure by
        // entering the scene again would raise the count to 2.
        Scenes.SwapSceneByData(new LoadingData
        {
            sceneId = TownGate,
            sceneName = "SceneTown",
            sceneType = SceneType.City,
            LoadingFinishCallBack = request =>
            {
                entries++;
                Scenes.EnterScene(request);
                throw new InvalidOperationException("nobody is there");
            },
        });
        // Steps on long after the change should be over, so that a late second entry would still
        // be counted.
        StepFrames(200);
        Assert.Equal((1, false, TownGate), (entries, Scenes.IsLoading, Scenes.GetCurrentSceneID()));
    }

    [Fact]
    public void A_scene_is_entered_even_if_the_effect_has_no_place_for_the_picture()
    {
        // The effects are bare objects without children, so the code that wants to put the picture
        // into one finds no place for it.
        foreach (var effect in new[] { "t_ui_zhandou_ban", "t_ui_zhandou_baiyechuang", "t_ui_zhandou_water" })
            Package.Add($"prefab/effect/{effect}.bdlpack", new Template(SceneObject.CreateStored(effect)) { Name = effect });
        EnterLogin();
        Enter(Town);
        // Goes back and forth between two scenes. A camera that any of the changes left behind
        // would still be found after the loop.
        for (var i = 0; i < 8; i++)
        {
            Enter(i % 2 == 0 ? TownGate : Town);
            StepFrames(5);
        }
        Assert.Empty(World.FindAll<FightLoadingCamera>());
        Assert.DoesNotContain(LoggedErrors, static text => text.Contains(nameof(NullReferenceException)));
    }

    [Fact]
    public void The_effect_covers_a_screen_that_is_resized_meanwhile_and_the_name_in_it_keeps_its_shape()
    {
        EnterLogin();
        Enter(Town);
        Enter(TownGate);
        var panel = World.FindAll<FightLoadingPanel>(hiddenToo: true).Single().Object;
        // The name hangs below the panel and is scaled with it, so its own scale has to undo the
        // panel's.
        var name = new SceneObject("logo", new SceneObject("dissolution", panel));
        Scenes.SwapScene(Town);
        Screen.Resize(600, 900);
        // Both scales are read before the screen gets its usual size back. The checks come last,
        // so a failure does not leave the small screen to other tests.
        var (cover, letters) = (panel.LocalScale.Y, name.LocalScale.Y);
        Screen.Resize((int)Screen.LeastWidth, (int)Screen.LeastHeight);
        Assert.InRange(cover, 2.6f, 2.7f);
        // The two scales must cancel out: if the panel is stretched by 2.5, the name needs 0.4.
        Assert.Equal(1, cover * letters, 4);
    }

    /// <summary>The day does not exist, and no package holds the monster's picture.</summary>
    [Fact]
    public void A_scene_loads_even_if_its_loading_panel_fails()
    {
        // The loading panel must exist as a template, or its code would not get as far as the
        // faulty table rows.
        Package.AddTemplate("prefab/ui/modulepanel/uipvploading");
        SetTable(new ConfigSerDataLoadingPic { key = "1", ID = 1, Date = ["2026-2-30", "2026-3-1"] });
        SetTable(new ConfigSerDataFightType { key = "37", Id = (int)FightType.GUILD_PVP, MonsterPic = "nobody" });
        EnterLogin();
        Enter(Town);
        Enter(CourtFight, FightData(FightType.GUILD_PVP, isSync: false));
        Assert.Equal(Court, Scenes.GetCurrentSceneID());
    }

    /// <summary>The client tells the server, which would otherwise keep the player in a fight that is not shown.</summary>
    [Fact]
    public void A_fight_in_a_place_that_does_not_exist_is_left_at_once()
    {
        EnterLogin();
        Enter(Town);
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        var net = socket.Add<NetAppLayer>();
        var fights = socket.Add<FightModel>();
        StepFrames(1);
        net.Dispatch([new m_fight_start_toc { stage_id = 77777, is_sync = true }]);
        // The client must neither go on waiting nor leave the timers paused, and one packet must
        // have gone out to tell the server.
        Assert.Equal((false, false, 1), (fights.IsWaiting, CTimerManager.Instance.isPause, net.proto.m_sendPackID));
        Assert.Equal((false, Town), (Scenes.IsLoading, Scenes.GetCurrentSceneID()));
    }

    /// <summary>After the fight no button leads out of its scene, so a dialog must.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void If_the_server_is_silent_after_a_fight_the_player_can_log_in_again(bool hasResult)
    {
        var (host, now) = (new Net.TestHost(), 1000);
        ConnectionHost.Current = host;
        // The clock reads the local variable, so Pass can let minutes go by without any real
        // waiting.
        Clock.RealTimeSource = () => now;
        EnterLogin();
        Enter(Court, FightData(FightType.CLEAR_SPY, isSync: false));
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        var net = socket.Add<NetAppLayer>();
        var fights = socket.Add<FightModel>();
        StepFrames(1);
        (Global.Instance.roleName, LoginManager.Instance.isConnectSuccess) = ("阿青", true);
        // Sending the result starts the wait for the server's answer.
        fights.TosFightResult(1, 0, null, null);
        if (hasResult)
        {
            // With a result the player may look at it for as long as they like, so 60 seconds pass
            // without a question. The wait starts anew when m_fight_exit_toc arrives.
            CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_SERVER_RESULT, true);
            Pass(60);
            net.Dispatch([new m_fight_exit_toc()]);
        }
        // The question must come between 19 and 21 seconds of silence.
        Pass(19);
        Assert.Empty(host.Alerts);
        Pass(2);
        Assert.Equal(["服务器没有回应，要重新登入吗？ 重新登入 继续等待"], host.Alerts);
        // The second button means to go on waiting. The time then starts again: no new question
        // after 19 seconds, the next one after 21.
        host.PressSecond!(null);
        Pass(19);
        Assert.Single(host.Alerts);
        Pass(2);
        Assert.Equal((2, 1), (host.Alerts.Count, host.ClosedQuestions));
        // What the question was about has changed.
        LoginManager.Instance.isConnectSuccess = false;
        Pass(30);
        LoginManager.Instance.isConnectSuccess = true;
        Assert.Equal((2, 2), (host.Alerts.Count, host.ClosedQuestions));
        // Connected again, the same silence leads to a third question. The server's result then
        // closes it, and nothing follows within 30 seconds.
        Pass(21);
        CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_SERVER_RESULT, true);
        Pass(30);
        Assert.Equal((3, 3), (host.Alerts.Count, host.ClosedQuestions));
        (ConnectionHost.Current, Clock.RealTimeSource) = (new ConnectionHost(), null);

        // Moves the clock first and then steps one frame, in which the waiting code notices the
        // new time.
        void Pass(int seconds)
        {
            now += seconds;
            StepFrames(1);
        }
    }

    /// <summary>The thread that reads the tables has only just started.</summary>
    [Fact]
    public void The_first_fight_waits_for_its_tables()
    {
        ScenesManager.ParseSceneEntityConfig();
        Scenes.fightMake = Scenes.GetFightMake(CourtFight);
        // No frame is stepped before the check, so the analysis itself must wait until the tables
        // have been read.
        PreloadManager.Instance.AnalyzePreload(new LoadingData { sceneType = SceneType.Fight });
        Assert.True(FightManager.InitializationComplete);
    }

    [Fact]
    public void A_heros_sounds_are_preloaded_although_the_fights_read_the_same_table_later()
    {
        // The first scene's loader creates the object before the worker starts.
        var preload = PreloadManager.Instance;
        EnterLogin();
        // Finishes reading the fight tables first, so that the sound table has already been used
        // when the preload asks for it.
        FightManager.EndInitialize();
        CityModel.Instance.TocSelfEnter(new SceneLuaToCs { id = 1, heroType = 10001 });
        preload.AnalyzePreload(new LoadingData { sceneType = SceneType.City });
        var sounds = FightSoundManager.Instance.GetSoundConf(EntityManager.GetHero(10001)!.SoundId)!;
        Assert.Contains(sounds.Rebirth, preload.GetPreloadListByType(AssetType.Music)!);
    }

    /// <summary>A weapon can replace the normal attack, and the first clicks in the fight must not be late for that.</summary>
    [Theory]
    [InlineData(10001, 0)]
    [InlineData(10001, 103)]
    [InlineData(10002, 102)]
    public void Click_sounds_are_preloaded_for_a_fight_with_any_weapon(int heroType, int weapon)
    {
        ScenesManager.ParseSceneEntityConfig();
        Scenes.fightMake = Scenes.GetFightMake(QuietFight);
        var character = Character.Make(1, "阿青", heroType);
        character.Weapon = weapon;
        // Builds the hero from the design tables by way of the sample server's records, so the
        // weapon changes the hero's data as it would in a fight.
        var tables = new DesignTables(Path.Combine(AppContext.BaseDirectory, "tables"));
        var hero = new FighterRecords(tables).HeroOf(character, 1, default, 0);
        // For a fight the analysis takes the heroes from the second element of addParams.
        PreloadManager.Instance.AnalyzePreload(
            new LoadingData { sceneType = SceneType.Fight, addParams = [0, new p_player?[] { hero }] });
        // Assert.Subset takes the larger set first: sounds 1, 2 and 3 must be in the list, which
        // may hold others too.
        Assert.Subset(PreloadManager.Instance.GetPreloadListByType(AssetType.Music)!.ToHashSet(), new HashSet<int> { 1, 2, 3 });
    }

    /// <summary>Otherwise the hero would arrive on foot, and mount a second or two later.</summary>
    [Fact]
    public void The_mount_and_its_riders_motions_are_preloaded()
    {
        const int ox = 501;
        ScenesManager.ParseSceneEntityConfig();
        var motions = EntityManager.GetHero(10001)!.RideModelId;
        // Stores a model under the id of the rider's motions, so that the preload has something to
        // load.
        var rider = SceneObject.CreateStored($"{motions}");
        rider.Add<MORV.AvatarExt.AnimationClipProxy>();
        Package.Add($"prefab/model/{motions}.bdlpack", new Template(rider) { Name = $"{motions}" });
        CityModel.Instance.TocSelfEnter(new SceneLuaToCs { id = 1, heroType = 10001, horse_id = ox });
        PreloadManager.Instance.AnalyzePreload(new LoadingData { sceneType = SceneType.City });
        Assert.Contains(ScenesManager.GetConfigChar(ox)!.ModelId, PreloadManager.Instance.GetPreloadListByType(AssetType.Model)!);
        PreloadManager.Instance.StartPreload();
        var name = ResourceManager.Instance.GetAssetName(AssetType.Model, motions);
        // Being listed is not enough: the motions must really reach the state Loaded.
        StepUntil(() => ResourceManager.Instance.GetAssetLoadState(AssetType.Model, name) == LoadState.Loaded);
    }

    /// <summary>Skills 1 and 2 name each other as `OtherSkill`. Hero 10001 has skill 1, and hero 10002 has skill 3.</summary>
    [Fact]
    public void Only_the_effects_of_the_heros_skills_are_preloaded_even_if_skills_name_each_other()
    {
        // For hero 10001, skill 1 gives effect 101 and leads to skill 2 with effect 102. Skill 2
        // leads back to skill 1, where the search must stop or it would never end.
        SetTable(Skill(1, 101, 2), Skill(2, 102, 1), Skill(3, 103, 0));
        SetTable(OfClass(1, 10001), OfClass(3, 10002));
        ScenesManager.ParseSceneEntityConfig();
        Assert.Equal([101, 102], EffectsOf(10001));
        Assert.Equal([103], EffectsOf(10002));
        // The first hero is asked for again, because the list must neither keep effects of the
        // hero before nor lose those already found once.
        Assert.Equal([101, 102], EffectsOf(10001));

        static IEnumerable<int> EffectsOf(int hero)
        {
            CityModel.Instance.TocSelfEnter(new SceneLuaToCs { id = 1, heroType = hero });
            PreloadManager.Instance.AnalyzePreload(new LoadingData { sceneType = SceneType.City });
            // Only ids from 101 to 109 are compared, since the preload may list other effects.
            // Sorting makes the comparison independent of the order in the list.
            return [.. PreloadManager.Instance.GetPreloadListByType(AssetType.Effect)!
                .Where(static id => id is > 100 and < 110).Order()];
        }

        // A next of 0 means that no other skill is named, which gives an empty list.
        static ConfigSerDataSkillInfo Skill(int id, int effect, int next) =>
            new() { key = id.ToString(), ID = id, EffectIds = [effect], OtherSkill = next > 0 ? [next] : [] };

        // Ties a skill to a hero through SchoolType. Skill 2 has no such row, so it can be reached
        // only through skill 1.
        static ConfigSerDataSkillBase OfClass(int id, int hero) => new() { key = id.ToString(), ID = id, SchoolType = [hero] };
    }
}
