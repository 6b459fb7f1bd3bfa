/*
 * Checks what ScenesManager and its scenes report: the kind of scene and fight, the music, the
 * rows handed to Lua, the head-up display, and the colour, walls and clock of a scene. Most tests
 * enter scenes from the tables of the base class and read the manager afterwards. The last one
 * needs no load, because it drives the updates of a small subclass of SceneBase by hand.
 */
using Engine.Generated;

namespace Game.Tests.Scenes;

public sealed class ScenesManagerTests : SceneTest
{
    [Fact]
    public void The_manager_knows_the_present_scene_and_fight()
    {
        Assert.Equal((SceneType.None, null, false, FightType.None),
            (Scenes.currSceneType, Scenes.currentScene, Scenes.IsInCity, Scenes.fightType));
        // A pause set before any scene exists must not carry over, so entering a scene has to
        // clear it.
        Scenes.isScenePause = true;
        EnterLogin();
        Assert.False(Scenes.isScenePause);
        // The first request contains no row, so the music comes from the scene's own row.
        Assert.Equal(103, Scenes.GetCurSceneBgMusicId());

        Scenes.SwapScene(CourtFight, 0, FightData(FightType.PVP3v3, isSync: true));
        // The fight's start signal arrives while its scene is still loading, and the fight must be
        // entered all the same.
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_GO);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Equal((true, true, FightType.PVP3v3, CourtFight),
            (Scenes.IsInFight, Scenes.IsInSyncFight, Scenes.fightType, Scenes.fightMakeId));
        // The music comes from the row of the fight, since Court's own row has 0.
        Assert.Equal(102, Scenes.GetCurSceneBgMusicId());
        Scenes.SwapScene(Tower);
        // This is read before Tower has loaded: requesting a scene that is no fight ends the state
        // of the fight at once.
        Assert.Equal((false, false, FightType.None), (Scenes.IsInFight, Scenes.IsInSyncFight, Scenes.fightType));
        StepUntil(static () => !Scenes.IsLoading);

