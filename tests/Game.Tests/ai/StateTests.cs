/*
 * Tests how a monster's AI changes between Idle, Alert, Combat and Leave, and how it moves in
 * these states. Each test adds a monster with its own ranges, gives it an AI row, places a hero
 * and steps the game until the state or position can be checked. Ranges and times in the rows are
 * in thousandths, so 6000 is 6 units of distance and 500 is half a second, while positions are in
 * whole units. Heroes have the camp Friend, which is hostile to the monsters.
 */
namespace Game.Tests.Ai;

public sealed class StateTests : AiTest
{
    [Fact]
    public void An_enemy_that_stays_in_the_guarded_area_is_warned_and_then_attacked()
    {
        // The hero at 5 is inside the guarded 6 but outside the combat range of 2, so it causes a
        // warning first. At 7 it is outside both.
        var monster = Add(Vector3.Zero,
            change: static d => (d.guardRange, d.combatRange, d.leaveRange) = ([0, 6000], 2000, 9000));
        var ai = GiveAi(monster, new ConfigSerDataAI { AlertTime = 500 });
        var hero = Add(new Vector3(5, 0, 0), EntityCampMask.Friend);

        Think(1);
        Assert.Equal(AIState.Alert, ai.GetCurrentState());
        // A monster on alert turns to the hero, which stands in the direction of x.
        Assert.Equal(1, monster.forward.X, 3);
        hero.position = new Vector3(7, 0, 0);
        Think(1);
        Assert.Equal(AIState.Idle, ai.GetCurrentState());

        hero.position = new Vector3(5, 0, 0);
        // Half a second is about five steps, and the alert has to begin anew after the break. Five
        // steps are still too few for an attack, nine are enough.
        Think(5);
        Assert.Equal(AIState.Alert, ai.GetCurrentState());
        Think(4);
        Assert.Equal((AIState.Combat, hero), (ai.GetCurrentState(), ai.GetCurrValidTarget()));
        AssertNoErrors();
    }

    [Fact]
    public void An_alert_ends_when_the_enemy_that_caused_it_is_gone()
    {
        var monster = Add(Vector3.Zero, change: static d => d.guardRange = [0, 6000]);
        var ai = GiveAi(monster, new ConfigSerDataAI { AlertTime = 300 });
        var hero = Add(new Vector3(5, 0, 0), EntityCampMask.Friend);
        Think(3);
        Assert.Equal(AIState.Alert, ai.GetCurrentState());

        // The hero leaves just before `AlertTime` is over.
        Think(1);
        Remove(hero);
        // These steps go past the 300 of AlertTime. The end of the alert must lead to Idle and not
        // to an attack on an enemy that is gone.
        Think(2);

        Assert.Equal(AIState.Idle, ai.GetCurrentState());
    }

    [Fact]
    public void An_enemy_that_comes_near_enough_is_attacked_without_a_warning()
    {
        var monster = Add(Vector3.Zero,
            change: static d => (d.guardRange, d.combatRange, d.leaveRange) = ([0, 6000], 3000, 9000));
        // An alert of a minute can't run out within two steps, so Combat can come only from the
        // combat range of 3, in which the hero stands at 2.
        var ai = GiveAi(monster, new ConfigSerDataAI { AlertTime = 60000 });
        Add(new Vector3(2, 0, 0), EntityCampMask.Friend);
        // An ally stands nearby as well and must not keep the monster from fighting.
        Add(new Vector3(2, 0, 1), EntityCampMask.Enemy);

        // The enemy gets aggro in the first step and becomes the target in the second one.
        Think(2);

        Assert.Equal(AIState.Combat, ai.GetCurrentState());
    }

    [Fact]
    public void An_idle_monster_wanders_near_its_place()
    {
        var monster = Add(new Vector3(0, 0, -8));
        GiveAi(monster, new ConfigSerDataAI { IdleAction = [1, 3000] });

        var (farthest, hasRested) = (0f, false);
        for (var i = 0; i < 200; i++)
        {
            Think(1);
            farthest = Math.Max(farthest, monster.position.DistanceOnXZ(new Vector3(0, 0, -8)));
            // The first 21 steps don't count, since the monster may stand still before its first
            // walk.
            hasRested |= i > 20 && !monster.isPathing;
        }

        // The 3000 of the row allows walks of up to 3 units from the starting place; the extra 0.1
        // is tolerance.
        Assert.InRange(farthest, 0.3f, 3.1f);
        Assert.True(hasRested);
    }

