/*
 * Checks what the triggers of a chapter do to a fight: adding, killing and wounding monsters,
 * ending the fight, and slowing time. Run puts one trigger into a node without conditions and
 * updates it once, so a trigger without delay has acted when Run returns. Change uses Run for a
 * change to the monsters of the fight. The effects are then read from the shared Field, Clock and
 * timer manager, so the order of the steps in a test matters.
 */
namespace Game.Tests.Scenes;

public sealed class ChapterTriggerTests : ChapterTest
{
    /// <summary>
    /// Each call reads a new chapter, so the node is in its first loop and its monsters get group
    /// 301 for node 3.
    /// </summary>
    private static void Run(string trigger, int node = 3) =>
        Read($$"""{ "nodeIndex": {{node}}, "necessityTriggers": [{{trigger}}] }""").OnUpdate(0.1f);

    private static void Change(string change) =>
        Run($$"""{ "triggerType": 3, "entityType": 7, "campMask": -1, "powerMask": -1, "necessityDatas": [{ {{change}} }] }""");

    [Fact]
    public void A_monster_appears_at_its_place_and_is_found_by_its_number()
    {
        Run("""{ "triggerType": 4, "protoId": 77, "configId": 1003, "face": 90, "pos": [1, 0, 2] }""");
        Assert.Equal((1003, 301), (MonsterData()[0].configId, MonsterData()[0].groupID));
        Assert.True(Field.GetEntityBornData(77, out var lion));
        Assert.Equal((90, new Vector3(1, 0, 2)), (lion!.bornFace, lion.bornPos));
        Run("""{ "triggerType": 3, "protoId": 77, "necessityDatas": [{ "changeType": 0 }] }""");
        Assert.True(Field.IsEntityDie(lion.gid));
        Field.StopChapterRoot();
        Run("""{ "triggerType": 4, "configId": 1003 }""");
        // The dead lion stays in the list, so a single entry means that the stopped chapters added
        // nothing.
        Assert.Single(MonsterData());
    }

    [Theory]
    [InlineData(1, 1, 0, 50, 50)]
    [InlineData(1, 1, 1, -25, 75)]
    [InlineData(1, 0, 1, -30_000_000, 70)]
    [InlineData(1, 0, 0, 40_000_000, 40)]
    [InlineData(1, 0, 1, -100_000_000, 0)]
    public void Hp_is_set_or_changed_in_points_or_percent(int change, int reference, int comparison, int value, int percentLeft)
    {
        // The monster starts with its full 100,000,000 HP. A compareType of 0 sets the HP and 1
        // adds to them: -25 percent leaves 75,000,000, and -30,000,000 points leave 70,000,000.
        var monster = AddMonster(Lion);
        monster.Charactor.mData!.MaxHp = 100_000_000;
        monster.SetCurrHpValue(100_000_000);
        Change(
            $""" "changeType": {change}, "referenceType": {reference}, "compareType": {comparison}, "compareValue": {value} """);
        Assert.Equal((percentLeft * 1_000_000, percentLeft == 0), (monster.Hp, monster.IsDead));
    }

    [Fact]
    public void The_first_mission_decides_the_fight()
    {
        Run("""{ "triggerType": 2, "missionType": 3 }""");
        // The mission only marks the fight as finished; IsFightFinish waits for the server's
        // result. That result does not turn missionType 3 into a success.
        Assert.Equal((true, false), (Field.IsFinished, Field.IsFightFinish));
        CoreDispatcher.Dispatch<object>(CoreEvent.FIGHT_SERVER_RESULT, true);
        Assert.Equal((true, false), (Field.IsFightFinish, Field.MissionFinish));
        Run("""{ "triggerType": 2, "missionType": 1 }""");
        Assert.True(Field.MissionFinish);
        // A node that loops runs its trigger again in the same fight.
        var chapter = Read("""{ "canLoop": true, "loopCount": -1, "sufficiencyTriggers": [{ "triggerType": 2 }] }""");
        // Drops the events of the missions above, which would otherwise be found by the check
        // below.
        ScriptEvents.Clear();
        for (var i = 0; i < 3; i++) chapter.OnUpdate(0.1f);
        Assert.DoesNotContain(ScriptEvents, static line => line.StartsWith("FIGHT_PET_LIST_VISIBLE"));
    }

    [Fact]
    public void Slow_motion_follows_its_curve_waits_in_pauses_and_ends_with_the_scene()
    {
        var chapter = Read("""{ "necessityTriggers": [{ "triggerType": 6, "cameraEffectType": 7, "cameraEffectArgument": "0.2;0.5;0.2;1;1;0.5" }] }""");
        chapter.OnUpdate(0.1f);
        // The argument works as pairs of scale and seconds: down to 0.2 in 0.5 s, stay for 1 s,
        // back to 1 in 0.5 s. After 0.25 s the scale is halfway, at 0.6.
        StepFrames(5, 0.05f);
        Assert.Equal(0.6f, Clock.TimeScale, 2);
        Field.isPause = true;
        StepFrames(20, 0.05f);
        Field.isPause = false;
        Scenes.Pause();
        var paused = Clock.TimeScale;
        StepFrames(20, 0.05f);
        Assert.Equal(paused, Clock.TimeScale);
        Scenes.Continue();
        StepFrames(5, 0.05f);
        Assert.Equal(0.2f, Clock.TimeScale, 2);
        StepFrames(15, 0.05f);
        // The curve has run for 1.25 s. Had it gone on during one of the pauses of 1 s, it would
        // be past its 2 s and the scale would be 1.
        Assert.Equal(0.2f, Clock.TimeScale, 2);
        // Ending the slow motion must not lift a pause that somebody else has set.
        CTimerManager.Instance.SetPause(10, isForce: true);
        chapter.OnDispose();
        StepFrames(1, 0.05f);
        Assert.True(CTimerManager.Instance.isPause);
        CTimerManager.Instance.ResetTimeScale();
        chapter.OnUpdate(0.1f);
        // These 2.1 s outlast the whole curve, which the disposed chapter has started afresh.
        StepFrames(42, 0.05f);
        Assert.Equal((1f, false), (Clock.TimeScale, CTimerManager.Instance.isTimeScale));
    }
}
