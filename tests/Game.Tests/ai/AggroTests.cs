/*
 * Checks how aggro decides an AI's target: which enemy wins, how long it is held and what a group
 * shares. xUnit constructs the class anew for each test, so each starts with one monster, alone in
 * aggro group 2, and two enemies without hits. Tests feed aggro through OnBeHitAfter or InitAggro,
 * and call Think before they read a target, so that the AI can act on it.
 */
namespace Game.Tests.Ai;

public sealed class AggroTests : AiTest
{
    private readonly EntityBase monster;
    private readonly AICtrl ai;
    private readonly EntityBase first, second;

    public AggroTests()
    {
        // Both enemies stand 3 away from the monster, so distance favours neither and aggro alone
        // decides.
        first = Add(new Vector3(3, 0, 0), EntityCampMask.Friend);
        second = Add(new Vector3(0, 0, -3), EntityCampMask.Friend);
        monster = Add(Vector3.Zero, change: static d => (d.leaveRange, d.aiAggroGroupId) = (6000, 2));
        ai = GiveAi(monster, new ConfigSerDataAI { AggroCheckTime = 1000 });
    }

    /// <summary>The target after some hits: "1+5" is a hit by the first enemy, which gets 5 aggro for it.</summary>
    [Theory]
    [InlineData("1+5 2+3", 1)]
    [InlineData("1+5 2+5", 2)]
    [InlineData("1+5 2+9 2-8", 1)]
    [InlineData("1+0", 0)]
    [InlineData("1+2147483647 1+9 2+1", 1)]
    [InlineData("1-2147483648 1-9 2+2147483647", 2)]
    public void The_enemy_with_the_most_aggro_becomes_the_target(string hits, int expected)
    {
        // The sign is parsed with the number, so "2-8" lowers second from 9 to 1 and first wins
        // with 5. After 2147483647 a further 9 must not wrap to a negative sum, which would lose
        // to second's 1.
        foreach (var hit in hits.Split(' ')) ai.OnBeHitAfter(hit[0] == '1' ? first : second, int.Parse(hit[1..]));

        Think(15);

        Assert.Equal(expected switch { 1 => first, 2 => second, _ => null }, ai.GetCurrValidTarget());
    }

    /// <summary>Searches for enemies don't find breakable things.</summary>
    [Fact]
    public void A_breakable_thing_that_is_set_as_the_target_is_attacked()
    {
        var jar = Add(new Vector3(2, 0, 0), EntityCampMask.Friend, type: EntityType.Breakable);
        // No hit comes before this, so the target has no aggro behind it and must still survive
        // the thinking.
        monster.SetValidTarget(jar);
        Think(15);
        Assert.Equal((jar, AIState.Combat), (ai.GetCurrValidTarget(), ai.GetCurrentState()));
    }

    [Fact]
    public void A_group_shares_its_target_and_drops_one_that_is_too_far_away()
    {
        // The mate has the monster's group number and the stranger has none set, so a hit on the
        // monster alone must reach only the mate.
        var mate = Add(new Vector3(-4, 0, 0), change: static d => (d.leaveRange, d.aiAggroGroupId) = (6000, 2));
        var stranger = Add(new Vector3(-4, 0, -4), change: static d => d.leaveRange = 6000);
        var (mateAi, strangerAi) = (GiveAi(mate, new ConfigSerDataAI()), GiveAi(stranger, new ConfigSerDataAI()));

        ai.OnBeHitAfter(first, 10);
        ai.OnBeHitAfter(second, 1);
        Think(2);
        Assert.Equal((first, first, null),
            (ai.GetCurrValidTarget(), mateAi.GetCurrValidTarget(), strangerAi.GetCurrValidTarget()));
        Assert.Same(ai.AggroSet, mateAi.AggroSet);

        // At 7 first is beyond the leaveRange of 6000, while second at 3 is within it. Second
        // takes over with only 1 aggro against 10, and first's entry is dropped.
        first.position = new Vector3(7, 0, 0);
        Think(15);
        Assert.Equal((second, second), (ai.GetCurrValidTarget(), mateAi.GetCurrValidTarget()));
        Assert.Single(ai.AggroSet!.Aggros);

        // Without an enemy in range the present target is kept.
        second.position = new Vector3(0, 0, -18);
        Think(15);
        Assert.Equal((second, AIState.Combat), (ai.GetCurrValidTarget(), ai.GetCurrentState()));
        Assert.Null(ai.AggroSet.Biggest);
    }

