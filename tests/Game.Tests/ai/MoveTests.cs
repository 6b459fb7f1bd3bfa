/*
 * Sends the hero to places, townsmen and other maps through `MoveManager` and checks the path, the
 * callbacks and the script events. A walk into another map has two halves: the hero first goes to
 * the portal, then `Arrive` loads the other town with a new hero and `CheckCrossMove` takes up the
 * rest. The pending goal lives in the static `MoveManager` between the halves, which is why
 * interruptions are tested for leaving nothing behind. After each change of scene the `hero` field
 * must be set again, since the old entity belongs to the scene that was left.
 */
namespace Game.Tests.Ai;

/// <summary>In the town, townsman 1 stands at (2.5, 12), and a portal behind the wall leads to the town `TownGate`.</summary>
public sealed class MoveTests : AiTest
{
    private static Vector3 Portal => new(ConfigHelper<ConfigSerDataSceneEntity>.Default[4]!.BornPos);

    private EntityBase hero;

    public MoveTests()
    {
        // It has to survive because `Arrive` swaps the scene, already in the next line and again
        // in many tests.
        new SceneObject("Sockets") { SurvivesSceneChange = true }.Add<NetAppLayer>();
        hero = Arrive(Town, new Vector3(0, 0, -8));
    }

    [Fact]
    public void A_place_in_the_same_map_is_reached_round_walls()
    {
        var arrived = 0;
        MoveManager.RoleMoveToPos(Town, new Vector3(0, 0, 8), () => arrived++);
        Assert.Contains(CoreEvent.C2L_ROLE_STOP_PATROL, ScriptEvents);
        // No step has passed, so the path must be there as soon as the order returns.
        Assert.True(MoveManager.IsHeroHasPath());
        var widest = 0f;
        ThinkUntil(() =>
        {
            widest = Math.Max(widest, MathF.Abs(hero.position.X));
            return arrived == 1;
        });
        // The wall reaches to 10 on both sides and the straight way at x = 0 is blocked, so only a
        // path round an end gets beyond 10.
        Assert.True(widest > 10);
        Assert.InRange(hero.position.DistanceOnXZ(new Vector3(0, 0, 8)), 0, 1.1f);
    }

    [Fact]
    public void Scripts_are_called_when_the_hero_reaches_a_townsman()
    {
        // Null until the event comes, so that an event that never arrived can't be mistaken for
        // false.
        bool? isAutoPath = null;
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, KeepAutoPath);
        MoveManager.RoleMoveToNPCAndClick(1);
        ThinkUntil(() => ScriptEvents.Contains("C2L_CLICK_NPC 1"));
        // The flag is true while the scripts are called and false again afterwards, so a listener
        // has to read it during the event.
        Assert.Equal((true, false), (isAutoPath, MoveManager._isAutoPath));