    /// <summary>The first number is the kind of walk: 2 ends at the last area, 3 begins again. Area 9 doesn't exist.</summary>
    [Theory]
    [InlineData(new[] { 3, 1, 9, 3 }, new[] { -4f, 4, -4, 4 })]
    [InlineData(new[] { 2, 1, 9, 3 }, new[] { -4f, 4 })]
    public void An_idle_monster_walks_from_area_to_area(int[] action, float[] places)
    {
        // Area numbers begin at 1, so areas 1 and 3 are at x = -4 and x = 4. The missing area 9
        // between them is passed over.
        Scenes.currentScene!.areaRoot!.movePosList.AddRange(
            new[] { -4f, 0, 4 }.Select(static x => new AreaCubeData { position = new Vector3(x, 0, -8) }));
        var monster = Add(new Vector3(0, 0, -8));
        GiveAi(monster, new ConfigSerDataAI { IdleAction = action });

        foreach (var place in places) ThinkUntil(() => MathF.Abs(monster.position.X - place) < 1.1f);
        Think(40);
        // After the last place, a walk of kind 3 must have left it again, while one of kind 2 must
        // still be there.
        Assert.Equal(action[0] == 3, monster.position.DistanceOnXZ(new Vector3(places[^1], 0, -8)) > 1.2f);
    }

    /// <summary>
    /// These rows lack a number, name a missing area or have an unknown kind. None of them may
    /// cause an error or a movement.
    /// </summary>
    [Theory]
    [InlineData(new int[0], new int[0])]
    [InlineData(new[] { 1 }, new[] { 0 })]
    [InlineData(new[] { 2 }, new[] { 1 })]
    [InlineData(new[] { 3, 9 }, new[] { 1 })]
    [InlineData(new[] { 7, 1 }, new[] { 0 })]
    public void With_an_incomplete_row_a_monster_stands_still(int[] idle, int[] combat)
    {
        // The guarded area ends at 0.09, so the hero at 3 causes no alert, and the leave range of
        // 9 keeps the fight from ending.
        var monster = Add(Vector3.Zero, change: static d => (d.guardRange, d.leaveRange) = ([1, 90], 9000));
        var ai = GiveAi(monster, new ConfigSerDataAI { IdleAction = idle, CombatAction = combat, InitAggro = [5] });

        Think(5);
        Assert.Equal(AIState.Idle, ai.GetCurrentState());
        var hero = Add(new Vector3(3, 0, 0), EntityCampMask.Friend);
        ai.SetValidTarget(hero, 1);
        Think(30);

        // The height is set to zero before the comparison, because just movement along the ground
        // matters.
        Assert.Equal((AIState.Combat, Vector3.Zero), (ai.GetCurrentState(), monster.position with { Y = 0 }));
        AssertNoErrors();
    }

    /// <summary>The interval doesn't depend on the frame rate.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(1 / 60f)]
    public void Common_monsters_change_their_place_in_combat_at_intervals(float frame)
    {
        // Both monsters share the row and the target, but the boss has to keep its place.
        var (common, boss) = (Add(Vector3.Zero), Add(new Vector3(0, 0, -3), change: static d => d.power = EntityPowerMask.Boss));
        var row = new ConfigSerDataAI { CombatAction = [1, 3000] };
        AICtrl[] ais = [GiveAi(common, row), GiveAi(boss, row)];
        var hero = Add(new Vector3(3, 0, -6), EntityCampMask.Friend);
        foreach (var ai in ais) ai.SetCurrValidTarget(new EntityInfo(hero));
        foreach (var ai in ais) ai.ChangeState(AIState.Combat);

        // At 2.8 seconds the interval of 3 is not over yet. The loop below allows half a second
        // more, up to about 3.3.
        StepFrames((int)(2.8f / frame), frame);
        Assert.False(common.isPathing);
        // Frame by frame, since the path can be short.
        for (var i = 0; i < 0.5f / frame && !common.isPathing; i++) StepFrames(1, frame);
        Assert.True(common.isPathing);
        // The tree is held back while the monster changes its place, and may run again after the
        // walk.
        Assert.False(ais[0].CanDoBTree);
        Assert.False(boss.isPathing);
        ThinkUntil(() => ais[0].CanDoBTree);
    }

    [Fact]
    public void A_monster_walks_home_when_its_target_is_gone()
    {
        // The hero is about 12.7 away, well inside the leave range of 30, so it is the loss of the
        // target that sends the monster home.
        var monster = Add(Vector3.Zero, change: static d => d.leaveRange = 30000);
        var ai = GiveAi(monster, new ConfigSerDataAI { HomeTime = 20000 }, """{"type": "ActionFindEnemy", "args": [1000]}""");
        Think(1);
        var hero = Add(new Vector3(9, 0, -9), EntityCampMask.Friend);
        ai.SetValidTarget(hero, 1);
        ThinkUntil(() => monster.position.DistanceOnXZ(hero.position) < 1.3f);

        Remove(hero);
        Think(2);
        Assert.Equal(AIState.Leave, ai.GetCurrentState());
        ThinkUntil(() => ai.GetCurrentState() == AIState.Idle);
        Assert.InRange(monster.position.DistanceOnXZ(Vector3.Zero), 0, 1.1f);
    }
}