        Assert.Equal((SceneType.City, SubSceneType.ShiLianTower), (Scenes.currSceneType, Scenes.currSubSceneType));
        var tower = Scenes.currentScene;
        Enter(Town);
        Assert.NotSame(tower, Scenes.currentScene);
        // Tower is the only row with the subtype ShiLianTower.
        Assert.Equal([Tower], SceneId.ShiLianSafe);
    }

    [Fact]
    public void Scripts_read_the_rows_that_the_manager_gives()
    {
        SetTable(new ConfigSerDataCopy { key = "7", ID = 7, Name = "石狮" });
        SetTable(new ConfigSerDataChar { key = "8", ID = 8, Name = "小狐" });
        // Parsing comes after both tables are set, so that it takes in the new rows.
        ScenesManager.ParseSceneEntityConfig();
        // The loader returns null for whatever it is asked, so the script can use just what the
        // two calls below register.
        using var scripts = new LuaState(static _ => null);
        scripts.Use(EngineScripts.All);
        scripts.Use(GameScripts.All);

        // The script also writes a row into a request and reads it back. A fight that has no row,
        // here 1, reaches Lua as nil and comes back as null.
        Assert.Equal(["SceneCourt", Court, "石狮", "小狐", null, "SceneTown"], scripts.Run("""
            local scenes, request = ScenesManager.Instance, LoadingData()
            request.sceneConfData = scenes:GetConfigScene(1001)
            return scenes:GetConfigScene(2001).SceneName, scenes:GetFightMake(100001).SceneID, scenes:GetConfigCopy(7).Name,
              ScenesManager.GetConfigChar(8).Name, scenes:GetFightMake(1), request.sceneConfData.SceneName
            """u8, "test"));
    }

    [Theory]
    [InlineData(SceneType.City, FightType.PVP, true, HUD_SCENE_TYPE.MAIN)]
    [InlineData(SceneType.Fight, FightType.PVP, false, HUD_SCENE_TYPE.COPY)]
    [InlineData(SceneType.Fight, FightType.PVP, true, HUD_SCENE_TYPE.PVP)]
    [InlineData(SceneType.Fight, FightType.CROSS_FIGHT_GRADING, true, HUD_SCENE_TYPE.PVP)]
    [InlineData(SceneType.Fight, FightType.TREASURE_MAP, true, HUD_SCENE_TYPE.PVE)]
    public void The_head_up_display_follows_the_kind_of_fight(
        SceneType scene, FightType fight, bool isSync, HUD_SCENE_TYPE expected)
    {
        // The method judges by the request alone, so no scene has to be entered. The fight type
        // and the sync flag travel in addParams, at index 3 and 4.
        var data = new LoadingData { sceneType = scene, addParams = FightData(fight, isSync) };
        Assert.Equal(expected, Scenes.GetHudSceneType(data));
    }

    [Fact]
    public void The_colour_and_walls_of_a_row_are_set_every_time_its_scene_is_entered()
    {
        EnterLogin();
        var camera = CameraManager.Instance.mainCamera!;
        Enter(Court);
        // The row holds 51, 102 and 255, which are divided by 255.
        Assert.Equal(new Color(0.2f, 0.4f, 1), camera.ClearColor);
        // The walls are listed in the order 1, 2, 7. Those named in the row, 2 and 7, are active.
        Assert.Equal([false, true, true], Walls());
        Scenes.SetSceneWallSwitch(1, true);
        // This overload takes several walls, and here turns 2 and 7 off. There is no wall 99, and
        // it must be passed over.
        Scenes.currentScene!.SetSceneWallSwitch([2, 7, 99]);
        Assert.Equal([true, false, false], Walls());

        Enter(Town);
        // The colour in its row is incomplete, which makes it black.
        Assert.Equal(new Color(0, 0, 0), camera.ClearColor);
        Scenes.SetSceneWallSwitch(99, true);
        Enter(Court);
        // The switches made by hand during the first visit are gone, because each entry applies
        // the row again.
        Assert.Equal([false, true, true], Walls());

        static IEnumerable<bool> Walls() =>
            World.Find("SceneCourt/SceneWall")!.Children.ToArray().Select(static wall => wall.Active);
    }

    [Fact]
    public void The_time_of_a_scene_stops_in_a_pause_and_scripts_are_told_when_it_has_loaded()
    {
        EnterLogin();
        Enter(TownGate);
        Scenes.isScenePause = true;
        StepFrames(3, 0.5f);
        // The tick is still exactly 0, so the load itself adds nothing to the scene's time.
        Assert.Equal(0, Scenes.currentScene!.tick);
        Scenes.isScenePause = false;
        StepFrames(3, 0.5f);
        Assert.Equal(1.5f, Scenes.currentScene.tick);
        Assert.Single(ScriptEvents, $"{CoreEvent.SCENE_ENTITY_INIT_FINISH} {TownGate}");
        // Measured last, after the earlier frames have done any work that happens just once. A
        // normal frame must allocate nothing.
        Assert.Equal(0, GarbageOf(static () => StepFrames(1)));
    }

    [Fact]
    public void The_last_action_of_a_load_follows_three_updates_after_the_players_exist()
    {
        var scene = new CountingScene();
        scene.OnInitialize(new LoadingData());
        // Updates before the players exist must not count towards the three.
        for (var i = 0; i < 3; i++) scene.OnUpdate(0);
        scene.Complete();
        // After Complete, the third update runs the action, and the fourth must not run it again.
        Assert.Equal([0, 0, 1, 1], Enumerable.Range(0, 4).Select(_ =>
        {
            scene.OnUpdate(0);
            return scene.Actions;
        }));
    }

    private sealed class CountingScene : SceneBase
    {
        public int Actions { get; private set; }

        /// <summary>
        /// Stands for the moment at which the players exist, which the base class notes in _isInit.
        /// </summary>
        public void Complete() => _isInit = true;

        protected override void DoLoadFinishAction() => Actions++;
    }
}
