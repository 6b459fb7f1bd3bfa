/*
 * Follows fights of a story from their table rows to their start without a server. AddTables
 * supplies three fighters, one scene and two fights, and the constructor enters the login scene.
 * Fight 1 is a single fight that waits for its introduction, while fight 2 is a simulated 3v3
 * whose fighters arrive one by one. The later tests watch two separate ways of stopping time, the
 * pause of CTimerManager and the time scale of the Clock, which have to begin and end without
 * disturbing each other.
 */
using DAruviva;

namespace Game.Tests.Scenes;

public sealed class StoryFightTests : SceneTest
{
    /// <summary>
    /// Unknown has no row on purpose, to show that a missing fighter is passed over.
    /// </summary>
    private const int Hero = 1, Friend = 3, Enemy = 2, Unknown = 99;
    private const int StoryCourt = 2002, Talk = 100003;

    public StoryFightTests()
    {
        // The ids of the other fighters count up from this one.
        Global.Instance.roleId = 500;
        Package.AddShaders();
        EnterLogin();
        FightManager.EndInitialize();
    }

    protected override void AddTables()
    {
        // The hero's row contains awkward values: a face with a fraction, an attribute without a
        // number for its type, and a list of skills that ends without a level.
        SetTable(new ConfigSerDataStoryFightRole
        {
            key = "1",
            ID = Hero,
            Name = "青锋",
            Level = 20,
            HeroId = 10001,
            BornPos = [0, 0, 2],
            BornFace = 30.7f,
            Display = [1, 0],
            Attr = ["9=5000", "30001.2=7", "x=1"],
            SkillList = [1001, 2, 1002],
            SkillInUse = [1002],
            BodySize = [60, 180, 60],
            SkinValue = 3,
        }, Row(Enemy, [0, 0, 8]), Row(Friend, [2, 0, 2]));
        // Login is listed too, because the constructor enters it and a test returns to it.
        SetTable(
            new ConfigSerDataScene { key = "1", ID = SceneId.Login, SceneName = "SceneLogin" },
            new ConfigSerDataScene
            {
                key = "2002",
                ID = StoryCourt,
                SceneName = "SceneCourt",
                Type = (int)SceneType.Fight,
                SubType = (int)SubSceneType.StoryFight,
            });
        SetTable(new ConfigSerDataFightMake { key = "100003", ID = Talk, SceneID = StoryCourt });
        SetTable(Fight(1, (int)FightType.SINGLE_NORMAL, 3), Fight(2, (int)FightType.FIGHT_TYPE_MONI_3V3, 0));

        static ConfigSerDataStoryFightRole Row(int id, float[] place) =>
            new() { key = id.ToString(), ID = id, HeroId = 10002, BornPos = place };

        static ConfigSerDataStoryFight Fight(int id, int type, int face) => new()
        {
            key = id.ToString(),
            ID = id,
            FightMakeID = Talk,
            FightType = type,
            FaceType = face,
            MoveType = 1,
            RoleId = Hero,
            RobotId = [Unknown, Friend],
            EnemyRoleId = Enemy,
        };
    }

    [Fact]
    public void Both_sides_are_created_from_the_tables()
    {
        var story = StoryFightManager.Instance;
        // The row is chosen directly, so the players can be built without loading a scene.
        story.StoryFightConf = ConfigHelper<ConfigSerDataStoryFight>.Default[1];
        Global.Instance.roleName = "小乙";
        var players = story.InitFightPlayers();
        // The player's own name replaces the one in the row. Robot 99 is left out and uses up no
        // id, so the friend becomes 501 and the enemy 502. The friend belongs to 500 and shares
        // camp 1.
        Assert.Equal([(500L, "小乙", 1, 0L, 0), (501, "", 1, 500, 1), (502, "", 2, 0, 0)],
            players.Select(static p => (p.role_id, p.role_name, p.camp, p.owner_id, p.ai_type)));
        var own = players[0];
        // The list is read in pairs of id and level: 1001 with 2. The last 1002 has no level and
        // is dropped.
        Assert.Equal([(1001, 2)], own.skills!.Select(static skill => (skill!.id, skill.level)));
        // The skills in use are filled up with zeros to six places.
        Assert.Equal([1002, 0, 0, 0, 0, 0], own.skill_in_use!);
        // "9=5000" is a plain attribute in props_1. "30001.2=7" has a key after the dot and goes
        // to props_2 as type 30001, key 2, value 7.
        Assert.Equal((9, 5000), (own.props_1![0]!.type, own.props_1[0]!.value));
        Assert.Equal((30001, 2, 7), (own.props_2![0]!.type, own.props_2[0]!.value![0]!.key, own.props_2[0]!.value![0]!.value1));
        var data = story.WrapEntityData(new EntityData(), own);
        // The face 30.7 loses its fraction, and the body size is divided by 100, so 180 becomes
        // 1.8.
        Assert.Equal((true, 30, 3, new Vector3(0.6f, 1.8f, 0.6f)), (data.isFlying, data.bornFace, data.skinValue, data.bodySize));
    }

