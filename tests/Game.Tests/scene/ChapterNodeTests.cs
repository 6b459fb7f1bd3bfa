/*
 * Checks how a chapter runs its nodes: delays, loops, remembered conditions, errors, and the way
 * back to text. Most tests read a chapter whose triggers add numbered monsters, call OnUpdate with
 * chosen time steps, and then ask TriggersRun which numbers are new. OnUpdate returns true in the
 * update that ends the chapter. TriggersRun moves the mark kept in seen, so the order of its calls
 * decides which update a number is credited to.
 */
namespace Game.Tests.Scenes;

public sealed class ChapterNodeTests : ChapterTest
{
    /// <summary>
    /// How many entries of MonsterData were already reported. It relies on new monsters being
    /// appended and dead ones staying in the list.
    /// </summary>
    private int seen;

    /// <summary>A trigger that adds a monster with this number, which shows that the trigger ran.</summary>
    private static string Trigger(int number, int delay = 0) =>
        $$"""{ "triggerType": 4, "delay": {{delay}}, "protoId": {{number}}, "configId": {{Sprout}} }""";

    /// <summary>The numbers of the triggers that ran since the last call.</summary>
    private List<int> TriggersRun()
    {
        // Monsters that a test adds itself are in this list too, so such a test must call this
        // method once and drop the result before it counts triggers.
        var all = MonsterData();
        var fresh = all.GetRange(seen, all.Count - seen).ConvertAll(static data => data.chapterProtoId);
        seen = all.Count;
        return fresh;
    }

    [Fact]
    public void Without_conditions_a_node_acts_at_once_and_a_chapter_ends_with_its_last_node()
    {
        // A chapter without nodes has nothing to wait for and ends in its first update.
        Assert.True(Read("").OnUpdate(0.1f));
        var chapter = Read($$"""{ "nodeIndex": 1, "necessityTriggers": [{{Trigger(1)}}, {{Trigger(2, 1500)}}, {{Trigger(3)}}] }, { "nodeIndex": 2 }""");
        // Delays are in milliseconds and updates in seconds: after 0.75 s trigger 2 still waits
        // for its 1500 ms, while trigger 3, listed after it, is not held up. The second 0.75 s
        // completes the delay.
        Assert.False(chapter.OnUpdate(0.75f));
        Assert.Equal([1, 3], TriggersRun());
        Assert.True(chapter.OnUpdate(0.75f));
        Assert.Equal([2], TriggersRun());
        Assert.True(chapter.finish);
        // The end is reported once; a finished chapter returns false again, so callers who need
        // the state must read finish.
        Assert.False(chapter.OnUpdate(1));
        // Disposing resets the chapter: the next update starts the node from the beginning, and
        // triggers 1 and 3 run again while 2 waits anew.
        chapter.OnDispose();
        Assert.False(chapter.OnUpdate(0.1f));
        Assert.Equal([1, 3], TriggersRun());
    }

    [Theory]
    [InlineData(true, 3, 3)]
    [InlineData(true, 1, 1)]
    [InlineData(true, 0, 1)]
    [InlineData(true, -1, 10)]
    [InlineData(false, 3, 1)]
    public void Loops_are_counted_and_reported_to_the_scripts(bool canLoop, int loopCount, int expected)
    {
        // The flag is written out by hand because C# prints a bool as True, which is not JSON.
        var chapter = Read($$"""{ "nodeIndex": 4, "canLoop": {{(canLoop ? "true" : "false")}}, "loopCount": {{loopCount}}, "necessityTriggers": [{{Trigger(1)}}] }""");
        ScriptEvents.Clear();
        for (var i = 0; i < 10; i++) chapter.OnUpdate(0.1f);
        Assert.Equal(expected, TriggersRun().Count);
        // The event belongs to the start of a further loop, not to a run. Three runs have two
        // restarts, a single run has none, and an endless node restarts after each of the ten
        // updates.
        Assert.Equal(loopCount == -1 ? 10 : expected - 1,
            ScriptEvents.Count(static line => line.StartsWith("ENTITY_MONSTER_GROUP")));
    }

    [Fact]
    public void In_a_loop_each_necessary_trigger_and_one_of_the_others_run_once()
    {
        var chapter = Read($$"""
            {
              "canLoop": true, "loopCount": -1,
              "necessityTriggers": [{{Trigger(1)}}, {{Trigger(2, 1000)}}],
              "sufficiencyTriggers": [{{Trigger(11)}}, {{Trigger(12, 500)}}, {{Trigger(13)}}]
            }
            """);
        var drawn = new List<int>();
        for (var loop = 0; loop < 6; loop++)
        {
            // Four steps of 0.25 s cover the longest delay, 1000 ms, so one pass of the outer loop
            // is one loop of the node: triggers 1 and 2 and one drawn from 11 to 13.
            for (var i = 0; i < 4; i++) chapter.OnUpdate(0.25f);
            var triggers = TriggersRun();
            Assert.Equal(3, triggers.Count);
            Assert.Equal([1, 2], triggers.Where(static number => number < 10));
            drawn.AddRange(triggers.Where(static number => number > 10));
        }
        // The draw does not repeat a trigger until the three have had their turn, then starts
        // over. The order within a round is open, hence the sorting.
        Assert.Equal([11, 12, 13], drawn.Take(3).Order());
        Assert.Equal([11, 12, 13], drawn.Skip(3).Order());
    }

