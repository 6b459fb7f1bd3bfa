/*
 * Runs entities frame by frame in a loaded town and checks where they walk, what they animate and
 * which script events or log lines result. The constructor builds the socket and model objects,
 * fills the patrol table, enters the town and places a Role hero; the tests add whatever else they
 * need. AddWalker supplies townspeople on the constructor's patrol. Sent counts messages by
 * searching the log, so it relies on the logging that the constructor turns on. Script events
 * gather in ScriptEvents, which tests clear before the part they check.
 */
using Game.Tests.Ai;

namespace Game.Tests.Entities;

/// <summary>Townspeople on patrol, portals, paths, pets, and the events that tell scripts of them.</summary>
public sealed class TownspeopleTests : AiTest
{
    /// <summary>
    /// Walker is the configId of the townspeople from AddWalker and also the text by which their
    /// reports are found in the log. Round links SetPatrolId to the row in the patrol table.
    /// </summary>
    private const int Walker = 7777, Round = 1, Pet = 2;

    /// <summary>
    /// Kept as EntityBase, so the pet tests cast it to EntityRole to reach followingPet.
    /// </summary>
    private readonly EntityBase hero;

    /// <summary>
    /// xUnit makes a new instance for each fact and each row of a theory, so this setup runs before
    /// every one of them.
    /// </summary>
    public TownspeopleTests()
    {
        // These objects exist before the town is entered, so they must be marked to outlive the
        // change of scene.
        new SceneObject("ClientSocket") { SurvivesSceneChange = true }.Add<NetAppLayer>();
        new SceneObject("Models") { SurvivesSceneChange = true }.Add<OtherModel>();
        // Pos holds the patrol's points as triples of x, y and z: here (-6, 0, -6) and (6, 0, -6),
        // the two ends that the patrol test looks for.
        SetTable(
            new ConfigSerDataEntityPatrol { key = "1", ID = Round, Pos = [-6, 0, -6, 6, 0, -6], Interval = 0.5f, MoveSpeed = 4 });
        Enter(Town);
        hero = Add(new Vector3(0, 0, -14), EntityCampMask.Friend,
            static data => (data.gid, data.attrId, data.moveSpeedPeace) = (1, 10001, 600), EntityType.Role);
        // Sent finds messages only by their names in log lines. Without this line its counts of
        // zero would prove nothing.
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
    }

    [Fact]
    public void Only_the_hero_changes_the_map_at_a_portal()
    {
        var portal = Scenes.currentScene!.AddEntity(new EntityData
        {
            entityType = EntityType.Portal,
            thing = ["1002"],
            boxSize = new Vector3(2),
            bornPos = new Vector3(5, 0, -14),
        })!;
        // The monster starts four units from the portal's centre, outside its box, and is moved in
        // later. It therefore really enters the portal, as the hero does, and still causes no
        // message.
        var monster = Add(new Vector3(9, 0, -14));
        StepFrames(3);
        monster.position = portal.position;
        StepFrames(3);
        Assert.Equal(0, Sent("m_map_change_map_tos"));
        hero.position = portal.position;
        StepFrames(3);
        Assert.Equal(1, Sent("m_map_change_map_tos"));
        // The hero stays inside for nine more frames. The request must be sent once for each
        // entry, not once for each frame.
        StepFrames(9);
        Assert.Equal(1, Sent("m_map_change_map_tos"));
    }

    /// <summary>The loading panel waits until all models are there.</summary>
    [Fact]
    public void A_portal_without_a_model_does_not_delay_the_loading_panel() =>
        Assert.True(Scenes.currentScene!.AddEntity(
            new EntityData { entityType = EntityType.Portal, boxSize = Vector3.One })!.AvatarCtrl!.HasArrived);

