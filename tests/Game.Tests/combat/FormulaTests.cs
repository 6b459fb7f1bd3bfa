/*
 * Checks formulas from their text to their effect on fighters. The first tests parse expressions
 * and read their values through a `ContextGetter`, the later ones load formula rows with `Use` and
 * let `Strike` run them within a hit. The fighters, the skill and the fixed random numbers come
 * from `HitTest`, so the expected numbers follow from the 1000 attack of the hero and the 300
 * defence of the enemy. `Use` has to come before `Strike`, because the pipeline works with the
 * rows that were loaded last.
 */
using ComputeExpression;
using static MORV.EntityExt.FightAttrId;
using static MORV.EntityExt.FormulaConst;

namespace Game.Tests.Combat;

/// <summary>The language of the formulas, when they run, and on which targets.</summary>
public sealed class FormulaTests : HitTest
{
    private const int Burn = 1001, BurnLevel = 1001001;

    /// <summary>
    /// Division drops the fraction, a division by zero gives the limit of int on the side of the
    /// sign, and a sum that is too large wraps around. `none.x` can't be read, so the rows with `1
    /// |` and `0 &amp;` also prove that the right side is skipped once the left decides. Names
    /// ignore case: `DEF.phydef` is 300, which leaves 700 of 1000.
    /// </summary>
    [Theory]
    [InlineData("8 - 3 - 2", 3)]
    [InlineData("2+3*4-1", 13)]
    [InlineData("(2 + 3) * 4", 20)]
    [InlineData("2 + 3 * (7 - 5)", 8)]
    [InlineData("2 + (7 - 5) * 3 - 1", 7)]
    [InlineData("2*((1+2)*(3+4))", 42)]
    // The right side of & is computed from left to right: 1 & ((1 + 1) * 0).
    [InlineData("1 & 1 + 1 * 0", 0)]
    [InlineData("7 / 2", 3)]
    [InlineData("0 - 7 / 2", -3)]
    [InlineData("5 / 0", int.MaxValue)]
    [InlineData("(0 - 5) / 0", int.MinValue)]
    [InlineData("0 / 0", 0)]
    [InlineData("7 % 0", 7)]
    [InlineData("7 % (0 - 1)", 0)]
    [InlineData("3 & 5", 1)]
    [InlineData("1 | none.x", 1)]
    [InlineData("0 & none.x", 0)]
    [InlineData("3<=3 ", 1)]
    [InlineData("7 -\n3\t", 4)]
    [InlineData("3 != 3", 0)]
    [InlineData("2147483647 + 1", int.MinValue)]
    [InlineData("atk.PhyAtk - DEF.phydef", 700)]
    [InlineData("atk.1", 1000)]
    [InlineData("atk.45", 0)]
    [InlineData("def.CurrentHP", 10000)]
    [InlineData("atk.sk.ID", SkillId)]
    [InlineData("atk.ska.Ratio * 2", 300)]
    [InlineData("atk.ska.Other", 0)]
    [InlineData("def.sh.ID42 + def.sh.State1001 * 2", 3)]
    [InlineData("def.sh.ID1001", 0)]
    [InlineData("Damage + nothing", 0)]
    public void An_expression_has_this_value(string text, int value)
    {
        // The expressions with `atk.ska` read this argument: 150 × 2 is 300, and a name that isn't
        // in the list counts as 0.
        Skill.ComputeArgs = [new ConfSkillArg_Compute("Ratio", 150)];
        // The enemy needs a buff before the context is read, or the terms with `def.sh` would find
        // nothing.
        Enemy.AttackBuffer(Hero, new BuffData
        {
            AttackGId = Hero.gid,
            Conf = BuffManager.Instance.GetSkillBuff(BurnLevel)!,
            BaseConf = BuffManager.Instance.GetBaseConf(Burn)!,
        });
        using var hit = ComputeProcesser.CreateContext(
            Hero, null, Skill, SkillBase, Section, default, default, DamageSourceType.None);
        var getter = new ContextGetter();
        getter.SetContext(hit, Enemy, null);
        Assert.Equal(value, ExpressionParser.Default.Parse(text)!.GetValue(getter));
    }