    [Fact]
    public void A_condition_that_was_once_met_stays_met_unless_the_node_loops()
    {
        const string hurt = """{ "conditionType": 1, "entityType": 7, "campMask": -1, "powerMask": -1, "num": 1, "necessityDatas": [{ "changeType": 2, "hpCompareType": 3, "hpReferenceType": 1, "hpValue": 50 }] }""";
        const string dead = """{ "conditionType": 1, "entityType": 7, "campMask": -1, "powerMask": -1, "num": 1, "necessityDatas": [{ "changeType": 1 }] }""";
        string Node(bool loops) => $$"""{ "canLoop": {{(loops ? "true" : "false")}}, "necessityConditions": [{{hurt}}, {{dead}}], "necessityTriggers": [{{Trigger(1)}}] }""";
        var monster = AddMonster(Sprout);
        // Skips the monster added above, which is not the work of a trigger.
        TriggersRun();
        var (once, looping) = (Read(Node(false)), Read(Node(true)));
        // Takes away three quarters of the HP, which leaves the monster alive but below the 50
        // percent that the first condition asks for.
        monster.SetHp(-monster.MaxHp * 3 / 4, true);
        once.OnUpdate(0.1f);
        looping.OnUpdate(0.1f);
        monster.Kill();
        // The looping node needs both conditions in the same update. The monster is dead now and
        // no longer counts as hurt, so nothing runs. The other node remembers that it was hurt and
        // needs only the death.
        looping.OnUpdate(0.1f);
        // This must come before the next update of the other chapter, since both chapters use the
        // number 1 and could not be told apart.
        Assert.Empty(TriggersRun());
        once.OnUpdate(0.1f);
        Assert.Equal([1], TriggersRun());
    }

    [Fact]
    public void An_error_ends_only_its_own_trigger_and_unknown_ones_are_left_out()
    {
        // The trigger of type 5 fails, since the map has no area for its group.
        var chapter = Read($$"""
            { "necessityTriggers": [{ "triggerType": 99 }, { "triggerType": 5, "configIdArray": [1] }, {{Trigger(1)}}] },
            { "necessityTriggers": [{{Trigger(2)}}] }
            """);
        // Both nodes advance in the same update. The error cuts the first node's turn short before
        // trigger 1, but the second node still runs trigger 2. In the next update the failed
        // trigger is not tried again, trigger 1 runs, and the chapter ends.
        Assert.False(chapter.OnUpdate(0.1f));
        Assert.Equal([2], TriggersRun());
        Assert.True(chapter.OnUpdate(0.1f));
        Assert.Equal([1], TriggersRun());
        // The unknown type is reported while the text is read, so its message comes before that of
        // the failing trigger.
        Assert.Contains("关卡流程中有未知的类型", LoggedErrors.First());
        Assert.Contains("SceneID: 0, Length:0", LoggedErrors.Last());
    }

    [Fact]
    public void A_chapter_is_written_as_it_was_read_and_its_keys_are_explained()
    {
        const string text = """
            {
              "chapterId": 7,
              "nodes": [
                {
                  "nodeIndex": 3, "canLoop": true, "loopCount": 2,
                  "necessityConditions": [
                    { "conditionType": 0, "type": 1, "time": 5, "diff": 6 },
                    {
                      "conditionType": 1, "protoId": 9, "groupID": 2, "loopCount": -1, "entityType": 7, "campMask": 4, "powerMask": -1, "num": -1,
                      "necessityDatas": [{ "changeType": 1 }, { "changeType": 2, "hpCompareType": 4, "hpReferenceType": 1, "hpValue": 50 }, { "changeType": 3, "positionList": "2" }]
                    },
                    { "conditionType": 2, "careerType": 10001 },
                    { "conditionType": 3, "count": 1, "groupID": 3 }
                  ],
                  "necessityTriggers": [
                    { "triggerType": 0, "delay": 1, "storyId": 2 },
                    { "triggerType": 1, "delay": 0, "guideId": 3 },
                    { "triggerType": 2, "delay": 0, "missionType": 1 },
                    {
                      "triggerType": 3, "delay": 0, "protoId": 0, "entityType": 7, "campMask": -1, "powerMask": -1, "num": -1,
                      "necessityDatas": [{ "changeType": 0 }, { "changeType": 1, "referenceType": 1, "compareType": 0, "compareValue": 50 }, { "changeType": 3, "buffId": 1, "buffRate": 2 }]
                    },
                    { "triggerType": 4, "delay": 0, "protoId": 1, "configId": 1001, "face": 90, "pos": [1, 2.5, 3] },
                    { "triggerType": 5, "delay": 0, "configIdArray": [1, 2], "careerArray": [0, 10001] },
                    { "triggerType": 6, "delay": 0, "cameraEffectType": 7, "cameraEffectArgument": "0.2;1" },
                    { "triggerType": 7, "delay": 0, "areaArray": ["1;1"], "countArray": ["1;1;1"], "careerArray": [0] },
                    { "triggerType": 8, "delay": 0, "switchKey": 1, "switchValue": true }
                  ]
                }
              ]
            }
            """;
        var chapter = new ChapterRoot();
        chapter.DeSerialize(new JsonNode(Json.Deserialize(text)));
        // Texts are compared, so the keys above must stand in the order in which Serialize writes
        // them. Passing the text through Json first removes differences in spacing; only the
        // position differs, as it is written with four decimals.
        Assert.Equal(Json.Serialize(Json.Deserialize(text)).Replace("[1,2.5,3]", "[1.0000, 2.5000, 3.0000]"),
            Json.Serialize(chapter.Serialize()));
        var tips = Assert.IsType<List<Dictionary<string, object?>>>(chapter.SerializeTip()["nodes"])[0];
        // The node has no sufficiency lists, and the tips leave them out rather than show them
        // empty.
        Assert.Equal(["nodeIndex", "canLoop", "loopCount", "necessityConditions(必要条件)", "necessityTriggers(必要结果)"], tips.Keys);
        Assert.Equal("作为分组ID", tips["nodeIndex"]);
    }
}