    /// <summary>
    /// Until team_job 1 makes this client the leader, the walker moves only by SyncPatrol.
    /// Afterwards it walks the round by itself and sends reports for the others.
    /// </summary>
    [Fact]
    public void One_client_leads_the_patrol_and_the_others_follow_its_reports()
    {
        var walker = AddWalker();
        // A second without reports: a client that does not lead neither starts the patrol nor
        // sends anything.
        StepSeconds(1);
        Assert.Equal((false, 0), (walker.isPathing, Sent("m_map_npc_move_tos")));
        // No frame passes between this report and the next, so the distance alone makes the
        // difference. A place 3 units away is walked to, while one 6 units away is taken at once
        // and ends the path.
        walker.SyncPatrol(-3, 0, -6);
        Assert.True(walker.isPathing);
        walker.SyncPatrol(6, 0, -6);
        Assert.Equal((false, new Vector3(6, 0, -6)), (walker.isPathing, walker.position));
        // A story hides the NPC meanwhile.
        walker.SyncPatrol(2, 0, -6);
        // The report for x = 3 arrives while the parent of all figures is inactive. It must
        // replace the walk to x = 2 that had begun before, so after a second the walker stands at
        // exactly x = 3.
        EntityManager.Instance.EntityTransformParent.Active = false;
        walker.SyncPatrol(3, 0, -6);
        EntityManager.Instance.EntityTransformParent.Active = true;
        StepSeconds(1);
        Assert.Equal((false, new Vector3(3, 0, -6)), (walker.isPathing, walker.position));

        CityModel.Instance.TocSelfUpdate(new SceneLuaToCs { id = 1, team_id = 3, team_job = 1 });
        Assert.True(CityModel.Instance.IamLeader());
        // A set counts each end once, however many frames the walker spends near it. A count of 2
        // thus means that both ends were reached.
        var ends = new HashSet<int>();
        for (var i = 0; i < 900; i++)
        {
            StepFrames(1, Frame);
            // After another path the patrol goes on.
            if (i == 100) walker.PathTo(new Vector3(0, 0, -16), null, false);
            // An end counts as reached within 1.3 units, because the walker need not stop exactly
            // on it in any frame that is checked.
            foreach (var end in new[] { -6, 6 })
                if (Vector3.Distance(walker.position, new Vector3(end, 0, -6)) < 1.3f) ends.Add(end);
        }
        Assert.Equal(2, ends.Count);
        // Other townspeople walk too, so only the reports with this id count.
        Assert.InRange(
            Logged.Count(static line => line.Text.Contains("m_map_npc_move_tos") && line.Text.Contains($"{Walker}")), 10, 45);
    }

    /// <summary>
    /// The second PathTo fails, yet it has already ended the first path. That must be told to
    /// scripts once, and neither arrival callback may run, since the hero arrived nowhere.
    /// </summary>
    [Fact]
    public void A_path_ends_when_a_new_one_begins_off_the_walkable_ground()
    {
        var arrivals = 0;
        // Drops the events of the setup, because the counts below must cover these two calls only.
        ScriptEvents.Clear();
        Assert.True(hero.PathTo(new Vector3(9, 0, -14), () => arrivals++, false));
        StepFrames(3);
        hero.position = new Vector3(500, 0, 0);
        Assert.False(hero.PathTo(new Vector3(5, 0, -14), () => arrivals++, false));
        // Back on walkable ground, a first path that was still alive could go on. Three frames
        // without walking show that it is gone.
        hero.position = new Vector3(5, 0, -14);
        StepFrames(3);
        // One start event for two calls: the path that could not begin reports no start.
        Assert.Equal((false, 0, 1, 1),
            (hero.isPathing, arrivals,
                ScriptEvents.Count(static text => text == CoreEvent.ENTITY_ROLE_START_PATH),
                ScriptEvents.Count(static text => text == CoreEvent.ENTITY_ROLE_END_PATH)));
    }