    [Fact]
    public void Wrong_formulas_are_logged_and_count_as_0()
    {
        // Two kinds of fault differ here: text without a complete expression gives null, while
        // text with a wrong character, a missing operator or an unpaired bracket throws.
        foreach (var text in new[] { "", " ", "+", "1 +", "a.b.c.d" }) Assert.Null(ExpressionParser.Default.Parse(text));
        foreach (var text in new[] { "a=-1", "a b c", "(1 + 2", "1 + 2)" })
            Assert.Throws<ArgumentException>(() => ExpressionParser.Default.Parse(text));
        // Only the first row has an effect: its `+` counts as 0, so it adds 7 + 0 + 2 and 10 MP
        // become 19. The second row has two odds instead of three, and the third has 8 as its
        // trigger. Either would add 50, which the maximum of 100 leaves room to see.
        Use(Row(1, Trigger_Attack, Settle_U_Self, CurrentMagic, Settle_Immediately, "7;+;2;0;0;0;0;0;0"),
            Row(2, Trigger_Attack, Settle_U_Self, CurrentMagic, Settle_Immediately, "50;0;0;0;0;0;0;0;0", odds: "10000;0"),
            Row(8, 8, Settle_U_Self, CurrentMagic, Settle_Immediately, "50;0;0;0;0;0;0;0;0"));
        Assert.Single(LoggedErrors);
        Give(Hero, new FightAttr { Magic = 100 });
        Hero.SetCurrMpValue(10);
        Strike();
        Assert.Equal(19, Hero.Mp);
    }

    [Theory]
    // (10 + 20 + 30 - 5) × 1.5, with the ratio between 0 and 5000.
    [InlineData("10;20;30;5;9000;0;5000;0;0", 82)]
    [InlineData("10;0;0;0;0;2000;1000;0;0", 12)]
    [InlineData("10;0;0;20;0;0;0;0;0", 1)]
    [InlineData("500;0;0;0;0;0;0;0;0;100;10000;50;10000", 50)]
    [InlineData("500;0;0;0;0;0;0;0;0;100;10000;1000;3000", 300)]
    [InlineData("500;0;0;0;0;0;0;0;0;100;10000;1000", 500)]
    public void The_effect_of_a_formula_has_ratios_and_limits(string text, int effect)
    {
        // The skill has no damage here, so the hero loses just what the formula subtracts. In the
        // second case the lower bound of 2000 wins over the smaller upper one: 10 × 1.2 is 12. A
        // sum below zero, 10 - 20, still has an effect of 1. The last pair of numbers is a
        // ceiling, a value times ten-thousandths: 1000 × 0.3 cuts 500 to 300. With half of that
        // pair missing, 500 stays.
        Use(Row(1, Trigger_Attack, Settle_U_Self, CurrentHP, Settle_Immediately, text, Settle_Op_Sub));
        Strike();
        Assert.Equal(5000 - effect, Hero.Hp);
    }

    [Fact]
    public void Each_trigger_and_unit_has_its_own_targets()
    {
        SetDamage();
        var (second, friend) = (AddMonster(Sprout, new Vector3(1, 0, 2)), AddPlayer(7, isEnemy: false));
        foreach (var fighter in new[] { second, friend }) Give(fighter, new FightAttr { HP = 10000 });
        // With 100 HP the friend has less than the hero with 5000, so the third row must choose
        // the friend.
        friend.SetCurrHpValue(100);
        const string one = "1;0;0;0;0;0;0;0;0";
        // The second row runs for each enemy that is hit and adds up on the hero: 750 - 749 is 1,
        // and 1050 - 749 is 301. The fifth row must do nothing, as no hit is critical.
        Use(Row(1, Trigger_Attack, Settle_U_Target, PhyAtkx, Settle_Immediately, one),
            Row(2, Trigger_Defend, Settle_U_Attacker, MagAtkx, Settle_Immediately, "Damage - 749;0;0;0;0;0;0;0;0"),
            Row(3, Trigger_Attack, Settle_U_FriendMinHP, PhyDefx, Settle_Immediately, one),
            Row(4, Trigger_Defend, Settle_U_Friend, MagDefx, Settle_Immediately, one),
            Row(5, Trigger_Crit, Settle_U_Self, HPx, Settle_Immediately, one));
        // The friend is among the targets, but `SetDamage` allows only enemies, so it must not
        // count as attacked or as a defender.
        Strike(defs: [Enemy, second, friend]);
        int[] Of(EntityBase fighter) => [.. new[] { PhyAtkx, MagAtkx, PhyDefx, MagDefx, HPx }.Select(AttrOf(fighter).GetSimple)];
        // The second enemy has no defence and takes 1050 damage.
        Assert.Equal([0, 1 + 301, 0, 0, 0], Of(Hero));
        Assert.Equal([1, 0, 0, 1, 0], Of(Enemy));
        Assert.Equal([1, 0, 0, 1, 0], Of(second));
        Assert.Equal([0, 0, 1, 0, 0], Of(friend));
    }

