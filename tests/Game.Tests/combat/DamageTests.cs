/*
 * Lets the hero strike and compares the damage with sums worked out by hand, from the plain
 * formula to armor, stolen HP, shared HP and links that pass damage on. Tests that strike call
 * SetDamage first for the base case, then change attributes, and Strike runs the hit and can hand
 * its context to a callback. The test of shared HP calls ComputePipeline directly instead. Shares
 * are parts of 10000.
 */
namespace Game.Tests.Combat;

/// <summary>
/// Damage worked out by hand. Without other terms an attack of 1000 meets a defence of 300, and 5 % of the attack are added:
/// 700 + 50.
/// </summary>
public sealed class DamageTests : HitTest
{
    /// <summary>
    /// Pairs terms for Read with the final damage. A critical hit multiplies by 1.5, and
    /// CritAddx=1000 makes that 1.6: 750 × 1.6 + 7 - 2 = 1205. A hit from behind doubles the
    /// damage, also on top of a critical one: 2250. The armor terms count once Hit reaches Unhit:
    /// 750 × 1.2 + 10 = 910. Formula 1 deals its argument and ignores critical hits, though
    /// DmgAddxSkill still raises it to 1100. Formula 2 takes a share of the present HP, here half
    /// of 3000.
    /// </summary>
    public static TheoryData<string, int> Table => new()
    {
        { "", 750 },
        // 1200 - 300 + 5 % of 1200.
        { "a.PhyAtkx=2000", 960 },
        // Of the defence 300 × 0.5 - 50 are left.
        { "a.UnPhyDefPro=5000 a.UnPhyDefValue=50", 950 },
        { "a.MagAtk=400 d.MagDef=500", 770 },
        { "a.PhyDmgAddx=1000 d.PhyDmgRed=25", 800 },
        // A hit does at least 1 damage.
        { "d.PhyDmgRed=9999", 1 },
        // An attacker one level below its target does 0.275 % less damage, ten or more levels below it 5 % less.
        { "a.level=19", 747 },
        { "a.level=10", 712 },
        { "a.level=1", 712 },
        { "a.level=30", 750 },
        { "a.Crit=1", 1125 },
        { "a.Crit=1 a.CritAddx=1000 a.CritAdd=7 d.UnCritAdd=2", 1205 },
        { "a.Crit=1 d.UnCritAddx=9000", 750 },
        { "a.BackHitAngleValue=181", 1500 },
        { "a.Crit=1 a.BackHitAngleValue=181", 2250 },
        // At least a tenth of the damage is left.
        { "d.DmgRedx=12000", 75 },
        { "a.DmgAddx=1000 d.DmgRedx=3000 a.DmgAdd=30 d.DmgRed=10", 620 },
        { "a.Hit=100 d.Unhit=100 a.ForArmorBreakDmgAddPro=2000 a.ForArmorBreakDmgAddValue=10", 910 },
        { "a.Hit=99 d.Unhit=100 a.ForArmorBreakDmgAddPro=2000 a.ForArmorBreakDmgAddValue=10", 750 },
        { "a.PveRoleAdd=100", 758 },
        { "a.DmgAddxSkill=2000", 900 },
        { "a.DouHurtOdd=1 a.DouHurtPro=5000 a.DouHurtValue=5", 1130 },
        { "a.DouHurtOdd=1", 750 },
        { "formula=1,1000", 1000 },
        { "formula=1,1000 a.Crit=1 a.DmgAddxSkill=1000", 1100 },
        { "formula=2,5000 d.CurrentHP=3000", 1500 },
    };

    [Theory]
    [MemberData(nameof(Table))]
    public void A_hit_does_exactly_this_damage(string terms, int damage)
    {
        // The base case has to come before Read, because a formula term replaces it.
        SetDamage();
        Read(terms);
        // Taken after the terms are in place, so a difference later on comes from the strike. The
        // strike may lower the HP but must leave the attributes of both fighters as they were.
        var before = (Values(Hero), Values(Enemy), Enemy.Hp);
        Strike(hit => Assert.Equal(damage, Assert.Single(hit.DamageResults).Final));
        Assert.Equal(before.Hp - damage, Enemy.Hp);
        Assert.Equal((before.Item1, before.Item2), (Values(Hero), Values(Enemy)), Same);

        // Arrays inside tuples are equal only if they are the same object, so their contents are
        // compared instead.
        static bool Same((int[], int[]) a, (int[], int[]) b) => a.Item1.SequenceEqual(b.Item1) && a.Item2.SequenceEqual(b.Item2);
    }

