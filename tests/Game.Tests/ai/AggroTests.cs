namespace Game.Tests.Ai;

public sealed class AggroTests : AiTest
{
    private readonly EntityBase monster;
    private readonly AICtrl mind;
    private readonly EntityBase first, second;

    public AggroTests()
    {
        first = Add(new Vector3(3, 0, 0), EntityCampMask.Friend);
        second = Add(new Vector3(0, 0, -3), EntityCampMask.Friend);
        monster = Add(Vector3.Zero, change: static d => (d.leaveRange, d.aiAggroGroupId) = (6000, 2));
        mind = GiveAi(monster, new ConfigSerDataAI { AggroCheckTime = 1000 });
    }

    /// <summary>The target after some hits: "1+5" is a hit of the first enemy with an aggro of 5.</summary>
    [Theory]
    [InlineData("1+5 2+3", 1)]
    [InlineData("1+5 2+5", 2)]
    [InlineData("1+5 2+9 2-8", 1)]
    [InlineData("1+0", 0)]
    [InlineData("1+2147483647 1+9 2+1", 1)]
    [InlineData("1-2147483648 1-9 2+2147483647", 2)]
    public void It_turns_to_the_target_with_the_most_aggro(string hits, int expected)
    {
        foreach (var hit in hits.Split(' ')) mind.OnBeHitAfter(hit[0] == '1' ? first : second, int.Parse(hit[1..]));

        Think(15);

        Assert.Equal(expected switch { 1 => first, 2 => second, _ => null }, mind.GetCurrValidTarget());
    }

    /// <summary>No search finds them.</summary>
    [Fact]
    public void It_turns_to_a_breakable_thing_that_it_is_told_to_fight()
    {
        var jar = Add(new Vector3(2, 0, 0), EntityCampMask.Friend, type: EntityType.Breakable);
        monster.SetValidTarget(jar);
        Think(15);
        Assert.Equal((jar, AIState.Combat), (mind.GetCurrValidTarget(), mind.GetCurrentState()));
    }

    [Fact]
    public void A_group_turns_together_and_away_from_a_target_out_of_reach()
    {
        var mate = Add(new Vector3(-4, 0, 0), change: static d => (d.leaveRange, d.aiAggroGroupId) = (6000, 2));
        var stranger = Add(new Vector3(-4, 0, -4), change: static d => d.leaveRange = 6000);
        var (mateMind, strangerMind) = (GiveAi(mate, new ConfigSerDataAI()), GiveAi(stranger, new ConfigSerDataAI()));

        mind.OnBeHitAfter(first, 10);
        mind.OnBeHitAfter(second, 1);
        Think(2);
        Assert.Equal((first, first, null), (mind.GetCurrValidTarget(), mateMind.GetCurrValidTarget(), strangerMind.GetCurrValidTarget()));
        Assert.Same(mind.AggroSet, mateMind.AggroSet);

        first.position = new Vector3(7, 0, 0);
        Think(15);
        Assert.Equal((second, second), (mind.GetCurrValidTarget(), mateMind.GetCurrValidTarget()));
        Assert.Single(mind.AggroSet!.Aggros);

        // Without another target it keeps the living one that it has.
        second.position = new Vector3(0, 0, -18);
        Think(15);
        Assert.Equal((second, AIState.Combat), (mind.GetCurrValidTarget(), mind.GetCurrentState()));
        Assert.Null(mind.AggroSet.Biggest);
    }

    [Fact]
    public void A_target_keeps_it_busy_for_a_while()
    {
        mind.OnBeHitAfter(first, 1);
        Think(2);
        mind.OnBeHitAfter(second, 9);
        Think(5);
        Assert.Equal(first, mind.GetCurrValidTarget());
        Think(8);
        Assert.Equal(second, mind.GetCurrValidTarget());

        mind.OnBeHitAfter(first, 99);
        Remove(second);
        Think(2);
        Assert.Equal(first, mind.GetCurrValidTarget());
    }

    [Fact]
    public void Some_are_hated_before_they_do_anything()
    {
        static void Named(EntityData d) => d.configId = 1001;
        var early = Add(new Vector3(2, 0, -2), EntityCampMask.Friend, Named);
        var friend = Add(new Vector3(2, 0, 1), EntityCampMask.Enemy, Named);
        var hater = Add(new Vector3(1, 0, -1), change: static d => d.leaveRange = 9000);
        var hatred = GiveAi(hater, new ConfigSerDataAI { InitAggro = [1001, 5, 1001, 2] });
        Assert.Equal((early.gid, 7), (hatred.AggroSet!.Aggros.Single().Target.GID, hatred.AggroSet.Aggros[0].Aggro));

        var late = Add(new Vector3(2, 0, -3), EntityCampMask.Friend, Named);
        Assert.Equal([7, 5], hatred.AggroSet.Aggros.Select(static a => a.Aggro));
        Assert.NotEqual(late, friend);

        Remove(hater);
        Add(new Vector3(2, 0, -3), EntityCampMask.Friend, Named);
        AssertNoErrors();
    }

    [Fact]
    public void A_pack_whose_last_member_has_left_forgets_everything()
    {
        mind.OnBeHitAfter(first, 10);
        var forgotten = mind.AggroSet;
        Remove(monster);

        var next = Add(Vector3.Zero, change: static d => d.aiAggroGroupId = 2);
        var nextMind = GiveAi(next, new ConfigSerDataAI());

        Assert.NotSame(forgotten, nextMind.AggroSet);
        Assert.Null(nextMind.AggroSet!.Biggest);
        Assert.Throws<InvalidOperationException>(() => AggroManager.Instance.ReclaimAggro(forgotten!, 2));
    }

    [Fact]
    public void A_member_that_comes_back_is_in_its_group_only_once()
    {
        GiveAi(Add(new Vector3(-4, 0, 0), change: static d => d.aiAggroGroupId = 2), new ConfigSerDataAI());
        var id = monster.gid;
        Remove(monster);

        var back = GiveAi(Add(Vector3.Zero, change: d => (d.gid, d.aiAggroGroupId) = (id, 2)), new ConfigSerDataAI());

        Assert.Equal(2, ((AggroSetMulti)back.AggroSet!).Agents.Count);
    }
}
