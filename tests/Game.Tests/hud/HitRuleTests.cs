namespace Game.Tests.Hud;

/// <summary>The first break of a boss's armor slows time in the sample game, and that of no other entity.</summary>
public class HitRuleTests : Combat.HitTest
{
    protected virtual bool IsBossSlow => true;

    [Theory]
    [InlineData(Lion)]
    [InlineData(Sprout)]
    public void The_first_broken_armor_slows_time_as_the_table_says(int copyId)
    {
        var target = AddMonster(copyId, new Vector3(1, 0, 2));
        Give(target, new FightAttr { HP = 10000, Unhit = 50 });
        AttrOf(Hero).Hit = 50;
        SetDamage();
        Strike(static hit => Assert.True(hit.DamageResults[0].FirstBreakArmor), defs: target);
        var isBoss = copyId == Lion;
        Assert.Equal(isBoss && IsBossSlow, Clock.TimeScale < 0.1f);
        Assert.Equal(!isBoss && !IsBossSlow, target.GetTimeSpace()!.TimeScale < 0.1f);
    }
}

/// <summary>Other rows turn it round. Only bosses slow the whole world.</summary>
public sealed class OtherHitRuleTests : HitRuleTests
{
    protected override bool IsBossSlow => false;

    protected override void AddTables() => SetTable(RuleOf(1, EntityPowerMask.Boss, 0), RuleOf(2, -1, 1));

    private static ConfigSerDataFightHudCondition RuleOf(int id, int power, int timeScale) =>
        new() { key = $"{id}", ID = id, FightType = 1, Camps = [EntityCampMask.Enemy], Types = [(int)EntityType.Monster], Powers = [power], TimeScale = timeScale };
}
