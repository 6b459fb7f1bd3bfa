/*
 * Checks how a town shows the hero, other players and NPCs while the server and the scripts add,
 * change, move and remove them. Tests call the City methods with records from Player, as the
 * scripts do, step frames where work is spread over time, and look the entities up again with
 * Find. Several tests listen to the events sent to scripts and change the scene from inside the
 * handler, while the call that sent the event is still running. Before Enter or SwapScene brings
 * up the town, players and entities are only noted, and they appear some frames after it.
 */
namespace Game.Tests.Scenes;

public sealed class CityTests : CityTest
{
    /// <summary>
    /// A bit of a player's state, not a pose number; the matching animation is Sit.
    /// </summary>
    private const int Sitting = 1 << 2;
    private const int Model = 4001;

    /// <summary>
    /// Players who have left are skipped, because Find returns null for them. The query runs anew
    /// at each use, so it shows the present state. Player 6 is not listed and would not show up
    /// here.
    /// </summary>
    private static IEnumerable<long> Seen => new long[] { 1, 2, 3, 4, 5 }.Where(static id =>
        Find(id) is { } player && Scenes.IsEntityVisible(id, player.entityType));

    [Fact]
    public void The_number_of_visible_strangers_is_limited_and_the_next_one_takes_a_free_place()
    {
        Enter(Town);
        GameQualityManager.Instance.EntityVisibleLimit = 2;
        for (var id = 1; id <= 4; id++) City.TocPlayerEnter(Player(id, new Vector3(id, 0, 0)));
        Assert.Equal([1, 2], Seen);
        City.TocPlayerQuit(Player(1, Vector3.Zero));
        Assert.Equal([2, 3], Seen);

        // The hero must be in team 7 before player 5 enters, or 5 would be a stranger. Members of
        // the hero's team are shown beyond the limit: 2 and 3 fill it, and 5 comes on top.
        City.TocSelfUpdate(Player(Hero, Vector3.Zero, team: 7));
        City.TocPlayerEnter(Player(5, Vector3.Zero, team: 7));
        Assert.Equal([2, 3, 5], Seen);
        // The place of a player who joins the team stays free until another one leaves. One who leaves the team gets none.
        City.TocPlayerEnter(Player(6, Vector3.Zero));
        City.TocPlayerUpdate(Player(2, Vector3.Zero, team: 7));
        Assert.Equal([2, 3, 5], Seen);
        // Player 6 was hidden, yet this departure is what makes the town hand out the place that 2
        // left. It goes to 4, the next in line.
        City.TocPlayerQuit(Player(6, Vector3.Zero));
        Assert.Equal([2, 3, 4, 5], Seen);
        GameQualityManager.Instance.EntityVisibleLimit = 1;
        City.TocPlayerUpdate(Player(5, Vector3.Zero));
        // Player 2 is shown as a team member and 3 has the only place for strangers. 4 loses the
        // place, and 5, now a stranger, gets none.
        Assert.Equal([2, 3], Seen);
        GameQualityManager.Instance.EntityVisibleLimit = 0;
        Assert.Equal([2], Seen);
    }

