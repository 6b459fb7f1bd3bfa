namespace Game.Tests.Hud;

/// <summary>In the sample game, the first break of a boss's armor slows time. That of other monsters doesn't.</summary>
public class HitRuleTests : Combat.HitTest
{
    protected virtual bool BossesSlowTime => true;

    /// <summary>The player pauses the fight, or a showcase does.</summary>
    [Fact]
    public void Armor_that_breaks_in_a_pause_does_not_end_the_pause()
    {
        var (first, second) = (AddMonster(Lion, new Vector3(1, 0, 2)), AddMonster(Lion, new Vector3(2, 0, 2)));
        CTimerManager.Instance.SetPause(60, isForce: true);
        BreakArmor(first);
        StepSeconds(1);
        Assert.True(CTimerManager.Instance.isPause);
        CTimerManager.Instance.ResetTimeScale();
        Scenes.Pause();
        BreakArmor(second);
        StepSeconds(1);
        Assert.Equal(0.001f, Clock.TimeScale);
    }

    [Theory]
    [InlineData(Lion)]
    [InlineData(Sprout)]
    public void The_first_broken_armor_slows_time_as_the_table_says(int copyId)
    {
        var target = AddMonster(copyId, new Vector3(1, 0, 2));
        BreakArmor(target);
        var isBoss = copyId == Lion;
        Assert.Equal(isBoss && BossesSlowTime, Clock.TimeScale < 0.1f);
        Assert.Equal(!isBoss && !BossesSlowTime, target.GetTimeSpace()!.TimeScale < 0.1f);
    }

    private void BreakArmor(EntityBase target)
    {
        Give(target, new FightAttr { HP = 10000, Unhit = 50 });
        AttrOf(Hero).Hit = 50;
        SetDamage();
        Strike(static hit => Assert.True(hit.DamageResults[0].FirstBreakArmor), defs: target);
    }
}

/// <summary>Rows that slow time for all monsters but bosses. Such a monster slows only itself, not the whole world.</summary>
public sealed class OtherHitRuleTests : HitRuleTests
{
    protected override bool BossesSlowTime => false;

    protected override void AddTables() => SetTable(RuleOf(1, EntityPowerMask.Boss, 0), RuleOf(2, -1, 1));

    private static ConfigSerDataFightHudCondition RuleOf(int id, int power, int timeScale) => new()
    {
        key = $"{id}",
        ID = id,
        FightType = 1,
        Camps = [EntityCampMask.Enemy],
        Types = [(int)EntityType.Monster],
        Powers = [power],
        TimeScale = timeScale,
    };
}
