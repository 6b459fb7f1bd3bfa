/*
 * Whole fights are played on a test court, and their monsters, walls, results, camera and time
 * scale are checked. AddTables supplies two fights with a chapter each, and most tests enter a
 * fight, step the frames and read the state of the shared managers. Results are not returned by
 * the game code but read from its log, so logging must be switched on before Play or Report is
 * used. Several tests repeat a fight or change the scene to show that nothing of the earlier one
 * remains.
 */
using System.Text.RegularExpressions;

namespace Game.Tests.Scenes;

/// <summary>Fights from their first frame to their result.</summary>
public sealed class FightCourseTests : ChapterTest
{
    private const int Sprouts = 100003, Lions = 100004;

    /// <summary>
    /// Each fight finds its chapter through FightModel: fight 100003 leads to 71, whose text is
    /// stored as ChapterConfs_71. QuietFight has model 0, for which no chapter is added here.
    /// </summary>
    protected override void AddTables()
    {
        SetTable(Fight(QuietFight, 0), Fight(Sprouts, 71), Fight(Lions, 72));
        AddChapter(71, $$"""{ "triggerType": 4, "configId": {{Sprout}} }, { "triggerType": 4, "configId": {{Sprout}} }, { "triggerType": 8, "switchKey": 2 }""", result: 1);
        AddChapter(72, $$"""{ "triggerType": 4, "configId": {{Lion}} }, { "triggerType": 8, "switchKey": 1, "switchValue": true }""", result: 0);

        static ConfigSerDataFightMake Fight(int id, int chapter) =>
            new() { key = id.ToString(), ID = id, SceneID = Court, FightModel = chapter };

        // The first node brings in the monsters and sets the walls. The second waits for its
        // condition on the monsters and then triggers two results, the given one and 2. Only the
        // first may be reported, as the expected texts of the test show.
        static void AddChapter(int id, string beginning, int result) =>
            ConfigManager.Instance.AddConfigText($"ChapterConfs_{id}", $$"""
            {
              "chapterId": {{id}},
              "nodes": [
                { "nodeIndex": 1, "necessityTriggers": [{{beginning}}] },
                {
                  "nodeIndex": 2,
                  "necessityConditions": [
                    { "conditionType": 1, "groupID": 1, "loopCount": -1, "entityType": 7, "campMask": -1, "powerMask": -1, "num": -1, "necessityDatas": [{ "changeType": 1 }] }
                  ],
                  "necessityTriggers": [{ "triggerType": 2, "missionType": {{result}} }, { "triggerType": 2, "missionType": 2 }]
                }
              ]
            }
            """);
    }

    [Fact]
    public void The_chapter_decides_on_monsters_walls_and_result_of_every_fight()
    {
        // Play finds the results in the log, so without this its last part would be empty.
        GameLogManager.Instance.IsEnableLog = true;
        Assert.Equal("1001 1001|False False True|1", Play(Sprouts));
        // The same fight again must give the same text, with no monsters, walls or results left
        // from the first round. The lions then need all three walls up, though the fight before
        // had two of them down.
        Assert.Equal("1001 1001|False False True|1", Play(Sprouts));
        Assert.Equal("1003|True True True|0", Play(Lions));
    }