        // A hero beside the townsman needn't walk. After a click the event is the same, but `_isAutoPath` is false.
        ScriptEvents.Clear();
        // This is 1 unit from the townsman at (2.5, 12). The event must come within the call, as
        // no step follows.
        hero.position = new Vector3(2.5f, 0, 11);
        MoveManager.RoleMoveToNPCAndClick(1);
        Assert.Contains("C2L_CLICK_NPC 1", ScriptEvents);
        MoveManager.MoveToEntityByClick(Scenes.currentScene!.GetLocalEntityByConfigId(1)!);
        // Two events since the list was cleared: one from the order and one from the click. The
        // value kept is that of the click.
        Assert.Equal((2, false), (ScriptEvents.Count(static t => t == "C2L_CLICK_NPC 1"), isAutoPath));
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, KeepAutoPath);

        void KeepAutoPath(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_CLICK_NPC) isAutoPath = MoveManager._isAutoPath;
        }
    }

    [Fact]
    public void A_path_into_another_map_goes_on_there()
    {
        var arrived = 0;
        // The goal has two coordinates, x and z, so (5, -5) is the place (5, 0, -5) checked below.
        MoveManager.RoleMoveToVec2Action(TownGate, new Vector2(5, -5), () => arrived++, true);
        Assert.True(MoveManager.isShortAutoMove);
        ThinkUntil(() => hero.position.DistanceOnXZ(Portal) < 1.2f);

        hero = Arrive(TownGate, Vector3.Zero);
        // The test calls this itself to take up the stored goal with the new hero. The callback
        // must run only now, at the real goal, and not at the portal.
        MoveManager.CheckCrossMove();
        ThinkUntil(() => arrived == 1);
        Assert.InRange(hero.position.DistanceOnXZ(new Vector3(5, 0, -5)), 0, 1.1f);
        Assert.False(MoveManager.isShortAutoMove);
        AssertNoErrors();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_hero_runs_to_the_portal_or_jumps_without_a_step(bool runs)
    {
        var arrived = 0;
        var goal = new Vector3(5, 0, -5);
        if (runs) MoveManager.RoleMoveActionByRun(TownGate, goal, () => arrived++, false);
        else MoveManager.RoleMoveActionByJump(TownGate, "0", goal, () => arrived++, false);
        // Checked before any step: running has a path at once, while jumping has none and leaves
        // the hero where it is. Neither counts as a short auto move, because the last argument is
        // false.
        Assert.Equal((runs, false), (MoveManager.IsHeroHasPath(), MoveManager.isShortAutoMove));
        if (runs) ThinkUntil(() => hero.position.DistanceOnXZ(Portal) < 1.2f);

        hero = Arrive(TownGate, Vector3.Zero);
        MoveManager.CheckCrossMove();
        ThinkUntil(() => arrived == 1);
        Assert.InRange(hero.position.DistanceOnXZ(goal), 0, 1.1f);
    }

    /// <summary>When the server moves the hero into the other town, its townspeople are not created yet.</summary>
    [Fact]
    public void Scripts_are_called_when_the_hero_reaches_a_townsman_in_another_town()
    {
        const int boatman = 21;
        MoveManager.RoleMoveToNPCAndClick(boatman);
        ThinkUntil(() => hero.position.DistanceOnXZ(Portal) < 1.2f);
        // The hero's data arrives before the scene is swapped, as from a server. The test neither
        // adds a hero nor calls `CheckCrossMove`, so the game itself must resume the walk once the
        // boatman exists.
        CityModel.Instance.TocSelfEnter(
            new SceneLuaToCs { id = 1, heroType = 10001, pos = new Vector3(0, 0, -9), moveSpeedPeace = 600 });
        Scenes.SwapScene(TownGate, 0, null);
        StepUntil(static () => !Scenes.IsLoading);
        ThinkUntil(() => ScriptEvents.Contains($"C2L_CLICK_NPC {boatman}"));
    }

    [Theory]
    [InlineData("move")]
    [InlineData("lock")]
    [InlineData("order")]
    [InlineData("click")]
    [InlineData("arrival")]
    [InlineData("fight")]
    [InlineData("elsewhere")]
    [InlineData("fly")]
    [InlineData("team")]
    public void A_path_into_another_map_does_not_go_on_after_an_interruption(string what)
    {
        // The cases `click` and `arrival` need the townsman, who is created some time after the
        // scene has loaded.
        ThinkUntil(static () => Scenes.currentScene!.GetLocalEntityByConfigId(1) is not null);
        // The callback fails the test, so reaching the goal in spite of the interruption can't go
        // unnoticed.
        MoveManager.RoleMoveToPos(TownGate, new Vector3(5, 0, -5), static () => Assert.Fail("It went on."));
        Think(3);
        switch (what)
        {
            case "move": MoveManager.RoleMoveToDir(Vector3.UnitX); break;
            case "lock": MoveManager.LockMove = true; break;
            case "order": MoveManager.RoleMoveToPos(Town, Vector3.Zero, null); break;
            case "click": MoveManager.MoveToEntityByClick(Scenes.currentScene!.GetLocalEntityByConfigId(1)!); break;
            case "arrival":
                // Beside the townsman the order is fulfilled at once, so this is an interruption
                // by an arrival without a walk.
                hero.position = new Vector3(2.5f, 0, 11);
                MoveManager.RoleMoveToNPCAndClick(1);
                break;
            case "fight": Enter(QuietFight, FightData(FightType.SINGLE_NORMAL, false)); break;
            case "elsewhere":
                // The hero comes out in a map that isn't the goal. The check there must drop the
                // stored goal instead of keeping it for a later map.
                Arrive(Court, Vector3.Zero);
                MoveManager.CheckCrossMove();
                break;
            case "fly": CoreDispatcher.Dispatch(CoreEvent.MAP_FLY_TO); break;
            case "team": FollowCaptain(); break;
        }
        Assert.False(MoveManager.isShortAutoMove);
        // Now the hero stands in the very town it was sent to, where a goal that was kept would
        // start a path.
        hero = Arrive(TownGate, Vector3.Zero);
        MoveManager.CheckCrossMove();
        Think(2);
        Assert.False(hero.isPathing);
    }

    /// <summary>A hero who has reached the portal runs on the spot until the server moves it.</summary>
    [Fact]
    public void A_hero_who_waits_at_a_portal_stands_still_after_an_interruption()
    {
        var animator = new SceneObject("Model").Add<Animator>();
        // A graph with just the parameter `Move` is enough to read whether the hero is shown
        // running.
        animator.Graph = new AnimationGraph { Parameters = [new() { Name = "Move" }], Layers = [new()] };
        hero.AnimatorCtrl!.InitAnimator(animator);
        MoveManager.RoleMoveToPos(TownGate, new Vector3(5, 0, -5), null);
        ThinkUntil(() => !hero.isPathing);
        // The path has ended, yet the value is still 1, which is the running on the spot. It must
        // drop to 0 within the event, because no step follows.
        Assert.Equal(1, animator.GetFloat("Move"));
        CoreDispatcher.Dispatch(CoreEvent.MAP_FLY_TO);
        Assert.Equal(0, animator.GetFloat("Move"));
    }

    [Fact]
    public void Another_copy_of_the_same_map_is_reached_through_a_portal()
    {
        // The map is the one the hero is in, but the copy "7" is another, so the hero has to leave
        // through the portal instead of walking to the place directly.
        MoveManager.RoleMoveToVec3(Town, "7", Vector3.Zero, null, true);
        ThinkUntil(() => hero.position.DistanceOnXZ(Portal) < 1.2f);
    }

    [Theory]
    [InlineData("dead", "")]
    [InlineData("unknown", "策划大大：不存在地图99")]
    [InlineData("locked", "")]
    public void A_dead_or_locked_hero_and_an_unknown_map_refuse_a_path(string why, string error)
    {
        if (why == "dead") hero.Kill();
        if (why == "locked") MoveManager.LockMove = true;

        MoveManager.RoleMoveToPos(why == "unknown" ? 99 : Town, Vector3.Zero, null);
        // For the unknown map the direction is zero, so this second order can't move a hero who is
        // otherwise free to walk.
        MoveManager.RoleMoveToDir(why == "unknown" ? Vector3.Zero : Vector3.UnitX);

        Assert.Equal((false, false), (hero.isPathing, hero.isMoving));
        Assert.Equal(error.Length > 0, LoggedErrors.Any(e => e.EndsWith(error)) && error.Length > 0);
    }

    [Fact]
    public void Following_the_team_releases_the_joystick()
    {
        // The loading panel covers the joystick at first.
        StepUntil(static () => UiEvents.FindAt(new Vector2(170, 160)) is null);
        Input.TouchAt(new Vector2(170, 160));
        Input.TouchAt(new Vector2(220, 160));
        StepFrames(4);
        Assert.True(hero.isMoving);

        FollowCaptain();
        StepFrames(2);
        // The finger is still down and pulled 50 to the side, so the hero stands still only
        // because following took the joystick's press away.
        Assert.Equal((true, false), (hero.Following, hero.isMoving));
        // An update without a team ends the following. The old pull must not come back to life,
        // although the finger was not lifted.
        CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = hero.gid });
        StepFrames(2);

        Assert.Equal((false, false), (hero.Following, hero.isMoving));
    }

    [Fact]
    public void A_click_on_the_ground_sends_the_hero_there()
    {
        hero = Arrive(Town, Vector3.Zero, mapParam: 7);
        // The ray starts 9 above the ground and is 20 long, so it hits the ground at (4, 0, -6),
        // the place where the hero must arrive.
        Collisions.Ray(new Ray(new Vector3(4, 9, -6), -Vector3.UnitY), 20, uint.MaxValue, out var hit);

        ClickEntityProcesser.Instance.ClickAction(hit, GameLayer.GetLayerMask(GameLayer.Ground));

        ThinkUntil(() => hero.position.DistanceOnXZ(new Vector3(4, 0, -6)) < 1.1f);
    }

    [Fact]
    public void Walkable_places_are_found_below_and_beside_a_point()
    {
        Assert.Equal(new Vector3(3, 0.1f, -3), MoveManager.GetNearWalkablePoint(new Vector3(3, 0.1f, -3)));
        // The ground ends at x = 20, so a point at 30 is brought back to the edge, give or take 1.
        Assert.Equal(20, MoveManager.GetNearWalkablePoint(new Vector3(30, 0, 0)).X, 1f);
        var ground = GameLayer.GetLayerMask(GameLayer.Ground);
        Assert.Equal(0, MoveManager.GetWalkablePoint(new Vector3(1, 5, 1), Vector3.Zero, Vector3.Zero, 9, 1, ground).Y, 3);
        // The point is 5 above the ground. The call before finds the ground at y = 0, while this
        // one, with 2 instead of 9 and a far second point, gets the value that stands for no
        // result.
        Assert.Equal(MoveManager.defalseVector3,
            MoveManager.GetWalkablePoint(new Vector3(1, 5, 1), new Vector3(99), Vector3.Zero, 2, 1, ground));
    }

    private void FollowCaptain()
    {
        // The other member is announced first, so that the team already has somebody to follow
        // when the hero's own update arrives.
        CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = 77, team_id = 5, team_job = 1 });
        CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = hero.gid, team_id = 5, team_job = 2 });
    }

    private static EntityBase Arrive(int scene, Vector3 place, long mapParam = 0)
    {
        Scenes.SwapScene(scene, mapParam, null);
        StepUntil(static () => !Scenes.IsLoading);
        // The hero is added only after loading has ended, so that it lands in the new scene. It
        // gets id 1 in each scene, the same id that `TocSelfEnter` is given above.
        return Add(place, EntityCampMask.Friend,
            static d => (d.gid, d.attrId, d.moveSpeedPeace) = (1, 10001, 600), EntityType.Role);
    }
}