    [Fact]
    public void A_target_is_kept_for_AggroCheckTime_while_it_is_there()
    {
        ai.OnBeHitAfter(first, 1);
        Think(2);
        ai.OnBeHitAfter(second, 9);
        // These five thinks end within the AggroCheckTime of 1000, so first stays despite 1
        // against 9; the eight after them pass its end.
        Think(5);
        Assert.Equal(first, ai.GetCurrValidTarget());
        Think(8);
        Assert.Equal(second, ai.GetCurrValidTarget());

        ai.OnBeHitAfter(first, 99);
        // Losing the target ends the wait early: two thinks are enough to switch.
        Remove(second);
        Think(2);
        Assert.Equal(first, ai.GetCurrValidTarget());
    }

    [Fact]
    public void Entities_in_InitAggro_have_aggro_before_they_do_anything()
    {
        static void SetConfigId(EntityData d) => d.configId = 1001;
        var early = Add(new Vector3(2, 0, -2), EntityCampMask.Friend, SetConfigId);
        var friend = Add(new Vector3(2, 0, 1), EntityCampMask.Enemy, SetConfigId);
        var guard = Add(new Vector3(1, 0, -1), change: static d => d.leaveRange = 9000);
        // InitAggro holds pairs of configId and aggro. For an entity already present, pairs with
        // the same id add up: 5 + 2 = 7.
        var guardAi = GiveAi(guard, new ConfigSerDataAI { InitAggro = [1001, 5, 1001, 2] });
        Assert.Equal((early.gid, 7), (guardAi.AggroSet!.Aggros.Single().Target.GID, guardAi.AggroSet.Aggros[0].Aggro));

        // An entity born later gets only the 5 of the first matching pair.
        var late = Add(new Vector3(2, 0, -3), EntityCampMask.Friend, SetConfigId);
        Assert.Equal([7, 5], guardAi.AggroSet.Aggros.Select(static a => a.Aggro));
        Assert.NotEqual(late, friend);

        Remove(guard);
        Add(new Vector3(2, 0, -3), EntityCampMask.Friend, SetConfigId);
        AssertNoErrors();
    }

    [Fact]
    public void An_AI_may_leave_at_the_birth_of_an_entity_in_its_InitAggro()
    {
        EntityBase? guard = null;
        // The lambda captures the variable, not its present null, so it removes the guard assigned
        // below.
        EventCallback<EntityBase> leave = _ => Remove(guard!);
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_BORN, leave);
        guard = Add(new Vector3(1, 0, -1));
        GiveAi(guard, new ConfigSerDataAI { InitAggro = [1001, 5] });

        var enemy = Add(new Vector3(2, 0, -3), EntityCampMask.Friend, static d => d.configId = 1001);

        // Unregistered ahead of the assert, so that a failure there leaves no listener behind.
        CoreDispatcher.RemoveEventListener(CoreEvent.ENTITY_BORN, leave);
        Assert.True(enemy.isBorn);
    }

    [Fact]
    public void A_group_whose_last_member_has_left_loses_its_aggro()
    {
        ai.OnBeHitAfter(first, 10);
        var forgotten = ai.AggroSet;
        Remove(monster);

        var next = Add(Vector3.Zero, change: static d => d.aiAggroGroupId = 2);
        var nextAi = GiveAi(next, new ConfigSerDataAI());

        Assert.NotSame(forgotten, nextAi.AggroSet);
        Assert.Null(nextAi.AggroSet!.Biggest);
        // The set was already given up when its last member left, so reclaiming it again must
        // throw.
        Assert.Throws<InvalidOperationException>(() => AggroManager.Instance.ReclaimAggro(forgotten!, 2));
    }

    [Fact]
    public void A_member_that_comes_back_is_in_its_group_only_once()
    {
        // This second member keeps group 2 alive while the monster is away. A leftover entry for
        // the old gid would make the count 3.
        GiveAi(Add(new Vector3(-4, 0, 0), change: static d => d.aiAggroGroupId = 2), new ConfigSerDataAI());
        var id = monster.gid;
        Remove(monster);

        var back = GiveAi(Add(Vector3.Zero, change: d => (d.gid, d.aiAggroGroupId) = (id, 2)), new ConfigSerDataAI());

        Assert.Equal(2, ((AggroSetMulti)back.AggroSet!).Agents.Count);
    }
}