    [Fact]
    public void A_fight_whose_end_starts_a_change_of_scene_can_be_repeated()
    {
        // The listener changes the scene in the middle of the event, while the code that ends the
        // fight is still running.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(
            CoreDispatcher.DispatchToLuaEvent, static (name, _, _, _) =>
            {
                if (name == CoreEvent.FIGHT_PET_LIST_VISIBLE) Scenes.SwapScene(Town);
            });
        for (var time = 0; time < 2; time++)
        {
            Enter(Lions, FightData(FightType.SINGLE_NORMAL, isSync: false));
            StepFrames(3);
            // Exactly one monster in the second round too shows that the first left none behind.
            Assert.Single(MonsterData());
            foreach (var monster in EntityManager.Instance.GetAllEntity().FindAll(static entity => entity is EntityMonster))
                monster.Kill();
            StepUntil(static () => Scenes.IsInCity);
        }
    }

    [Fact]
    public void A_position_without_a_height_is_a_square_of_the_grid()
    {
        Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        // With the grid starting at -20, square 5 lies at -20 + 5 = -15. The height -1000 marks
        // the position as a square, while with height 0 the 5 is kept as a plain coordinate.
        Field.aPathing!.startX = -20;
        Assert.Equal((-15, 5), (Field.GetAPathingPos(5, -1000, 3).X, Field.GetAPathingPos(5, 0, 3).X));
    }

    /// <summary>The server may send null in any list.</summary>
    [Fact]
    public void Null_in_the_lists_of_the_server_is_ignored()
    {
        // This must match the role_id below, or GetEntityRole would not find the hero as the
        // player's own.
        Global.Instance.roleId = 500;
        var hero = new p_player
        {
            role_id = 500,
            hero_type = 10001,
            level = 1,
            skills = [null!, new() { id = 1001, level = 1 }],
            props_1 = [null!],
            buffs = [null!],
        };
        // The order of these values is fixed: the players come second, the pairs of key and value
        // third, and the fight type fourth. The null stands before the valid entry, so a loop that
        // stops at null would also lose what follows.
        Enter(QuietFight,
            [0, new[] { hero }, new[] { null, new p_kvi { key = 101, value = 500 } }, (int)FightType.SINGLE_NORMAL, false, null]);
        Assert.Equal([1001], Field.GetEntityRole()!.entityData.skill!.Keys);
        // This event shows that the start of the fight got through all the lists.
        Assert.Contains(ScriptEvents,
            static text => text.StartsWith(CoreEvent.C2L_GUIDE_START_ENTER_FIGHT, StringComparison.Ordinal));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_power_of_a_team_is_computed_from_its_own_players()
    {
        Global.Instance.roleId = 500;
        var fighters = new[] { Fighter(500, 1, 100), Fighter(501, 1, 251), Fighter(502, 2, 900) };
        Enter(QuietFight, [0, fighters, null, (int)FightType.SINGLE_NORMAL, false, null]);
        // Only the camp of the player's own role 500 counts, so the 900 of camp 2 is left out. The
        // average of 100 and 251 is 175.5 and is reported as 176; cutting off the fraction would
        // give 175.
        Assert.Equal((251, 100, 176), (Field.GetTeamBestPower(), Field.GetTeamLowestPower(), Field.GetTeamAveragePower()));

        static p_player Fighter(long id, int camp, int power) =>
            new() { role_id = id, hero_type = 10001, level = 1, camp = camp, fight_power = power };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_an_enemy_who_leaves_is_called_one(bool isEnemy)
    {
        AddPlayer(21, isEnemy);
        // Adding the player may send events as well, and only the tip about leaving is to be
        // counted.
        ScriptEvents.Clear();
        Field.OnRoleExitPvp(21);
        var tip = Assert.Single(ScriptEvents, static line => line.StartsWith(CoreEvent.LUA_SHOW_QUICK_TIPS));
        // The searched word means "enemy side". One tip is shown in both cases, but it has this
        // word only if the leaving player is an enemy.
        Assert.Equal(isEnemy, tip.Contains("敌方"));
    }

    [Fact]
    public void The_camera_of_a_dead_hero_leaves_a_pet_that_is_sent_away()
    {
        var hero = AddRole();
        var pets = new List<EntityBase?> { AddPet(31), AddPet(32) };
        // The first number is the pet that leaves, with 0 for none, and the second is the one that
        // comes.
        Scenes.TOCFightChangePet(0, 31, null, needMove: false);
        hero.Kill();
        // The camera needs frames to notice the death and choose a new target, here the pet that
        // is out.
        StepFrames(2);
        var followed = CameraSmoothManager.Instance.cameraMonoFollow;
        Assert.Same(pets[0]!.transform, followed.mainTrans);
        Scenes.TOCFightChangePet(31, 32, null, needMove: false);
        StepFrames(2);
        Assert.Same(pets[1]!.transform, followed.mainTrans);
        // In the next fight the pet waits, and the hero is still to come.
        Enter(SceneId.Login);
        Enter(Court, FightData(FightType.SINGLE_NORMAL, false));
        AddPet(32);
        var friend = AddPlayer(5, isEnemy: false);
        StepFrames(2);
        // The death of the hero in the earlier fight must not make the camera look for a friend
        // here, before the new hero has come.
        Assert.NotSame(friend.transform, followed.mainTrans);

        static EntityBase? AddPet(long id) => Field.AddEntity(new p_player
        {
            role_id = id,
            hero_type = 1,
            level = 1,
            ai_type = 2,
            owner_id = 1,
            props_1 = [new p_prop_item_1 { type = (int)FightAttrId.HP, value = 100 }],
        });
    }

    /// <summary>The enemy gets the object of the friend.</summary>
    [Fact]
    public void The_camera_of_a_dead_hero_does_not_follow_an_enemy_that_comes_after_the_last_friend_has_left()
    {
        var hero = AddRole();
        var friend = AddPlayer(50, isEnemy: false);
        hero.Kill();
        // These frames let the camera move on to the friend, so that there is a target to lose.
        StepFrames(2);
        friend.Kill();
        Field.RemoveEntity(friend);
        StepFrames(2);
        // This secures the premise of the test: the removed object is used again for the enemy. A
        // camera that held on to it would now follow the enemy without any change of its target.
        Assert.Same(friend, AddPlayer(60, isEnemy: true));
        // With no friend left, the camera goes back to the dead hero.
        Assert.Same(hero.transform, CameraSmoothManager.Instance.cameraMonoFollow.mainTrans);
    }

    /// <summary>After a lost connection, the player may join the same fight again.</summary>
    [Theory]
    [InlineData(Town)]
    [InlineData(CourtFight)]
    public void The_camera_leaves_a_hero_that_joins_a_fight_dead(int before)
    {
        Enter(before);
        // The hero has no hit points from the start, so no moment of death occurs during the fight
        // that could move the camera.
        p_player[] fighters = [Fighter(1, 0, hp: 0), Fighter(50, 1, hp: 100)];
        Enter(QuietFight, [0, fighters, null, (int)FightType.SINGLE_NORMAL, false, null]);
        StepSeconds(5);
        Assert.True(Field.IsEntityDie(1));
        // The name of an entity's object is its role id as text, so this is the second fighter.
        Assert.Equal("50", CameraSmoothManager.Instance.cameraMonoFollow.mainTrans?.Name);

        // The kind is used as ai_type and also as owner: 0 for the hero himself, and 1 for the
        // other fighter, who thereby belongs to role 1.
        static p_player Fighter(long id, int kind, int hp) => new()
        {
            role_id = id,
            hero_type = 10001,
            level = 1,
            ai_type = kind,
            owner_id = kind,
            props_1 = [new p_prop_item_1 { type = (int)FightAttrId.HP, value = hp }],
        };
    }

    /// <summary>Plays a fight and returns its monsters, whether each wall is up, and the reported results.</summary>
    private string Play(int fight)
    {
        // The log goes on growing over several fights, so only lines after this count belong to
        // the present one.
        var before = Logged.Count;
        Enter(fight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        StepFrames(3);
        Assert.False(Field.IsFightFinish);
        // Monsters and walls are read before the kill, while the first node alone has taken
        // effect.
        var wave = string.Join(' ', MonsterData().Select(static data => data.configId));
        var walls = string.Join(' ', World.Find("SceneCourt/SceneWall")!.Children.ToArray().Select(static wall => wall.Active));
        StepSeconds(5);
        foreach (var monster in EntityManager.Instance.GetAllEntity().FindAll(static entity => entity is EntityMonster))
            monster.Kill();
        // The chapter needs some updates to see that the monsters are dead and to end the fight.
        StepSeconds(1);
        Assert.True(Field.IsFightFinish);
        var results = Logged.Skip(before)
            .Select(static line => Regex.Match(line.Text, @" result (\d)"))
            .Where(static found => found.Success);
        // Two sprouts, the third wall alone up and a single result 1 give "1001 1001|False False
        // True|1". A result reported twice would end in "1 1".
        return $"{wave}|{walls}|{string.Join(' ', results.Select(static found => found.Groups[1]))}";
    }

    /// <summary>
    /// Each text holds the reports for the results 0, 1 and 2, each as victory_camp and param. So
    /// "0 0|1 3|1 3" means that a draw is sent just like a victory, and "||" that nothing is sent
    /// for any of them.
    /// </summary>
    [Theory]
    [InlineData(FightType.SINGLE_NORMAL, "0 0|1 3|1 3")]
    [InlineData(FightType.PVP, "0 0|1 0|2 0")]
    [InlineData(FightType.TREASURE_MAP, "0 0|1 0|1 0")]
    [InlineData(FightType.RACE_MAP, "2 0|1 0|2 0")]
    [InlineData(FightType.CREATE_ROLE, "||")]
    [InlineData(FightType.FAKE_PVP, "||")]
    public void Defeat_victory_and_draw_are_reported_with_the_values_of_the_fight_type(FightType type, string reports)
    {
        var socket = new SceneObject("ClientSocket") { SurvivesSceneChange = true };
        socket.Add<NetAppLayer>();
        socket.Add<FightModel>();
        // The network components get a frame to start before a message is sent through them.
        StepFrames(1);
        // Both switches are needed, since the sent messages are read from the log.
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
        Assert.Equal(reports, string.Join('|', Enumerable.Range(0, 3).Select(Report)));

        string Report(int result)
        {
            var before = Logged.Count;
            FightResultManager.Instance.FightFinish(result, Field,
                new LoadingData { addParams = FightData(type, isSync: false) });
            var sent = Logged.Skip(before)
                .Select(static line => line.Text)
                .Where(static text => text.Contains("m_fight_result_tos"));
            // Singleline lets the pattern run across the line breaks of a logged message. If
            // nothing was sent, the joined text is empty, the match fails and the report is "".
            var values = Regex.Match(string.Concat(sent), @"victory_camp\D+(\d).*?param\D+(\d)", RegexOptions.Singleline);
            return values.Success ? $"{values.Groups[1]} {values.Groups[2]}" : "";
        }
    }

    [Fact]
    public void A_pause_by_the_scripts_lasts_until_they_end_it()
    {
        // The pause replaces this, so it doesn't come back.
        CTimerManager.Instance.SetTimeScale(0.5f, 60, scaledTick: false, isForce: true);
        Scenes.Pause();
        // A slow motion that is not forced is refused during the pause; the same call works at
        // once after Continue, as shown below.
        CTimerManager.Instance.SetTimeScale(0.5f, 1, scaledTick: false, isForce: false);
        Assert.Equal(0.001f, Clock.TimeScale);
        Scenes.Continue();
        Assert.Equal(1, Clock.TimeScale);
        CTimerManager.Instance.SetTimeScale(0.5f, 1, scaledTick: false, isForce: false);
        Assert.Equal(0.5f, Clock.TimeScale);
        CTimerManager.Instance.SetPause(5, isForce: true);
        Scenes.Pause();
        Scenes.Continue();
        // Continue ends only the pause of the scripts. The one set by SetPause stays, although the
        // time scale is 1 again.
        Assert.Equal((true, 1), (CTimerManager.Instance.isPause, Clock.TimeScale));
    }

    [Fact]
    public void Each_fight_chooses_new_areas_for_its_monster_groups()
    {
        // Nine areas stand one unit apart along x, so each gives a different position.
        var areas = string.Join(',', Enumerable.Range(0, 9).Select(static i =>
            $$"""{ "position": [{{i}}, 0, 0], "size": [0.1, 4, 0.1], "rotation": [0, 0, 0] }"""));
        Field.areaRoot!.DeSerialize(new JsonNode(Json.Deserialize($$"""{ "areaPosList": [{{areas}}] }""")));
        SetTable(new ConfigSerDataMonsterGroup
        {
            key = "7",
            ID = 7,
            MonsterID = [Sprout, 100],
            Level = [1, 1, 100],
            Count = [1, 1, 100],
            Area = [2, 1],
            Next = 1,
        });
        // The group table is set first, so that this call can take in the new row.
        ScenesManager.ParseSceneEntityConfig();
        var chapter = Read("""{ "canLoop": true, "loopCount": 4, "nodeIndex": 1, "necessityTriggers": [{ "triggerType": 5, "configIdArray": [7], "careerArray": [0] }] }""");
        var places = new List<Vector3>();
        for (var fight = 0; fight < 8; fight++)
        {
            // Monsters of earlier fights stay in the list, so each round looks only at those added
            // after this count.
            var before = MonsterData().Count;
            for (var i = 0; i < 4; i++) chapter.OnUpdate(0.1f);
            // The same chapter object is used for all rounds, and disposing of it ends one fight,
            // so that the next chooses again.
            chapter.OnDispose();
            // The area is smaller than a square of the grid, so all monsters stand in the middle of its upper side.
            places.Add(Assert.Single(MonsterData().Skip(before).Select(static data => data.bornPos).Distinct()));
        }
        // The areas are centred at height 0 and 4 high, so their upper side is at 0 + 4 / 2 = 2.
        Assert.All(places, static place => Assert.Equal(2, place.Y, 4));
        // The same area may be chosen again, so the test asks for more than two different places
        // and not for eight.
        Assert.True(places.Distinct().Count() > 2);
    }

    [Fact]
    public void A_map_without_a_camera_border_does_not_keep_the_last_one()
    {
        ConfigManager.Instance.AddConfigText("AreaConfs_Tower",
            """{ "cameraBorderList": [{ "position": [0, 0, 0], "size": [10, 10, 10], "rotation": [0, 0, 0] }] }""");
        ConfigManager.Instance.AddConfigText("FindingConfs_Tower", """{ "scale": 1, "square": 1 }""");
        // The border is 10 wide around 0 and ends at x = 5, so a hero at 30 is followed only up to
        // there. Town is entered second and has no border, so 30 must come through unchanged.
        Assert.Equal(new Vector3(5, 0, 0), Followed(Tower));
        Assert.NotNull(Scenes.currentScene!.aPathing);
        Assert.Equal(new Vector3(30, 0, 0), Followed(Town));
        Assert.Equal((null, null), (Scenes.currentScene!.areaRoot, Scenes.currentScene.aPathing));

        static Vector3 Followed(int scene)
        {
            Enter(scene);
            var cameras = CameraSmoothManager.Instance;
            cameras.SetCameraFollowMainTarget(new SceneObject("Hero") { Position = new Vector3(30, 0, 0) });
            cameras.SetCameraFollowImme(Vector3.Zero, [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 99, 99, 99, 99, 99]);
            StepFrames(3);
            return cameras.cameraCtrlFollow.followPos;
        }
    }

    [Fact]
    public void The_camera_turns_to_a_fight_on_the_same_map_slowly_only_at_first()
    {
        Scenes.GetConfigScene(Court)!.Camera = [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 9, 9, 9, 9, 9];
        Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        AddRole();
        var cameras = CameraSmoothManager.Instance;
        cameras.SetCameraFollowMainTarget(EntityManager.Instance.EntityRole!.transform);
        // The view differs from that of the scene only in its ninth value, 20 instead of 10, which
        // gives the camera a way to go when InitCameraFollow starts the turn.
        cameras.SetCameraFollowImme(Vector3.Zero, [1, 1, 1, 1, 1, 1, 0, 50, 20, 30, 0, 9, 9, 9, 9, 9]);
        Scenes.currentScene!.InitCameraFollow();
        var follow = cameras.cameraCtrlFollow;
        // The whole way is kept as the measure, so the ranges below are the share still left.
        var way = follow.distance - follow.cameraDis;
        StepSeconds(0.2f);
        Assert.InRange((follow.distance - follow.cameraDis) / way, 0.8f, 0.9f);
        StepSeconds(0.5f);
        // After 0.2 s at most a fifth of the way is done. At that pace 0.7 s would bring at most
        // 70 %, but at least 95 % is required, so the turn must speed up.
        Assert.InRange((follow.distance - follow.cameraDis) / way, 0, 0.05f);
    }

    [Fact]
    public void The_view_of_a_fight_counts_also_if_a_kill_is_shown_while_the_camera_turns_there()
    {
        Scenes.GetConfigScene(Court)!.Camera = [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 9, 9, 9, 9, 9];
        Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        var hero = AddRole().transform;
        var cameras = CameraSmoothManager.Instance;
        cameras.SetCameraFollowMainTarget(hero);
        cameras.SetCameraFollowImme(Vector3.Zero, [1, 1, 1, 1, 1, 1, 0, 70, 20, 30, 0, 9, 9, 9, 9, 9]);
        // The kill is shown before the turn begins. InitCameraFollow must then leave the mode
        // alone and still replace the field of view 70 by the scene's 50.
        Scenes.currentScene!.SetCameraFocusKill([5, 0, 1.5f, 2, 5, 0.5f, 0.5f, 0.5f, 2, 15], hero);
        Scenes.currentScene.InitCameraFollow();
        Assert.Equal((CameraMode.FocusKill, 50), (cameras.cameraMode, cameras.cameraCtrlFollow.FOV));
    }

    [Theory]
    [InlineData(EntityPowerMask.Elite)]
    [InlineData(EntityPowerMask.Boss)]
    public void The_view_of_a_monster_ends_with_its_life(int power)
    {
        Scenes.GetConfigScene(Court)!.Camera = [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 9, 9, 9, 9, 9];
        Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        float[] view = [1, 1, 1, 1, 1, 1, 0, 70, 10, 30, 0, 9, 9, 9, 9, 9];
        var data = new EntityData { entityType = EntityType.Monster, power = power, cameraParam = view };
        var monster = Scenes.currentScene!.AddEntity(data)!;
        Assert.Equal(70, CameraSmoothManager.Instance.cameraCtrlFollow.FOV);
        // No frame is stepped after this, so the scene's own view must be back as soon as the kill
        // returns.
        monster.Kill();
        Assert.Equal(50, CameraSmoothManager.Instance.cameraCtrlFollow.FOV);
    }

    /// <summary>In a change within one engine scene, the camera turns to the new fight only after a while.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void The_view_of_a_boss_or_chapter_stays_whether_it_comes_before_or_while_the_camera_turns_to_the_fight(
        bool isBoss, bool isBefore)
    {
        const float wide = 70;
        Scenes.GetConfigScene(Court)!.Camera = [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 9, 9, 9, 9, 9];
        Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, isSync: false));
        AddRole();
        var cameras = CameraSmoothManager.Instance;
        cameras.SetCameraFollowMainTarget(EntityManager.Instance.EntityRole!.transform);
        // InitCameraFollow is called once in every case, either here before the special view is
        // set or below after it.
        if (!isBefore) Scenes.currentScene!.InitCameraFollow();
        float[] view = [1, 1, 1, 1, 1, 1, 0, wide, 10, 30, 0, 9, 9, 9, 9, 9];
        if (isBoss)
        {
            Scenes.currentScene!.AddEntity(new EntityData { entityType = EntityType.Monster, cameraParam = view });
        }
        else
        {
            // The trigger takes the same sixteen numbers as text, joined by semicolons, and is run
            // directly without a chapter.
            var trigger = new ChapterTrigger_Camera { cameraEffectArgument = string.Join(';', view) };
            trigger.ExecuteChapterTrigger(0);
        }
        if (isBefore) Scenes.currentScene!.InitCameraFollow();
        // By now the turn has had time to overwrite the view, so a value of 50 here would mean
        // that the scene had won.
        StepSeconds(0.5f);
        Assert.Equal(wide, cameras.cameraCtrlFollow.FOV);
    }
}