    /// <summary>
    /// The listener calls PathTo while another path is still being started or stopped. If the outer
    /// call wrote its own state after the event, it would overwrite the script's path and the hero
    /// would miss the target.
    /// </summary>
    [Theory]
    [InlineData(CoreEvent.ENTITY_ROLE_START_PATH)]
    [InlineData(CoreEvent.ENTITY_ROLE_END_PATH)]
    public void A_path_that_a_script_begins_in_an_event_of_another_path_is_walked(string pathEvent)
    {
        var target = new Vector3(9, 0, -14);
        // BeginPath's own PathTo raises the start event again. Without this flag the listener
        // would call itself without end in the first row.
        var hasBegun = false;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, BeginPath);
        hero.PathTo(new Vector3(-9, 0, -14), null, false);
        StepSeconds(0.2f);
        // In the start row the listener has already run inside PathTo. In the end row the first
        // path must be stopped by hand to raise the event.
        if (pathEvent == CoreEvent.ENTITY_ROLE_END_PATH) hero.StopPath();
        StepSeconds(4);
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, BeginPath);
        Assert.InRange(Vector3.Distance(hero.position, target), 0, 1.2f);
        Assert.False(hero.isPathing);

        // The event for scripts carries the name of the inner event and three arguments. The
        // signature must match all four type arguments, although only the name is used.
        void BeginPath(string name, object? first, object? second, object? third)
        {
            if (name != pathEvent || hasBegun) return;
            hasBegun = true;
            hero.PathTo(target, null, false);
        }
    }

    /// <summary>
    /// The flag ignoreFollow marks a path as part of following. Such a path ends when
    /// followingEntity is cleared, while one begun with ignoreFollow false goes on.
    /// </summary>
    [Fact]
    public void A_hero_that_stops_following_also_stops_walking_unless_it_has_a_path_of_its_own()
    {
        var ahead = Add(new Vector3(5, 0, -14), EntityCampMask.Friend, type: EntityType.Player);
        // With isSent false the path belongs to the following, so the hero must stand after two
        // frames. With true it must still walk, although following has ended in both cases.
        foreach (var isSent in new[] { false, true })
        {
            hero.followingEntity = ahead;
            Assert.True(hero.PathTo(ahead.position, null, ignoreFollow: !isSent));
            StepFrames(2);
            Assert.Equal((null, isSent), (hero.followingEntity, hero.isPathing));
        }
    }

    /// <summary>If the captain came back in the meantime, nothing would end such a walk.</summary>
    [Fact]
    public void A_team_member_that_is_not_born_yet_does_not_walk_in_place()
    {
        // Both entities must be in team 5, the hero with team_job 1 and the member with 2, for the
        // member to follow the hero.
        CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = hero.gid, team_id = 5, team_job = 1 });
        CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = 2, team_id = 5, team_job = 2 });
        hero.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        // The bornConfId gives the member a birth that lasts longer than the two frames stepped
        // below, so the time before isBorn can be observed.
        var member = Add(new Vector3(3, 0, -14), EntityCampMask.Friend,
            static data => (data.gid, data.attrId, data.bornConfId) = (2, 10001, 10001), EntityType.Player);
        var animator = new SceneObject("Model").Add<Animator>();
        // The graph declares the parameter Move, so that GetFloat can show whether the walking
        // motion was requested.
        animator.Graph = new AnimationGraph { Parameters = [new() { Name = "Move" }], Layers = [new()] };
        member.AnimatorCtrl!.InitAnimator(animator);
        member.followingEntity = hero;
        StepFrames(2);
        // FollowingMoving is already true here, but Move must stay 0. Otherwise the member would
        // show its walk on the spot.
        Assert.Equal((false, true, 0f), (member.isBorn, member.FollowingMoving, animator.GetFloat("Move")));
        // Once born, the member must begin to walk without another order. This shows that the wait
        // only delays the following.
        StepUntil(() => member.isBorn);
        StepFrames(2);
        Assert.Equal((true, 1f), (member.isPathing, animator.GetFloat("Move")));
    }

    [Fact]
    public void A_player_sits_exactly_as_long_as_the_server_says_also_after_a_revival()
    {
        // Bits of the state value: sitting is 4 and dead is 8, so a player with both has 12.
        const int sits = 1 << 2, isDead = 1 << 3;
        var player = Add(new Vector3(3, 0, -14), EntityCampMask.Friend,
            static data => (data.attrId, data.dieConfId) = (10001, 10001), EntityType.Player);
        player.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        // The order matters: sitting is entered from standing, after death, and again after 12.
        // For 12 the sit bit still counts, since (12 & 4) != 0, and going from 12 to 4 must not
        // make the player stand up.
        foreach (var state in new[] { sits, 0, isDead, sits, sits | isDead, sits })
        {
            player.state = state;
            Assert.Equal((state & sits) != 0, player.IsAnimatorState((int)EntityAnimationTransitionValue.Sit));
        }
    }

    [Fact]
    public void Scripts_are_told_when_an_action_is_requested_and_when_it_is_over()
    {
        var walker = AddWalker();
        var animator = new SceneObject("Model").Add<Animator>();
        animator.Graph = new AnimationGraph
        {
            Parameters = [new() { Name = "Action", Kind = ParameterKind.Int }, new() { Name = "Move" }],
            Layers =
            [
                new()
                {
                    // The transition to Fun1 names no From, so it applies whenever Action is 211.
                    // Fun1 returns to Idle when its clip has played.
                    States = [State("Idle"), State("Fun1")],
                    Transitions =
                    [
                        new() { To = "Fun1", Conditions = [new() { Parameter = "Action", Value = 211 }] },
                        new() { From = "Fun1", To = "Idle", AtEnd = true },
                    ],
                },
            ],
        };
        walker.AnimatorCtrl!.InitAnimator(animator);
        StepFrames(3);
        ScriptEvents.Clear();
        // Takes the gid as text, as scripts pass it. The event must come at once, before any frame
        // is stepped.
        AnimatorManager.SetAnimatorStateForLua($"{walker.gid}", 211);
        Assert.Equal([$"0,211"], ActionEvents());
        // The clip lasts one second. After 0.8 seconds the action is still running, after 1.6 it
        // is over and the second event must have come.
        StepSeconds(0.8f);
        Assert.Equal([$"0,211"], ActionEvents());
        StepSeconds(0.8f);
        Assert.Equal(["0,211", "211,0"], ActionEvents());
        // An animator that another entity takes over during an action begins idle, also if its graph lacks the next action.
        AnimatorManager.SetAnimatorStateForLua($"{walker.gid}", 211);
        StepSeconds(0.4f);
        // Leaves the animator both in an action and moving, so the next entity has something to
        // reset.
        animator.Set("Move", 1f);
        Assert.False(walker.AnimatorCtrl.IsIdle());
        var next = AddWalker();
        // The graph has no transition for 212. Without a reset, the animator would stay in what
        // the first walker left behind.
        next.SetAnimatorState(212);
        next.AnimatorCtrl!.InitAnimator(animator);
        StepFrames(3);
        Assert.True(next.AnimatorCtrl.IsIdle());
        // An entity that gets an animator while it walks goes on walking.
        next.SetAnimatorMoveState(true);
        next.AnimatorCtrl.InitAnimator(animator);
        Assert.Equal(1, animator.GetFloat("Move"));

        // Keeps the events of this walker only and cuts off everything up to the first comma. What
        // remains is the old and the new action: "211,0" means that 211 has ended and the walker
        // is idle.
        string[] ActionEvents() => [.. ScriptEvents
            .Where(text => text.StartsWith($"{CoreEvent.ENTITY_ANIM_CHANGE_STATE_FOR_LUA} {walker.gid},"))
            .Select(static text => text[(text.IndexOf(',') + 1)..])];

        // The length of one second is what the 0.8-second steps above are measured against.
        static AnimationState State(string name) => new() { Name = name, Clip = new MotionClip { Name = name, Length = 1 } };
    }

    /// <summary>Pets wander only while they are idle.</summary>
    [Fact]
    public void An_entity_is_idle_again_after_a_run()
    {
        var animator = new SceneObject("Model").Add<Animator>();
        animator.Graph = new AnimationGraph
        {
            Parameters = [new() { Name = "Action", Kind = ParameterKind.Int }, new() { Name = "Move" }],
            Layers =
            [
                new()
                {
                    States = [new() { Name = "Idle" }, new() { Name = "Run" }],
                    Transitions =
                    [
                        new() { From = "Idle", To = "Run", Conditions = [new() { Parameter = "Move", Value = 1 }] },
                        new() { From = "Run", To = "Idle", Conditions = [new() { Parameter = "Move", Value = 0 }] },
                    ],
                },
            ],
        };
        hero.AnimatorCtrl!.InitAnimator(animator);
        // The second row depends on the first, because the hero must have run before it can become
        // idle again. GetAnimatorState gives -1 during the run and 0 when idle.
        foreach (var (isRunning, action) in new[] { (true, -1), (false, 0) })
        {
            hero.SetAnimatorMoveState(isRunning);
            StepSeconds(0.5f);
            Assert.Equal(action, hero.GetAnimatorState());
        }
    }

    /// <summary>
    /// Action 211 can end in two ways: movement breaks it off, or an update finds it over. In both,
    /// 212 is set inside the event, so the code that raised the event must not write its own state
    /// afterwards.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_listener_may_request_the_next_action_when_one_ends(bool walks)
    {
        var walker = AddWalker();
        // This animator has no graph, and a single OnUpdate is enough to end the action.
        walker.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        walker.SetAnimatorState(211);
        CoreDispatcher.AddEventListener<long, int, int>(CoreEvent.ENTITY_ANIM_CHANGE_STATE, (_, ended, _) =>
        {
            if (ended == 211) walker.SetAnimatorState(212);
        });
        if (walks) walker.SetAnimatorMoveState(true);
        else walker.AnimatorCtrl.OnUpdate(Frame);
        Assert.Equal(212, walker.GetAnimatorState());
    }

    [Theory]
    [InlineData("walk")]
    [InlineData("revive")]
    [InlineData("get up")]
    public void A_listener_may_remove_an_entity_whose_action_ends(string reason)
    {
        var walker = AddWalker();
        walker.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        walker.SetAnimatorState(211);
        // Added only after 211 was requested, since that request raises the same event and would
        // remove the walker too early.
        CoreDispatcher.AddEventListener<long, int, int>(
            CoreEvent.ENTITY_ANIM_CHANGE_STATE, static (gid, _, _) => Scenes.RemoveEntity(gid));
        // Each branch ends the action by another route, and each has work left after the event.
        // That work must not bring the removed walker back to life.
        if (reason == "walk") walker.SetAnimatorMoveState(true);
        else if (reason == "revive") walker.Rebirth(1);
        else
        {
            // The hit is only requested here; the update after it carries the change through.
            walker.SetAnimatorHit(0, 0, 0, (int)EntityAnimatorRiseType.Ground);
            walker.AnimatorCtrl.OnUpdate(Frame);
        }
        Assert.Equal((false, false), (walker.IsRegistered, walker.isBorn));
    }

    [Fact]
    public void A_pet_appears_with_its_name_and_an_unknown_one_is_only_logged()
    {
        // No pet has type 99. Five frames pass but only one error may be logged, so the failed
        // attempt must not be repeated in each frame.
        hero.petData = new p_map_pet { type_id = 99, level = 1 };
        StepFrames(5);
        Assert.Null(((EntityRole)hero).followingPet);
        Assert.Single(LoggedErrors);
        hero.petData = new p_map_pet { type_id = Pet, level = 3, name = "雪" };
        StepFrames(2);
        var pet = ((EntityRole)hero).followingPet!;
        // The shown name is the pet's own name with its master's in brackets.
        Assert.Equal(($"雪({hero.name})", 3, true), (pet.name, pet.level, pet.IsShadow));
        hero.SetModelTransparent(true, 0.4f);
        Assert.Equal((true, 0.4f), (pet.AvatarCtrl!.IsFocusTransparent, pet.AvatarCtrl.TransparentAlpha));
        // Changes the level inside the same data object. The pet must notice this without a new
        // assignment and be kept, not created again.
        hero.petData.level = 4;
        StepFrames(1);
        Assert.Equal((pet, 4), (((EntityRole)hero).followingPet, pet.level));
        // A pet that was removed comes back, perhaps in another object.
        Scenes.currentScene!.RemoveEntity(pet);
        StepFrames(2);
        Assert.True(((EntityRole)hero).followingPet!.IsRegistered);
        // Clearing the data takes the pet away on the next frame.
        hero.petData = null;
        StepFrames(1);
        Assert.Null(((EntityRole)hero).followingPet);
    }

    [Fact]
    public void The_name_of_a_pet_takes_the_colour_of_the_team_that_its_master_joins()
    {
        hero.petData = new p_map_pet { type_id = Pet, level = 3, name = "雪" };
        StepFrames(2);
        var pet = ((EntityRole)hero).followingPet!;
        // Fills the head-up display by hand, so that a label with the pet's name exists to be
        // found by its text.
        pet.HudCtrl!.InitHudInfo([1, 0, 0, 0, 0], pet.hudPoint, pet.name, 3, 1, 1, 0, 0, 0, 0, "", pet.gid);
        var label = World.FindAll<UiText>().Find(text => text.Text == pet.name)!;
        // The colour without a team is remembered, not written out, so the last check only demands
        // that leaving the team restores it.
        var alone = label.Color;
        // No frame is stepped before the check: setting team_id itself must recolour the pet's
        // label.
        hero.team_id = 3;
        Assert.Equal(Color.FromBytes(99, 223, 255), label.Color);
        hero.team_id = 0;
        Assert.Equal(alone, label.Color);
    }

    /// <summary>
    /// The three flags are independent of each other: a trap can be found but not attacked, and a
    /// breakable object the other way round.
    /// </summary>
    [Theory]
    [InlineData(EntityType.SkillShow, true, true, true)]
    [InlineData(EntityType.Trap, true, false, false)]
    [InlineData(EntityType.Breakable, false, true, false)]
    [InlineData(EntityType.Portal, false, false, false)]
    public void The_type_of_an_entity_decides_whether_it_can_be_found_attacked_and_given_buffs(
        EntityType type, bool isFound, bool isAttacked, bool isBuffed)
    {
        var thing = Add(default, change: data => data.attrId = type == EntityType.SkillShow ? 10001 : 1, type: type);
        Assert.Equal((isFound, isAttacked, isBuffed), (thing.canBeFind, thing.canBeAttack, thing.canAddBuff));
        // Using skill 987654 must give the result None instead of throwing.
        if (type == EntityType.SkillShow) Assert.Equal(SkillResult.None, thing.UseSkill(987654, 1, 0, null, false));
    }

    /// <summary>
    /// SetPatrolId and SyncPatrol are called on EntityNPC, hence the cast. The patrol is set after
    /// the entity has been added.
    /// </summary>
    private static EntityNPC AddWalker()
    {
        var walker = (EntityNPC)Add(new Vector3(0, 0, -6), 0,
            static data => (data.configId, data.moveSpeedPeace) = (Walker, 300), EntityType.CityNpc);
        walker.SetPatrolId(Round);
        return walker;
    }

    /// <summary>
    /// Counts the log lines of the whole test so far that contain the text, so repeated calls give
    /// running totals.
    /// </summary>
    private int Sent(string message) => Logged.Count(line => line.Text.Contains(message));
}