    [Fact]
    public void Attributes_for_a_race_or_power_depend_on_that_of_the_other_fighter()
    {
        SetDamage();
        (Hero.Charactor.mRace, Enemy.Charactor.mRace) = (1, 2);
        AttrOf(Hero).SetComplex(FightAttrId.SkillDmgAddx, SkillId, 2000);
        AttrOf(Hero).SetComplex(FightAttrId.RaceDmgAddx, 2, 1000);
        // Belongs to race 1, the hero's own, while the target has race 2. If it counted, the
        // damage would be far above 505.
        AttrOf(Hero).SetComplex(FightAttrId.RaceDmgAddx, 1, 9999);
        AttrOf(Enemy).SetComplex(FightAttrId.RaceDmgRed, 1, 40);
        AttrOf(Hero).SetComplex(FightAttrId.RaceDmgAdd, 2, 50);
        AttrOf(Enemy).SetComplex(FightAttrId.MonstDmgRedx, Hero.power, 5000);
        // 750 × 1.2 × 1.1 × 0.5 + 10.
        Strike(static hit => Assert.Equal(505, hit.DamageResults[0].Final));
    }

    [Fact]
    public void The_damage_that_the_attacker_took_is_dealt_once_to_all_targets()
    {
        SetDamage(formula: 3, argument: 5000);
        Skill.MaxClearValue = [1000, 100];
        AttrOf(Hero).ClearTransferDmgAddPro = 1000;
        Hero.IncreaseClearing(900);
        var second = AddMonster(Sprout, new Vector3(1, 0, 2));
        Give(second, new FightAttr { HP = 10000 });
        // Of the 900 at most 100 + a tenth of the 5000 HP count. A tenth is added, and half of the sum is dealt.
        Strike(static hit => Assert.Equal([330, 330], hit.DamageResults.Select(static result => result.Final)),
            defs: [Enemy, second]);
        // Both targets got the full 330, not a part of it, and the store is emptied once. The 300
        // above the limit of 600 are gone as well.
        Assert.Equal(0, Hero.ClearingValue);
    }

    [Fact]
    public void Armor_breaks_once_and_protected_armor_never()
    {
        SetDamage();
        Give(Enemy, new FightAttr { HP = 10000, Unhit = 50 });
        AttrOf(Hero).Hit = 50;
        // Protection is a counter, so the increase here needs its matching decrease below. While
        // it is above 0 the armor stays at 50, although Hit equals Unhit and would break it.
        Enemy.Charactor.mFreeUnhit++;
        Strike(static hit => Assert.Equal((false, false), Broken(hit)));
        Assert.Equal(50, Enemy.Armor);
        Enemy.Charactor.mFreeUnhit--;
        Strike(static hit => Assert.Equal((true, true), Broken(hit)));
        Assert.Equal(0, Enemy.Armor);
        // With the armor at 0 already, a further hit neither breaks it nor carries the flag.
        Strike(static hit => Assert.Equal((false, false), Broken(hit)));

        static (bool, bool) Broken(ComputeContext hit) =>
            (hit.DamageResults[0].FirstBreakArmor, hit.DamageResults[0].Has(FormulaConst.Damage_Flag_Armor));
    }

    [Fact]
    public void An_attacker_steals_HP_and_takes_rebounding_damage()
    {
        SetDamage();
        (AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodPro, AttrOf(Hero).SuckBloodValue) = (1, 1000, 5);
        (AttrOf(Enemy).ReboundOdd, AttrOf(Enemy).ReboundPro) = (1, 2000);
        (AttrOf(Enemy).ReflectOdd, AttrOf(Enemy).ReflectPro, AttrOf(Enemy).ReflectValue) = (1, 2000, 10);
        Hero.SetCurrHpValue(1000);
        Strike(static hit =>
        {
            var result = hit.DamageResults[0];
            // Stolen are 750 / 10 + 5. 750 / 5 rebound. 750 / 5 + 10 are reflected, and don't hurt the target.
            Assert.Equal((80, 150, 590), (result.Suck, result.Rebound, result.Final));
        });
        // The target loses 750 - 160 = 590, as the reflected part is taken off its damage. The
        // attacker pays both the rebound and the reflection.
        Assert.Equal((1000 + 80 - 150 - 160, 10000 - 590), (Hero.Hp, Enemy.Hp));

        // An attacker that died of its own hit is not revived by it.
        Hero.SetCurrHpValue(20);
        (AttrOf(Hero).SuckBloodValue, AttrOf(Enemy).ReboundValue) = (0, 5000);
        // The hero still steals a tenth of its damage from each target, so a second target brings
        // in more HP around its death. The result must stay at 0.
        var other = AddMonster(Sprout, new Vector3(1, 0, 2));
        Strike(defs: [Enemy, other]);
        Assert.Equal((true, 0), (Hero.IsDead, Hero.Hp));
    }