    [Fact]
    public void A_fight_is_paused_until_the_player_has_read_its_introduction()
    {
        StoryFightManager.Instance.StartFight(1);
        StepUntil(static () => !Scenes.IsLoading);
        StepFrames(30);
        var fight = Assert.IsType<SceneStoryFight>(Scenes.currentScene);
        Assert.Equal(0, fight.tick);
        Assert.Contains($"{CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW} {ModulePanelID.NEWBIE}", ScriptEvents);
        var (hero, enemy) = (fight.GetEntityRole()!, EntityManager.Instance.GetUpdateEntity(502)!);
        // A positive product means that the other fighter is less than 90 degrees off the
        // direction faced.
        Assert.True(Vector3.Dot(hero.forward, enemy.position - hero.position) > 0);
        Assert.True(Vector3.Dot(enemy.forward, hero.position - enemy.position) > 0);
        // Ends the pause as closing the introduction would. The scene's time must run from here
        // on.
        Scenes.isScenePause = false;
        StepFrames(30);
        Assert.True(fight.tick > 0);
    }

    [Fact]
    public void A_fight_that_is_repeated_at_once_starts_with_the_same_data()
    {
        // The second round starts from inside the first fight, without another scene in between.
        // Had the first start altered the shared data, the face would differ.
        for (var time = 0; time < 2; time++)
        {
            StoryFightManager.Instance.StartFight(1);
            StepUntil(static () => !Scenes.IsLoading);
            Assert.Equal(30, Scenes.entityRole!.entityData.bornFace);
        }
    }

    [Fact]
    public void Without_a_server_the_fighters_still_arrive_one_by_one()
    {
        var hasBegun = false;
        CoreDispatcher.AddEventListener(CoreEvent.FIGHT_GO, () => hasBegun = true);
        StoryFightManager.Instance.StartFight(2);
        StepUntil(static () => !Scenes.IsLoading);
        // The timers are paused while the fighters arrive, so the arrival itself must not depend
        // on them.
        Assert.True(CTimerManager.Instance.isPause);
        // The arrival takes 1.5 s, and a third of a second for each of the three fighters.
        StepFrames(140, 1 / 60f);
        // 140 frames make about 2.33 s, short of the 2.5 s needed. The next 10 frames reach it.
        Assert.False(hasBegun);
        StepFrames(10, 1 / 60f);
        Assert.Equal((true, false), (hasBegun, CTimerManager.Instance.isPause));
    }

    /// <summary>The loading panel covers the introduction, which stops the clock until the player closes it.</summary>
    [Fact]
    public void A_fight_whose_introduction_stops_the_clock_still_begins()
    {
        Package.AddTemplate("prefab/ui/modulepanel/uipvploading");
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, static (name, _, _, _) =>
            {
                // Plays the part of a script that stops the clock as soon as a window is shown.
                if (name == CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW) Scenes.Pause();
            });
        StoryFightManager.Instance.StartFight(2);
        StepUntil(static () => !Scenes.IsLoading);
        Assert.Single(World.FindAll<PVPLoadingPanel>());
        // These 200 frames last 3.33 s, more than the whole arrival. The loading panel must go
        // away although the clock has been stopped.
        StepFrames(200, 1 / 60f);
        Assert.Empty(World.FindAll<PVPLoadingPanel>());
        // The fight has released the timers, but the script's own pause still stands until
        // Continue is called.
        Assert.Equal((false, true), (CTimerManager.Instance.isPause, Clock.TimeScale < 1));
        Scenes.Continue();
        Assert.Equal(1, Clock.TimeScale);
    }

    /// <summary>Nothing would end a pause that the scripts didn't begin.</summary>
    [Fact]
    public void A_fight_that_begins_during_the_slow_motion_of_a_story_is_not_paused_after_it()
    {
        StoryFightManager.Instance.StartFight(2);
        StepUntil(static () => !Scenes.IsLoading);
        var step = new NExcuteSlowMotion { node = new MCNode { value = "5", value2 = "0.5" } };
        step.ExcuteBegin(null, null, static _ => { });
        for (var i = 0; i < 150; i++)
        {
            // The step is driven by hand together with the frames, so that the slow motion is
            // under way when the fight begins.
            step.Excuting(Clock.FrameTime);
            StepFrames(1);
        }
        Assert.False(CTimerManager.Instance.isPause);
        step.ExcuteEnd();
        Assert.Equal(1, Clock.TimeScale);
    }

    [Fact]
    public void Leaving_a_fight_before_it_begins_ends_its_pause()
    {
        // The fight is left while its fighters are still arriving. If its pause stayed, the timers
        // would stand still in the next scene.
        StoryFightManager.Instance.StartFight(2);
        StepUntil(static () => !Scenes.IsLoading);
        Enter(SceneId.Login);
        Assert.False(CTimerManager.Instance.isPause);
    }
}
