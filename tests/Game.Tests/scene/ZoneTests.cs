/*
 * Checks the special places of a city: the guild's fire, two zones where touching a player is
 * reported, and the battle royale with its walking monsters. All places share one map and differ
 * in subtype, so their behaviour comes from the row alone. Tests put players in by passing
 * messages to City, step frames, and compare the events that reach the scripts. Patrols are also
 * tested by themselves, since a position on them follows from the time.
 */
namespace Game.Tests.Scenes;

public sealed class ZoneTests : CityTest
{
    private const int GuildPlace = 1103, Treasures = 1104, Fields = 1105, Royale = 1106;
    private const int Module = 7, Stump = 112, Patrol = 1;

    private static SceneBattleRoyaleModel Match => SceneBattleRoyaleModel.Instance;

    protected override void AddTables()
    {
        SetTable(
            Place(SceneId.Login, SceneType.Login, SubSceneType.None),
            Place(GuildPlace, SceneType.City, SubSceneType.Gang),
            Place(Treasures, SceneType.City, SubSceneType.TreasureZone),
            Place(Fields, SceneType.City, SubSceneType.CultivateLand),
            Place(Royale, SceneType.City, SubSceneType.BattleRoyale));
        // Pos is a flat list of three numbers for each point, here (10, 0, 0) and (18, 0, 0).
        // Their distance equals Length.
        SetTable(new ConfigSerDataBattleRoyalepatrol
        {
            key = "1",
            ID = Patrol,
            Pos = [10, 0, 0, 18, 0, 0],
            MoveSpeed = 2,
            Length = 8,
        });

        static ConfigSerDataScene Place(int id, SceneType type, SubSceneType subType) => new()
        {
            key = id.ToString(),
            ID = id,
            SceneName = type == SceneType.Login ? "SceneLogin" : "SceneTown",
            Type = (int)type,
            SubType = (int)subType,
        };
    }