    /// <summary>The limit of the first formula applies to the stolen HP, not to the attribute.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Changes_for_one_hit_are_taken_back_even_after_an_error(bool fails)
    {
        SetDamage();
        (AttrOf(Hero).Crit, AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodPro) = (1, 1, 300);
        (AttrOf(Enemy).PhyDefx, AttrOf(Enemy).ReflectOdd) = (5000, 1);
        // Slowing buffs can leave a speed below 0.
        (AttrOf(Enemy).MovingSpeedSafe, AttrOf(Enemy).MovingSpeedFight) = (300, -50);
        // These 700 join the 300 of the hero and the 2000 of the first formula, which makes 3000
        // ten-thousandths, or 30 %.
        Skill.ExtAttribute = [new(Section, [new ConfSkillArg_Attribute((int)SuckBloodPro, 0, 700)])];
        Use(Row(1, Trigger_Crit, Settle_U_Self, SuckBloodPro, Settle_Temporary, "2000;0;0;0;0;0;0;0;0;0;0;90;10000"),
            // The defence is set and restored without `PhyDefx`, which scales it.
            Row(2, Trigger_BeCrit, Settle_U_Self, PhyDef, Settle_Temporary, "50;0;0;0;0;0;0;0;0", Settle_Op_Equ),
            Row(4, Trigger_BeCrit, Settle_U_Self, MovingSpeedSafe, Settle_Temporary, "50;0;0;0;0;0;0;0;0", Settle_Op_Equ),
            Row(3, Trigger_BeCrit, Settle_U_Self, ReflectValue, Settle_Temporary,
                fails ? "none.x;0;0;0;0;0;0;0;0" : "7;0;0;0;0;0;0;0;0"));
        // The copies hold every simple attribute, so a change that isn't taken back shows up, even
        // one that the test doesn't name.
        var before = (Values(Hero), Values(Enemy));
        Hero.SetCurrHpValue(100);
        if (fails) Assert.Throws<ArgumentException>(() => Strike());
        // Without the limit 30 % of the damage would be stolen, far more than 90.
        else Strike(static hit => Assert.Equal((90, 7), (hit.DamageResults[0].Suck, hit.ExtDamageResults[0].Final)));
        Assert.Equal(before.Item1, Values(Hero));
        Assert.Equal(before.Item2, Values(Enemy));
    }

    [Fact]
    public void No_formula_heals_an_attacker_that_died_of_its_own_hit()
    {
        SetDamage();
        (AttrOf(Enemy).ReboundOdd, AttrOf(Enemy).ReboundValue) = (1, 9999);
        // The rebound of 9999 exceeds the 5000 HP of the hero. If this formula still ran on the
        // dead hero, 50 HP would be left instead of 0.
        Use(Row(1, Trigger_Attack, Settle_U_Self, CurrentHP, Settle_Immediately, "50;0;0;0;0;0;0;0;0"));
        Strike();
        Assert.Equal((true, 0), (Hero.IsDead, Hero.Hp));
    }

    [Fact]
    public void A_formula_gives_its_buff_unless_the_buff_has_no_row()
    {
        SetDamage();
        // The row with the unknown buff comes first, to show that its error doesn't keep the next
        // row from giving the burn.
        Use(Row(1, Trigger_Attack, Settle_U_Target, CurrentHP, Settle_Duration, "30;0;0;0;0;0;0;0;0", buffer: 999001),
            Row(2, Trigger_Attack, Settle_U_Target, CurrentHP, Settle_Duration, "30;0;0;0;0;0;0;0;0", buffer: BurnLevel));
        Strike();
        Assert.True(Enemy.HasBuffId(Burn));
        Assert.Single(LoggedErrors, static line => line.Contains("999001"));
    }

    [Theory]
    [InlineData(11000, true)]
    [InlineData(5500, false)]
    public void The_chance_of_a_buff_depends_on_both_fighters(int draw, bool isGiven)
    {
        // The chance is 5000 + 1000 - 500 = 5500.
        var (row, baseRow) = (new ConfigSerDataSkillBuff { ID = BurnLevel, Odd = 5000 }, BuffManager.Instance.GetBaseConf(Burn)!);
        AttrOf(Hero).SetComplex(BuffOdd, Burn, 1000);
        AttrOf(Enemy).SetComplex(UnBuffOdd, Burn, 500);
        // The attribute is a whole multiple, not ten-thousandths: 5500 becomes 11000.
        if (isGiven) AttrOf(Hero).SetComplex(SkillBuffOddAddx, SkillId, 1);
        // `Fixed` cuts a draw to one below the upper bound, so 11000 becomes 9999 of 10000 and
        // passes only because the chance has doubled to 11000. A draw of 5500 fails against 5500,
        // since it has to be below the chance.
        Engine.RandomSource.Use(new Fixed(draw));
        Assert.Equal(isGiven, ComputePipeline.PreConditionBuffer(Hero, Skill, Enemy, baseRow, row, 0, -1));
    }

    /// <summary>
    /// Replaces the table of formulas. The order matters: the rows must be in place before
    /// `Initialize`, and `Release` first drops what was built from the earlier ones.
    /// </summary>
    private static void Use(params ConfigSerDataFightFormula[] rows)
    {
        SetTable(rows);
        ComputePipeline.Release();
        ComputePipeline.Initialize();
    }
}