    [Fact]
    public void A_town_that_a_script_leaves_at_the_change_of_a_player_forgets_that_player()
    {
        AddModel();
        Enter(Town);
        AvatarAssetsManager.Instance.PreloadModel([Model]);
        // With the model already loaded, the later change can create the player anew within the
        // call, with no frame in between.
        StepUntil(static () => AvatarAssetsManager.Instance.AssetRoot.ChildCount == 1);
        City.TocPlayerEnter(Player(1, Vector3.Zero));
        // The listener comes after the player's entry, so that only the change makes the script
        // leave the town.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Leave);
        var changed = Player(1, Vector3.Zero);
        changed.modelId = Model;
        City.TocPlayerUpdate(changed);
        // The scene changes in the middle of TocPlayerUpdate. The rest of that call must not put
        // the player back into the data that the change has cleared.
        Assert.Empty(City.PlayerDataDic);

        static void Leave(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_CREATE_ENTITY_PLAYER_IN_CITY) Scenes.SwapScene(Tower);
        }
    }

    [Fact]
    public void A_player_who_walks_during_a_story_has_arrived_after_it()
    {
        Enter(Town);
        City.TocPlayerEnter(Player(1, new Vector3(2, 0, 3)));
        // As a story does with all entities.
        EntityManager.Instance.EntityTransformParent.Active = false;
        City.TocPlayerMove(Player(1, new Vector3(5, 0, 3)));
        // No frame is stepped: hidden entities do not walk, so the move has to set the position at
        // once.
        Assert.Equal(new Vector3(5, 0, 3), Find(1)!.position);
    }

    /// <summary>Players report their positions once a second, so the last report may come after the death.</summary>
    [Theory]
    [InlineData(Sitting, (int)EntityAnimationTransitionValue.Sit)]
    [InlineData(1 << 3, (int)EntityAnimationTransitionValue.Die)]
    public void A_late_report_of_a_position_changes_no_pose(int state, int pose)
    {
        Enter(Town);
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-20, -20, 20, 20, 0, 0, 0, 0)], [[]]);
        City.TocPlayerEnter(Player(1, Vector3.Zero));
        var player = Find(1)!;
        // Gives the player an animator without loading a model, so that the pose can be read.
        player.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        var record = Player(1, Vector3.Zero);
        record.state = state;
        City.TocPlayerUpdate(record);
        StepFrames(1);
        City.TocPlayerMove(Player(1, new Vector3(3, 0, 0)));
        StepUntil(() => !player.isPathing);
        Assert.Equal(pose, player.GetAnimatorState());
        // The player did move towards 3, so the pose was kept in spite of a walk and not because
        // the report was dropped.
        Assert.InRange(player.position.X, 1.9f, 3);
    }

    /// <summary>The server hears of the walk and ends the pose a moment later.</summary>
    [Fact]
    public void The_hero_gets_up_to_walk_and_does_not_sit_down_again()
    {
        Enter(Town);
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-20, -20, 20, 20, 0, 0, 0, 0)], [[]]);
        var hero = Find(Hero)!;
        hero.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        // The hero must be fully born before the pose is set, so that the birth does not interfere
        // with it.
        StepUntil(() => hero.isBorn);
        // No server answers in this test, so nobody else clears this state. The walk itself has to
        // get the hero up, and arriving must not bring the pose back.
        hero.state = Sitting;
        Assert.True(hero.PathTo(new Vector3(3, 0, 0), null, ignoreFollow: false));
        StepUntil(() => !hero.isPathing);
        Assert.False(hero.IsAnimatorState((int)EntityAnimationTransitionValue.Sit));
    }

    [Fact]
    public void The_server_hears_where_the_hero_walked_without_a_connection()
    {
        using var server = new SampleServer.GameServer(
            SampleServer.Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
        // The network object has to outlive the scene change in Enter, or there would be nothing
        // left to connect with.
        new SceneObject("ClientSocket") { SurvivesSceneChange = true }.Add<NetAppLayer>();
        Enter(Town);
        // The hero moves before there is a connection, and the 90 frames give a report time to be
        // due. The position must still be sent after the login.
        Find(Hero)!.position = new Vector3(5, 0, 0);
        StepFrames(90);
        (ServerListManager.Instance.selectIp, ServerListManager.Instance.selectPort) = ("127.0.0.1", server.Port);
        new SceneObject("Login").Add<LoginControl>().EnterGame();
        StepUntil(() => server.Journal.Any(static message => message.Id == 403));

        // The report may have been lost with the connection.
        var reports = CountReports();
        // The hero does not move again, so a higher count can only come from a report repeated
        // after the connection is restored. The count is taken before the cut for that reason.
        server.CutConnections();
        StepUntil(() => CountReports() > reports);

        int CountReports() => server.Journal.Count(static message => message.Id == 403);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.NegativeInfinity)]
    [InlineData(1e30f)]
    public void Positions_beyond_all_maps_are_ignored(float far)
    {
        Enter(Town);
        City.TocPlayerEnter(Player(1, new Vector3(2, 0, 3)));
        // NaN makes every comparison false, so a check that only looks for too large or too small
        // values lets it pass. 1e30 is finite and needs a limit on the range.
        City.TocMapFlyTo(Player(1, new Vector3(far, 0, 3)));
        Assert.Equal(new Vector3(2, 0, 3), Find(1)!.position);
    }

    [Fact]
    public void The_name_of_a_player_contains_no_markup()
    {
        var player = Player(1, Vector3.Zero);
        player.name = "<size=300>大\n侠";
        // Assigning the name cleans it: the opening bracket becomes its full-width form, so no tag
        // can begin, and the line break becomes a space. The closing bracket is harmless alone and
        // stays.
        Assert.Equal("＜size=300>大 侠", player.name);
        player.name = new string('长', 15_000);
        Assert.InRange(player.name.Length, 20, 60);

        // An NPC may show a player's looks and name.
        const int elder = 1;
        var people = SceneLocalEntityManager.Instance;
        // This name takes another way into the game than that of SceneLuaToCs and needs the same
        // cleaning. GetNpcName then appends a note that it is a player's.
        people.SetNpcFashionData([new p_npc_fashion { entity_id = elder, name = "<size=300>大侠" }]);
        Assert.Equal("＜size=300>大侠(玩家)", people.GetNpcName(elder));
    }

    [Fact]
    public void A_queued_player_appears_with_the_latest_data_and_not_at_all_after_leaving()
    {
        // No town is loaded yet, so the three players are only recorded and wait for the scene.
        for (var id = 1; id <= 3; id++) City.TocPlayerEnter(Player(id, new Vector3(id, 0, 0)));
        Scenes.SwapScene(Town);
        StepUntil(static () => !Scenes.IsLoading);
        // The hero is there as soon as loading ends, while player 2 is still queued. The steps
        // below depend on this; otherwise they would test players who are already present.
        Assert.Equal((true, null), (Find(Hero) is not null, Find(2)));
        City.TocPlayerQuit(Player(3, Vector3.Zero));
        var latest = Player(2, new Vector3(2, 0, 0));
        latest.level = 30;
        City.TocPlayerUpdate(latest);
        StepFrames(20);
        // The queue must look up the data when a player's turn comes: 2 gets level 30 from the
        // update, and 3, who left while waiting, is skipped.
        Assert.Equal((true, 30, null), (Find(1) is not null, Find(2)?.level, Find(3)));
        // The hero's row has the size in hundredths.
        Assert.Equal(new Vector3(0.6f, 1.8f, 0.6f), Find(2)!.entityData.bodySize);
    }

    [Fact]
    public void A_queued_entity_that_scripts_remove_and_add_again_appears_once()
    {
        var people = SceneDynamicEntityManager.Instance;
        var one = new DynamicEntityParam { mapId = Town, moduleId = 3, selfId = 9 };
        people.AddEntity(one);
        Enter(Town);
        // The entity is still queued from Enter. Adding it again must not leave two entries that
        // both create it.
        people.RemoveEntity(3, 9);
        people.AddEntity(one);
        StepFrames(30);
        Assert.Single(EntityManager.Instance.GetAllEntity(), static entity => entity.entityData.dynamicId == 9);
    }

    /// <summary>Since the model is loaded already, the plate appears while the person is being added.</summary>
    [Fact]
    public void Scripts_that_hear_of_a_persons_plate_can_find_and_remove_the_person()
    {
        const int elder = 1;
        AddModel();
        var found = new List<bool>();
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, (name, _, _, _) =>
        {
            if (name != CoreEvent.C2L_GET_NPC_TASK_STATE) return;
            // Records whether the person can already be found when the plate's event is sent.
            found.Add(Scenes.GetNpcEntityByConfigId(elder) is not null);
            // The second event arrives while AddLocalEntity is still at work, so the person is
            // removed in the middle of being added.
            if (found.Count == 2) Scenes.currentScene!.RemoveLocalEntity(elder);
        });
        Enter(Town);
        StepUntil(() => found.Count == 1);
        Scenes.currentScene!.RemoveLocalEntity(elder);
        // No frame follows. The second entry in the list shows that the plate appeared within this
        // call, and the person must be gone when it returns.
        Scenes.currentScene.AddLocalEntity(SceneLocalEntityManager.Instance.GetConfig(elder)!);
        Assert.Equal([true, true], found);
        Assert.DoesNotContain(EntityManager.Instance.GetAllEntity(), static entity => entity.entityData.configId == elder);
    }

    /// <summary>A story hides all entities. In the second case it takes the hero elsewhere, and the hero returns later.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(50, 2)]
    public void A_hero_who_stays_with_an_NPC_through_a_story_does_not_meet_the_NPC_again(float place, int entries)
    {
        Enter(Town);
        var size = new Vector3(3);
        SceneDynamicEntityManager.Instance.AddEntity(new DynamicEntityParam { mapId = Town, moduleId = 3, selfId = 9, boxSize = size });
        // The trigger lies at the origin like the NPC, where the hero stands, so the first frames
        // count one entry for each of the two.
        Scenes.currentScene!.AddEntity(new EntityData { entityType = EntityType.TaskTrigger, boxSize = size, lifeTime = -1 });
        StepFrames(5);
        EntityManager.Instance.EntityTransformParent.Active = false;
        City.TocMapFlyTo(Player(Hero, new Vector3(place, 0, 0)));
        // While the entities are hidden, the hero must not be taken to have left. At place 0 the
        // count stays 1; at place 50 the hero really leaves, and the return to the origin makes it
        // 2.
        StepFrames(5);
        EntityManager.Instance.EntityTransformParent.Active = true;
        StepFrames(5);
        City.TocMapFlyTo(Player(Hero, Vector3.Zero));
        StepFrames(5);
        Assert.Equal((entries, entries), (CountOf(CoreEvent.C2L_TRIGGER_ENTER_DYNAMIC_ENTITY), CountOf(CoreEvent.C2L_TOUCH_TASK_TRIGGER)));

        int CountOf(string name) => ScriptEvents.Count(line => line.StartsWith(name, StringComparison.Ordinal));
    }

    [Fact]
    public void Scripts_that_hear_of_a_player_can_mark_the_players_plate()
    {
        Enter(Town);
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, static (name, gid, _, _) =>
        {
            // The event carries the id as text, which is what GetEntityWithLua takes.
            if (name == CoreEvent.C2L_CREATE_ENTITY_PLAYER_IN_CITY) Scenes.GetEntityWithLua((string)gid!)!.AddNameStateImage("icon_ling");
        });
        AddPlayerWithTitle(1);
        // AddPlayerWithTitle has waited for the plate, so the mark set during the event can be
        // looked for on it.
        Assert.Contains(ViewTree.HudCanvas!.Find("PlayerHudContent/304")!.Child(0).Children.ToArray(), static icon => icon.Active);
    }

    [Fact]
    public void A_player_beyond_the_limit_appears_without_a_title()
    {
        Enter(Town);
        GameQualityManager.Instance.EntityVisibleLimit = 1;
        AddPlayerWithTitle(1);
        AddPlayerWithTitle(2);
        // Both players have a plate, as AddPlayerWithTitle waits for it even beyond the limit.
        // Only the title is missing for the second one.
        Assert.Equal([true, false], new[] { 1, 2 }.Select(static id =>
            UIHud.Hud.Find(Find(id)!.hudPoint)!.GetHudElement(UIHud.HUD_UPDATE_ELEMENT.NICK_NAME) is not null));
    }

    [Fact]
    public void Title_and_hp_from_scripts_stay_when_their_owner_changes()
    {
        const int otherModel = 4002;
        AddModel();
        AddModel(otherModel);
        Enter(SceneId.DragonSafe);
        var look = new LookDataForLua { modelId = Model };
        SceneDynamicEntityManager.Instance.AddEntity(
            new DynamicEntityParam { mapId = SceneId.DragonSafe, moduleId = 3, selfId = 9, lookDataForLua = look });
        StepUntil(static () => Person() is { } person && UIHud.Hud.Find(person.hudPoint) is not null);
        // The text joins module 3, entity 9 and title 101.
        CoreDispatcher.Dispatch<object>(CoreEvent.SET_NICK_NAME, "3_9_101");
        UIHudManager.Instance.ShowHP(Person()!.hudPoint, 0.5f);
        // A new camp and a new model may both renew the plate. That is why the plate is looked up
        // again through Person for the checks, which expect the title and the half-filled bar to
        // be carried over.
        Person()!.camp = EntityCampMask.Enemy;
        Person()!.SetModel(otherModel, 0, 0, 0, 0, 0, 0, 0, 0, null);
        StepUntil(static () => Person()!.AvatarCtrl!.HasArrived);
        Assert.NotNull(UIHud.Hud.Find(Person()!.hudPoint)!.GetHudElement(UIHud.HUD_UPDATE_ELEMENT.NICK_NAME));
        Assert.Equal(0.5f, ViewTree.HudCanvas!.Find("PlayerHudContent/100")!.GetBelow<UiSlider>()!.Value);

        static EntityBase? Person() => SceneDynamicEntityManager.Instance.GetEntityBase(3, 9);
    }

    [Fact]
    public void A_team_walks_in_line_even_while_its_captain_changes()
    {
        City.TocPlayerEnter(Member(1, job: 1));
        City.TocPlayerEnter(Member(2, job: 2));
        // A job of 1 marks the captain, who follows nobody (0).
        Assert.Equal((0, 1), (City.GetFollowingGid(1), City.GetFollowingGid(2)));
        City.TocPlayerUpdate(Member(1, job: 2));
        // The server changes one member at a time, so for a moment the team has no captain. One
        // member must still lead, since two who follow each other would have no one to walk
        // behind.
        Assert.Equal((2, 0), (City.GetFollowingGid(1), City.GetFollowingGid(2)));
        City.TocPlayerUpdate(Member(2, job: 1));
        Assert.Equal((2, 0), (City.GetFollowingGid(1), City.GetFollowingGid(2)));

        static SceneLuaToCs Member(long id, int job)
        {
            var player = Player(id, Vector3.Zero, team: 7);
            player.team_job = job;
            return player;
        }
    }

    [Theory]
    [InlineData(Hero)]
    [InlineData(2)]
    public void A_player_whom_the_server_moves_drops_the_path(int id)
    {
        Enter(Town);
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-20, -20, 20, 20, 0, 0, 0, 0)], [[]]);
        City.TocPlayerEnter(Player(2, Vector3.Zero));
        StepFrames(60);
        var walker = Find(id)!;
        walker.PathTo(new Vector3(9, 0, 0), null, false);
        StepFrames(5);
        Assert.True(walker.isPathing);

        City.TocMapFlyTo(Player(id, new Vector3(-9, 0, 0)));
        StepFrames(60);

        // The comparison is exact: had the path survived, 60 more frames would have led the player
        // from -9 back towards 9.
        Assert.Equal(-9, walker.position.X);
    }

    [Fact]
    public void Other_players_are_seen_to_mount_and_dismount()
    {
        Enter(Town);
        GameQualityManager.Instance.HorseLevel = 1;
        City.TocPlayerEnter(Player(1, Vector3.Zero));
        var player = Find(1)!;
        player.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        // The width tells whether the player rides: 0.9 mounted, 0.6 on foot. Sitting brings the
        // player off the horse although the record still names it, and getting up mounts again.
        // The records go to one player in this order, so each width depends on the step before.
        Assert.Equal([0.6f, 0.9f, 0.6f, 0.9f, 0.6f],
            new[] { (0, 0), (501, 0), (501, Sitting), (501, 0), (0, 0) }.Select(WidthWith));

        float WidthWith((int Mount, int State) now)
        {
            var record = Player(1, Vector3.Zero);
            (record.horse_id, record.state) = now;
            City.TocPlayerUpdate(record);
            return player.entityData.bodySize.X;
        }
    }

    [Fact]
    public void A_target_can_have_any_id()
    {
        Enter(Town);
        // This id does not fit into 32 bits. Cut to that size it would become 705,032,705, and the
        // target would not be found.
        const long far = 5_000_000_001;
        City.TocPlayerEnter(Player(far, Vector3.One));
        Scenes.currentScene!.SetEntityTarget(far);
        Assert.Equal(far, Scenes.currentScene.GetEntityTarget()?.gid);
    }

    private void AddModel(int id = Model) => Package.Add($"prefab/model/{id}.bdlpack", [.. Visual.AvatarTests.MakeModel(id)]);

    private void AddPlayerWithTitle(long id)
    {
        AddModel();
        var player = Player(id, Vector3.Zero);
        (player.title_id, player.modelId) = (101, Model);
        City.TocPlayerEnter(player);
        // The plate appears some frames after the entry, once the model is there, so callers can
        // use it without waiting themselves.
        StepUntil(() => UIHud.Hud.Find(Find(id)!.hudPoint) is not null);
    }
}