    [Theory]
    [InlineData(30, 25, 5, 0)]
    [InlineData(70, 45, 25, 0)]
    [InlineData(110, 60, 40, 10)]
    [InlineData(200, 90, 70, 40)]
    public void Entities_that_share_their_HP_end_up_as_equal_as_possible(int damage, int first, int second, int third)
    {
        // The damage goes to the members with the most HP until they are level with the next one.
        // With 70 the HP of 100, 80 and 50 become 55, 55 and 50; with 110 they become 40 each.
        var members = Enumerable.Range(0, 3).Select(static i => AddPlayer(10 + i, isEnemy: true, new Vector3(i, 0, 3))).ToArray();
        var (hps, gids) = (new[] { 100, 80, 50 }, members.Select(static member => member.gid).ToList());
        for (var i = 0; i < 3; i++)
        {
            Give(members[i], new FightAttr { HP = hps[i] });
            AttrOf(members[i]).SetSimple(FightAttrId.LifeShare, 1);
            var own = members[i].Charactor;
            (own.mTransfer, own.mTransferToLifeShare, own.mLifeShareMembers) = (gids[0], true, gids);
        }
        using var hit = ComputeProcesser.CreateContext(
            Hero, null, Skill, SkillBase, Section, default, default, DamageSourceType.None);
        // The damage is passed by reference and comes back as the first member's own part. The
        // parts of the others are in ExtDamageResults, where a member without an entry takes 0.
        ComputePipeline.ComputeDamageTransfer(hit, members[0], ref damage);
        int DamageOf(int i) => hit.ExtDamageResults.Find(result => result.Target == members[i])?.Final ?? 0;
        Assert.Equal((first, second, third), (damage, DamageOf(1), DamageOf(2)));
    }

    [Fact]
    public void The_link_with_the_highest_priority_takes_the_damage()
    {
        SetDamage();
        // The links are added in the order low, high, middle, so neither the first nor the last
        // one added has the highest priority, and the highest priority doesn't have the largest
        // share.
        var (low, high, middle) = (Link(1, 5000), Link(3, 2000), Link(2, 1000));
        var friends = Enumerable.Range(0, 3).Select(static i => AddPlayer(10 + i, isEnemy: true, new Vector3(i, 0, 3))).ToArray();
        foreach (var friend in friends) Give(friend, new FightAttr { HP = 10000, TransferDamageRed = 10 });
        TransferDamageHelper.Add(Enemy, friends[0].gid, low);
        TransferDamageHelper.Add(Enemy, friends[1].gid, high);
        TransferDamageHelper.Add(Enemy, friends[2].gid, middle);
        Strike();
        // The link takes a fifth of the 750. The enemy keeps 600, and the friend loses 150 - 10 =
        // 140.
        Assert.Equal((9400, 9860), (Enemy.Hp, friends[1].Hp));
        TransferDamageHelper.Remove(Enemy, friends[1].gid, high);
        Strike();
        // Now the middle link takes a tenth: 675 stay with the enemy, and the friend loses 75 - 10
        // = 65.
        Assert.Equal((9400 - 675, 9935), (Enemy.Hp, friends[2].Hp));
        TransferDamageHelper.Remove(Enemy, friends[2].gid, middle);
        TransferDamageHelper.Remove(Enemy, friends[0].gid, low);
        Strike();
        // The low link was never the highest while a strike fell, so its friend is unhurt. With no
        // link left the enemy takes the full 750.
        Assert.Equal((9400 - 675 - 750, 10000), (Enemy.Hp, friends[0].Hp));

        static ConfigSerDataSkillBuff Link(int priority, int ratio) => new() { Args = [ratio, priority, 0] };
    }

    /// <summary>"a." stands for the hero, who attacks, and "d." for the enemy. Other attributes stay as they are.</summary>
    private void Read(string terms)
    {
        // The terms change copies, which Give puts in place after the last term. Attributes that
        // no term names keep the values of the base case.
        var (hero, enemy) = (new FightAttr(AttrOf(Hero)), new FightAttr(AttrOf(Enemy)));
        var hp = 0;
        foreach (var term in terms.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, value) = (term.Split('=')[0], term.Split('=')[1]);
            // The first character is the formula, a single digit, and the argument begins after
            // the comma: "2,5000" gives 2 and 5000.
            if (name == "formula") SetDamage(value[0] - '0', int.Parse(value[2..]));
            else if (name == "a.level") Hero.Charactor.mLevel = int.Parse(value);
            else if (name == "d.CurrentHP") hp = int.Parse(value);
            else (name[0] == 'a' ? hero : enemy).SetSimple(name[2..], int.Parse(value));
        }
        Give(Hero, hero);
        Give(Enemy, enemy);
        // The present HP are set last, so that giving the attributes can't overwrite them. An hp
        // of 0 means that no term asked for it.
        if (hp > 0) Enemy.SetCurrHpValue(hp);
    }
}