    [Fact]
    public void The_scripts_are_told_once_about_each_visit_to_the_fire()
    {
        var arrivals = new List<string[]>();
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, (name, gids, _, _) =>
            {
                // The event carries an array of ids, which the text in ScriptEvents would not
                // show, so this test keeps the arrays itself.
                if (name == CoreEvent.SCENE_GANG_FIRE_INFO) arrivals.Add((string[])gids!);
            });
        Enter(GuildPlace);
        var (near, far) = (new Vector3(0.5f, 0, 0), new Vector3(500, 0, 0));
        City.TocPlayerEnter(Player(1, near));
        City.TocPlayerEnter(Player(2, near));
        City.TocPlayerEnter(Player(3, far));
        // Players 1 and 2 arrive together and must share one event. Player 3 is too far away to be
        // named.
        StepFrames(180);
        City.TocMapFlyTo(Player(3, near));
        City.TocMapFlyTo(Player(1, far));
        StepFrames(60);
        // Player 1 has left and is reported again on returning. Player 2 stayed throughout and is
        // not named a second time.
        City.TocMapFlyTo(Player(1, near));
        StepFrames(60);
        Assert.Equal([["1", "2"], ["3"], ["1"]], arrivals);
    }

    [Theory]
    [InlineData(Treasures, 0.6f, EntityCampMask.Friend, CoreEvent.SCENE_TREASURE_ZONE_ATTACK)]
    [InlineData(Treasures, 0.64f, EntityCampMask.Friend, null)]
    [InlineData(Fields, 0.6f, EntityCampMask.Enemy, CoreEvent.SCENE_CULTIVATE_LAND_ATTACK)]
    [InlineData(Fields, 0.6f, EntityCampMask.Friend, null)]
    public void The_scripts_are_told_about_a_player_who_touches_the_hero(int place, float distance, int camp, string? expected)
    {
        Enter(place);
        City.TocPlayerEnter(Player(9, new Vector3(distance, 0, 0)));
        // The camp is set before the next frame, because it decides in the cultivated land whether
        // a touch is reported: an enemy is, a friend is not.
        Find(9)!.camp = camp;
        ScriptEvents.Clear();
        StepFrames(10);
        // Ten frames of contact must give a single event. The limit of the treasure zone lies
        // between the distances 0.6 and 0.64.
        Assert.Equal(expected is null ? [] : [$"{expected} 9"], ScriptEvents.Where(static e => e.Contains("ATTACK")));
    }

    /// <summary>Each end counts as two steps, so that a monster rests there for one step.</summary>
    [Theory]
    [InlineData(-5, 0, 1)]
    [InlineData(0, 0, 1)]
    [InlineData(25, 16, 0)]
    [InlineData(35, 12, -1)]
    [InlineData(45, 4, -1)]
    [InlineData(55, 0, 0)]
    [InlineData(60, 0, 1)]
    public void The_position_on_a_patrol_depends_only_on_the_time(int seconds, float place, float forward)
    {
        // A step of 8 at a speed of 0.8 takes 10 s. The monster reaches 16 after 20 s, rests until
        // 30, is back at 0 after 50 and rests until 60, when the round begins again. At 35 s it
        // stands at 16 - 5 * 0.8 = 12. A time before the start, such as -5, gives the start and is
        // not wrapped to 55, where it would rest.
        var patrol = BattleRoyalePatrol.Read(
            new ConfigSerDataBattleRoyalepatrol { Pos = [0, 0, 0, 8, 0, 0, 16, 0, 0], MoveSpeed = 0.8f, Length = 8 })!;
        Assert.Equal((new Vector3(place, 0, 0), new Vector3(forward, 0, 0)), patrol.PlaceAfter(seconds));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    [InlineData(4, false)]
    [InlineData(7, true)]
    public void A_patrol_without_valid_points_is_logged(int numbers, bool isValid)
    {
        // Whether the count divides by three does not decide alone: 7 numbers are accepted, but 4
        // are refused. Speed and Length are 0 here, which must not make reading fail.
        Assert.Equal(isValid,
            BattleRoyalePatrol.Read(new ConfigSerDataBattleRoyalepatrol { Pos = new float[numbers] }) is not null);
        Assert.Equal(isValid ? 0 : 1, LoggedErrors.Count());
    }

    [Fact]
    public void Monsters_of_a_battle_royale_walk_until_the_scripts_stop_them()
    {
        Match.InitData(1, 1, Global.Instance.ServerNowTime);
        // The state is given before the scene and the monster exist, and has to be applied when
        // the monster is added. The last argument is 0 for walking and 1 for stopped.
        Match.UpdateMonsterState(11, Module, Patrol, 0);
        Enter(Royale);
        // The second monster gets no state from Match, and must not appear among the reports.
        foreach (var id in new[] { 11, 3000005 })
        {
            SceneDynamicEntityManager.Instance.AddEntity(new DynamicEntityParam
            {
                mapId = Royale,
                mapParam = "0",
                moduleId = Module,
                selfId = id,
                charId = Stump,
            });
        }
        var monster = SceneDynamicEntityManager.Instance.GetEntityBase(Module, 11)!;
        Assert.Equal(new Vector3(10, 0, 0), monster.position);
        ScriptEvents.Clear();
        // Puts the monster where the hero and player 9 are, so that both touches happen in the
        // same frames.
        monster.position = Vector3.Zero;
        City.TocPlayerEnter(Player(9, Vector3.Zero));
        StepFrames(10);
        Assert.Equal([$"{CoreEvent.C2L_BATTLE_ROYAL_KILL_MONSTER} 11", $"{CoreEvent.C2L_BATTLE_ROYAL_KILL_PLAYER} 9"],
            ScriptEvents.Where(static e => e.Contains("KILL")));

        Match.UpdateMonsterState(11, Module, Patrol, 1);
        Assert.False(monster.isPathing);
        Match.UpdateMonsterState(11, Module, Patrol, 0);
        // The patrol lies between 10 and 18. The monster resumes there and not at 0, where it was
        // put by hand.
        Assert.True(monster.position.X >= 10);
        Match.UpdateRoleProtectState(true);
        Assert.Equal(0, LightmapTurnManager.Instance.CurrentLightmapWeight);
    }

    [Fact]
    public void A_player_whom_scripts_remove_during_a_touch_is_not_reported()
    {
        Match.InitData(1, 1, Global.Instance.ServerNowTime);
        Enter(Royale);
        for (var id = 8; id < 10; id++) City.TocPlayerEnter(Player(id, Vector3.Zero));
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, (name, gid, _, _) =>
        {
            // The sum of the two ids is 17, so a report about 8 removes 9 and the reverse.
            // Whichever is found first, the other is gone before its turn, and just one event may
            // remain.
            if (name == CoreEvent.C2L_BATTLE_ROYAL_KILL_PLAYER)
                City.TocPlayerQuit(Player(17 - int.Parse((string)gid!), Vector3.Zero));
        });
        ScriptEvents.Clear();
        StepFrames(10);
        Assert.Single(ScriptEvents, static e => e.Contains("KILL"));
    }
}
