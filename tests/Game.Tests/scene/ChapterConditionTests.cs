/*
 * Checks when the conditions of a chapter node hold in a running fight. Holds wraps one condition
 * in a node without triggers, so its single update ends the chapter, and returns true, only if the
 * condition is met. Entity builds the text of a condition on monsters, and AddToGroup puts a
 * monster into the group of a node and loop. Such a group is the node's number times 100 plus the
 * loop, so 203 is the third loop of node 2. Conditions read the shared Field, so a test must
 * change the fight before it calls Holds.
 */
namespace Game.Tests.Scenes;

public sealed class ChapterConditionTests : ChapterTest
{
    /// <summary>Whether a condition holds now.</summary>
    private static bool Holds(string condition) =>
        Read($$"""{ "necessityConditions": [{{condition}}] }""").OnUpdate(0.1f);

    /// <summary>
    /// Without an item the condition asks for dead monsters. The keys give the count and, where
    /// wanted, the group.
    /// </summary>
    private static string Entity(string keys, string item = """ "changeType": 1 """) =>
        $$"""{ "conditionType": 1, "loopCount": -1, "entityType": 7, "campMask": -1, "powerMask": -1, {{keys}}, "necessityDatas": [{ {{item}} }] }""";

    private static EntityBase AddToGroup(int group, int copyId = Sprout)
    {
        var monster = AddMonster(copyId);
        monster.entityData.groupID = group;
        return monster;
    }

    [Fact]
    public void Times_follow_the_clock_of_the_scene_and_grow_with_each_loop()
    {
        var chapter = Read("""{ "canLoop": true, "loopCount": -1, "necessityConditions": [{ "conditionType": 0, "time": 30000, "diff": 10000 }] }""");
        var held = new List<int>();
        ScriptEvents.Clear();
        for (var second = (int)Field.tick; second < 55; second++)
        {
            while (Field.tick < second) StepFrames(1, 0.25f);
            var before = ScriptEvents.Count;
            // The update passes no time, so only the scene's clock can meet the condition. It
            // waits for 30000 ms and 10000 ms more per loop: 30, 40, 50. The next would be 60,
            // after the end at 54.
            chapter.OnUpdate(0);
            if (ScriptEvents.Count > before) held.Add(second);
        }
        Assert.Equal([30, 40, 50], held);
        Assert.False(Holds("""{ "conditionType": 0, "type": 1 }"""));
    }

    [Fact]
    public void A_wave_is_defeated_when_all_monsters_of_its_node_are_dead()
    {
        const string wave = """ "groupID": 2, "num": -1 """;
        // A group without monsters does not count as defeated.
        Assert.False(Holds(Entity(wave)));
        var (first, last, other) = (AddToGroup(201), AddToGroup(202), AddToGroup(301));
        first.Kill();
        Assert.False(Holds(Entity(wave)));
        // Without a groupID the monsters of both nodes count, and one of the three is dead.
        Assert.True(Holds(Entity(""" "num": 1 """)));
        Assert.False(Holds(Entity(""" "num": 2 """)));
        last.Kill();
        Assert.True(Holds(Entity(wave)));
        Assert.False(other.IsDead);
    }

    [Fact]
    public void Monsters_of_other_nodes_do_not_count_in_later_loops()
    {
        const string laterLoops = """{ "conditionType": 1, "groupID": 2, "loopCount": 3, "entityType": 7, "campMask": -1, "powerMask": -1, "num": -1, "necessityDatas": [{ "changeType": 1 }] }""";
        AddToGroup(202);
        AddToGroup(301);
        // Loop 3 means group 203, which is still empty.
        Assert.False(Holds(laterLoops));
        AddToGroup(203).Kill();
        Assert.True(Holds(laterLoops));
    }

    [Theory]
    [InlineData(0, 3, 50, false)]
    [InlineData(1, 4, 50, true)]
    [InlineData(1, 2, 50, true)]
    [InlineData(1, 3, 50, false)]
    [InlineData(1, 1, 49, true)]
    public void Hp_is_compared_in_points_or_percent(int reference, int comparison, int value, bool expected)
    {
        var monster = AddMonster(Lion);
        // A hundred times these HP exceed 32 bits.
        monster.Charactor.mData!.MaxHp = 100_000_000;
        // Half of the HP times 100 is 5,000,000,000. Cut to 32 bits that is 705,032,704, or 7
        // percent, and the row that expects 50 not to be below 50 would fail.
        monster.SetCurrHpValue(50_000_000);
        Assert.Equal(expected, Holds(Entity(""" "num": -1 """,
            $""" "changeType": 2, "hpCompareType": {comparison}, "hpReferenceType": {reference}, "hpValue": {value} """)));
    }

    [Fact]
    public void Enemies_are_counted_for_the_node_that_added_them()
    {
        AddRole();
        var enemy = AddToGroup(301);
        // The condition holds while fewer enemies live than count says: 1 < 2 holds, 1 < 1 does
        // not, and node 4 has 0 < 1.
        Assert.True(Holds("""{ "conditionType": 3, "count": 2, "groupID": 3 }"""));
        Assert.False(Holds("""{ "conditionType": 3, "count": 1, "groupID": 3 }"""));
        Assert.True(Holds("""{ "conditionType": 3, "count": 1, "groupID": 4 }"""));
        enemy.Kill();
        Assert.True(Holds("""{ "conditionType": 3, "count": 1 }"""));
    }

    [Fact]
    public void The_condition_of_a_class_looks_at_the_hero()
    {
        AddRole();
        // Zero accepts the hero whatever the class; other numbers must match it.
        Assert.True(Holds("""{ "conditionType": 2, "careerType": 0 }"""));
        Assert.True(Holds("""{ "conditionType": 2, "careerType": 10001 }"""));
        Assert.False(Holds("""{ "conditionType": 2, "careerType": 10002 }"""));
    }
}
