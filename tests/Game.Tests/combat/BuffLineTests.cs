/*
 * Runs a table of buff kinds, each with a probe that returns one number and the numbers expected
 * before, during and after the buff. Run builds a fresh victim and friend, sets up the hero, calls
 * the probe, gives the buff, calls it again, ends the buff and calls it a third time. Probes are
 * not passive: many strike, kill or let time pass, and then restore what the next reading depends
 * on. They reach the fighters through fields that Run assigns, so none may be called earlier. The
 * hero and the enemy outlive a run, so Run resets them or cleans them up.
 */
namespace Game.Tests.Combat;

/// <summary>
/// For each kind of buff a value that it changes: before, during and after the buff. The bearer has 10000 HP, 1000 MP, 1000 armor
/// and a defence of 300, so that a hit by the hero does 750 damage. Where a buff changes hits by its bearer, the bearer is the
/// hero.
/// </summary>
public sealed class BuffLineTests : BuffTest
{
    private const int Sprouts = 4;

    /// <summary>
    /// Other buffs are told to give this one, and Granted or Has then looks for it as proof that
    /// they acted.
    /// </summary>
    private static readonly int Mark = BuffOf(BuffTypeEnum.Stealth);

    private readonly Line[] lines;
    /// <summary>
    /// The hero or the victim of the current run, as the line's IsHero says.
    /// </summary>
    private EntityBase bearer = null!;
    /// <summary>
    /// A second player on the victim's side: it gives some buffs, owns the hero, and dies or gains
    /// HP for some probes.
    /// </summary>
    private EntityBase friend = null!;

    /// <summary>The hero's target.</summary>
    private EntityBase target = null!;
    /// <summary>
    /// The count of entities taken before the buff, so that the line for summoning sees only the
    /// newcomers.
    /// </summary>
    private int crowd;

    /// <summary>
    /// The probes capture this object and not the fighters, so the table can be built while those
    /// fields are still null.
    /// </summary>
    public BuffLineTests()
    {
        // Many rates are parts of 10000. CommonValue with 1000 and 50 turns an attack of 500 into
        // 500 + 50 + 50 = 600, and a transfer of 2000 takes a fifth off 750 and leaves 600. DuBao
        // brings forward a poison of 100 each 500 ms for 4000 ms, so 8 * 100 = 800.
        // OpenTemporaryHp gives 2000 + 100, and the bearer's own TemporaryHpValue adds 100 more.
        // In results of Abilities, 110 means that only casting is blocked.
        lines =
        [
            new(BuffTypeEnum.Stun, [], Abilities, 111, 0),
            new(BuffTypeEnum.SuperArmor, [], () => bearer.IsSuperArmor ? 1 : 0, 0, 1),
            new(BuffTypeEnum.Invincible, [], Hit, 750, 0),
            new(BuffTypeEnum.HpOverTime, [-20000, 0, -100, 500], NextLoss, 0, 1100) { Extra = [1000] },
            new(BuffTypeEnum.Stealth, [], Has(BuffTypeEnum.Stealth), 0, 1),
            new(BuffTypeEnum.PullMonsters, [5000, 5000, 0, 0, 0], () => Moved(Enemy), 0, 100),
            new(BuffTypeEnum.YaoShengJue, [], Has(BuffTypeEnum.YaoShengJue), 0, 1),
            new(BuffTypeEnum.QingXinJue, [100, 200], () => bearer.Charactor.mNegativeBuffTimeRedValue, 0, 200),
            new(BuffTypeEnum.BulletPullMonsters, [0, 5000, 6000, 0], () => Moved(bearer), 0, 100),
            new(BuffTypeEnum.PassiveSummon, [Sprouts, 2, 4, 1, 3000], () => Crowd() - crowd, 0, 2, 2),
            new(BuffTypeEnum.DuoDuoYiShan, [1, 5, 0, 0, 1000], Hit, 750, 825, IsHero: true),
            new(BuffTypeEnum.SkillCD, [Wave, 5000, 500], () => Cooldown(Wave), 4000, 2000, IsHero: true),
            new(BuffTypeEnum.Rebirth, [10, -1, -1, 5000, 0, 0], () => friend.IsDead ? 0 : friend.Hp, 0, 5000, 5000) { Prepare = () => friend.Kill() },
            new(BuffTypeEnum.Bind, [], Abilities, 111, 11),
            new(BuffTypeEnum.Freeze, [], Abilities, 111, 0),
            new(BuffTypeEnum.Burn, [0, 0, 0, 100, 500], NextLoss, 0, 100),
            new(BuffTypeEnum.Poison, [0, 100, 0, 100, 500], NextLoss, 0, 200),
            new(BuffTypeEnum.Silence, [], Abilities, 111, 110),
            new(BuffTypeEnum.Disarm, [], Abilities, 111, 110),
            new(BuffTypeEnum.Petrify, [], Abilities, 111, 0),
            new(BuffTypeEnum.Hypnosis, [], Abilities, 111, 0),
            new(BuffTypeEnum.DamageTransfer, [2000, 1, 0], Hit, 750, 600) { IsFromFriend = true },
            new(BuffTypeEnum.OpenTemporaryHp, [2000, 100], () => bearer.TemporaryHp, 0, 2200),
            new(BuffTypeEnum.KuangShenShiXue, [(int)FightAttrId.DelayDmgPro], Hit, 750, 0),
            new(BuffTypeEnum.SkillChange, [Wave, Whirl], () => bearer.GetMapSkillId(Wave), Wave, Whirl, IsHero: true),
            new(BuffTypeEnum.HitCountTrigger, [], Has(BuffTypeEnum.HitCountTrigger), 0, 1),
            new(BuffTypeEnum.KuangRen, [], Has(BuffTypeEnum.KuangRen), 0, 1),
            new(BuffTypeEnum.Infect, [Mark], Has(BuffTypeEnum.Stealth), 0, 1, 1) { Prepare = () => Give(Enemy, BuffTypeEnum.Stealth), IsJumping = true },
            new(BuffTypeEnum.DuBao, [0, 1, 3000, 0, 0, 1, 0], Lost, 0, 800, 800) { Prepare = () => Give(bearer, BuffTypeEnum.Poison, 4000, 0, 0, 0, 100, 500) },
            new(BuffTypeEnum.BuffIntensify, [(int)BuffTypeEnum.Poison, 5000, 0, 2000], NextLoss, 200, 240)
            {
                Prepare = () => Give(bearer, BuffTypeEnum.Poison, 0, 0, 0, 0, 200, 500),
            },
            new(BuffTypeEnum.BanMotion, [1, 1], Abilities, 111, 1),
            new(BuffTypeEnum.CommonValue, [(int)FightAttrId.PhyAtk, 1000, 50], Attribute(FightAttrId.PhyAtk), 500, 600),
            new(BuffTypeEnum.Skill_TianShenShouHu, [Wave, 0, 1000], () => bearer.TemporaryHp, 0, 100),
            new(BuffTypeEnum.Skill_KuangNu, [Wave, 0, 1000], () => Cooldown(Wave), 4000, 3000, IsHero: true),
            new(BuffTypeEnum.SkillCommon_FangZhuanGong, [5000, 100, 5000, -1, -1, -1], Attribute(FightAttrId.PhyDef), 300, 50),
            new(BuffTypeEnum.Skill_XuanFengZhan, [], () => bearer.MoveSpeed, 500, 150),
            new(BuffTypeEnum.Skill_WuJianLianYu, [0, 0, 500, 3, 1, 3000, 0, 0], () => Hurts(Enemy), 0, 1),
            new(BuffTypeEnum.Skill_FaZhenShangHai, [0, 1, 0, 500], () => Hurts(bearer), 0, 1),
            new(BuffTypeEnum.Skill_ShenYou, [3000, 5], HpAfterDeath, 0, 3005),
            new(BuffTypeEnum.Skill_JiuShu, [10, -1, -1, -1, 0, 1000, 50], HealingByDeath, 0, 1050),
            new(BuffTypeEnum.Skill_JinChuShangHai, [1], () => Lost() > 0 ? 1 : 0, 0, 1, 1),
            new(BuffTypeEnum.Skill_BingHuanHuiJia, [5000, 100, 0, 0], () => bearer.Armor, 100, 710, 710) { Prepare = () => bearer.SetArmor(-900) },
            new(BuffTypeEnum.Skill_JueDuiLingDu_ShuXingZhuanYi, [(int)FightAttrId.PhyAtk, (int)FightAttrId.MagAtk], Attribute(FightAttrId.MagAtk), 0, 1000),
            new(BuffTypeEnum.Skill_ZiTai, [5000, Wave], () => bearer.MaxMp, 1000, 500),
            new(BuffTypeEnum.Skill_Passive_JianRen, [], () => After(Hit, Speed), 500, 600),
            new(BuffTypeEnum.Skill_Passive_JingZhun, [], Hit, 750, 825, IsHero: true),
            new(BuffTypeEnum.Skill_Passive_XuLiQiangHua, [200], Hit, 750, 765, IsHero: true),
            new(BuffTypeEnum.Skill_Passive_MoWangJiangLin, [SkillId, 1000, 50], TakenMp, 0, 135, IsHero: true),
            new(BuffTypeEnum.Pet_A_ChuanCi, [10000, 5000, 0], Hit, 750, 900, IsHero: true),
            new(BuffTypeEnum.Pet_A_ChongDie, [10000, 1000], SecondHit, 750, 825, IsHero: true),
            new(BuffTypeEnum.Pet_A_SheHun, [300, 1000], () => After(DeathOfAnother, Attribute(FightAttrId.DmgAddx)), 0, 300),
            new(BuffTypeEnum.Pet_A_TanLanWangZhe, [2, 1000], SecondHit, 750, 825, IsHero: true),
            new(BuffTypeEnum.Pet_A_QiShang, [10000, 2000, 100, 3000], Hit, 750, 900, IsHero: true),
            new(BuffTypeEnum.Pet_A_ZhiSi, [10000, -5, 5, 10000], Hit, 750, 10000, IsHero: true),
            new(BuffTypeEnum.Pet_A_JueDiFanJi, [10000, 1000, 0], SurvivesFatalHit, 0, 1),
            new(BuffTypeEnum.Pet_A_PoJia, [10000, 1000, 50], TakenArmor, 0, 150, IsHero: true),
            new(BuffTypeEnum.Pet_A_ChongJi, [10000, 1, 1000], TakenArmor, 0, 100, IsHero: true),
            new(BuffTypeEnum.Pet_A_XiaoLing, [0, 1000, 50], TakenMp, 0, 135, IsHero: true),
            new(BuffTypeEnum.Pet_A_NiJi, [1, 1, 50], Hit, 750, 1550, IsHero: true) { Prepare = () => Give(target, BuffTypeEnum.Stealth) },
            new(BuffTypeEnum.Pet_A_ChongSheng, [3000, 5], HpAfterDeath, 0, 3005),
            new(BuffTypeEnum.Pet_A_BeiFen, [1000, 0, 0, 0, 10, 0, 0], () => WithoutMaster(Attribute(FightAttrId.DmgAddx)), 0, 1000),
            new(BuffTypeEnum.Pet_A_BaTi, [0, 100], () => WithoutMaster(Attribute(FightAttrId.PhyDef)), 300, 200),
            new(BuffTypeEnum.Pet_A_JianDing, [], () => WithoutMaster(CanBeStunned), 1, 0),
            new(BuffTypeEnum.Pet_A_BaoZou, [1000, 50], () => After(MasterIsBorn, Speed), 500, 600),
            new(BuffTypeEnum.Pet_A_BaoFu1, [1000, 0], () => After(HeroIsHitCritically, Hit), 750, 825, IsHero: true),
            new(BuffTypeEnum.Pet_A_JingXin, [10000, 1], StunAfterHit, 1, 0),
            new(BuffTypeEnum.Pet_A_XingYun, [10000, 2500], Hit, 750, 562),
            new(BuffTypeEnum.Pet_A_XiShou, [10000, 1, 500], Hit, 750, 250),
            new(BuffTypeEnum.Pet_A_LongXin, [500, 0, 1000], () => { bearer.SetCurrHpValue(5000); return -NextLoss(); }, 0, 1000),
            new(BuffTypeEnum.Pet_A_HaoRenTianXing, [10000, 0, 100], AggroOfHit, 750, 650, IsHero: true),
            new(BuffTypeEnum.Pet_A_QuanMinGongDi, [10000, 0, 100], AggroOfHit, 750, 850, IsHero: true),
            new(BuffTypeEnum.Pet_A_TouXi, [10000], Rebound, 70, 0, IsHero: true),
            new(BuffTypeEnum.Pet_B2_XianJi, [10000, 1000], () => Gained(Hero, Hit), 0, 500),
            new(BuffTypeEnum.Pet_B2_ShiSha, [1000, 0], () => Gained(friend, FatalHit), 0, 1000, IsHero: true),
            new(BuffTypeEnum.Pet_B6_WuXieKeJi, [2, 10000, 1000, 50], GainedArmor, 0, 150),
            new(BuffTypeEnum.Skill_Passive_ShiJiChuFa, [2, 1, 1, Mark, 1], () => Granted(bearer, Hit), 0, 1),
            new(BuffTypeEnum.Skill_Passive_PetEvent, [3, 2, Mark, 1], () => Granted(Hero, HpAfterDeath), 0, 1),
            new(BuffTypeEnum.Talisman_PanGuFu, [0, 2000, 8000, 1000, (int)FightAttrId.PhyAtk, 0, 10], AttackAtHalfHp, 500, 530),
            new(BuffTypeEnum.Talisman_FuXiQin, [2, 1, 0, 0, 1, Mark, 1], () => Granted(bearer, Hit), 0, 1),
            new(BuffTypeEnum.Talisman_ShenNongDing, [1000, 50], () => bearer.Charactor.CurCounteractHp, 0, 1050),
            new(BuffTypeEnum.Talisman_KongTongYin, [2, 3, 10000, 2, -5, 50], GainedArmor, 0, 49),
            new(BuffTypeEnum.Talisman_KunLunJing, [], TakenArmorOfStrongHit, 100, 0),
            new(BuffTypeEnum.Talisman_NvWaShi, [9, 10000, 3000, 5], HpAfterDeath, 0, 3005),
            new(BuffTypeEnum.HitBack, [0, 0, 3000, 0, 2000, 0, 500], () => bearer.IsHitBacking() ? 1 : 0, 0, 1) { LastsItsTime = true },
            new(BuffTypeEnum.Settle, [], NextLoss, 0, 30) { IsSettling = true },
            new(BuffTypeEnum.EnterFightProtect, [], Hit, 750, 0),
        ];
    }

    /// <summary>Each buff ends by removal and by its bearer's death. Some buffs act only once; their change stays.</summary>
    [Fact]
    public void Each_kind_of_buff_changes_its_value_until_it_ends()
    {
        var wrong = new List<string>();
        foreach (var line in lines)
        {
            foreach (var dies in new[] { false, true })
            {
                // The run with a death is left out where the value is not expected to return, and
                // where Prepare has set up something that the death could disturb.
                if (dies && (line.After != line.Before || line.Prepare is not null)) continue;
                try
                {
                    var found = Run(line, dies);
                    var expected = (line.Before, line.During, line.After);
                    if (found != expected) wrong.Add($"{line.Kind}{(dies ? ", dying" : "")}: {found} in place of {expected}");
                }
                catch (Exception fault)
                {
                    // A probe that throws is noted like a wrong value, so the remaining lines
                    // still run.
                    wrong.Add($"{line.Kind}: {fault}");
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    /// <summary>
    /// The order matters: owners and attributes come before Prepare, and Prepare before the first
    /// reading, so that what it sets up is part of the value before. The probe is called exactly
    /// three times, and each call may advance the clock.
    /// </summary>
    private (int Before, int During, int After) Run(Line line, bool dies)
    {
        // These reuse the objects of the entities that the last run removed.
        var victim = AddPlayer(5, isEnemy: true, new Vector3(0, 0, 4));
        friend = AddPlayer(6, isEnemy: true, new Vector3(2, 0, 4));
        bearer = line.IsHero ? Hero : victim;
        target = victim;
        // The hero is kept from run to run, so its attributes are set again each time.
        Give(Hero, new FightAttr
        {
            HP = 5000,
            Magic = 1000,
            Unhit = 1000,
            PhyAtk = 1000,
            MovingSpeedFight = 500,
            PoisonBombSettlePro = 10000,
            HitOnlyOneDmgAddPro = 1000,
        });
        foreach (var (id, value) in new[] { (FightAttrId.SkillPerDistance, 1000), (FightAttrId.SkillPerDistanceDmgAddPro, 100) })
            AttrOf(Hero).SetComplex(id, SkillId, value);
        AttrOf(Hero).SetComplex(FightAttrId.SkillSceneBuffInOutDmgValue, Wave, 1);
        // Counts in the line for Skill_BingHuanHuiJia: 100 armor + 500 + 100 + these 10 = 710.
        AttrOf(Hero).SetSimple(FightAttrId.ArmorReturnValue, 10);
        foreach (var fighter in new[] { victim, friend })
        {
            Give(fighter, new FightAttr
            {
                HP = 10000,
                Magic = 1000,
                Unhit = 1000,
                PhyDef = 300,
                PhyAtk = 500,
                MovingSpeedFight = 500,
                TemporaryHpValue = 100,
                DelayDmgPro = 5000,
                Skill6MovingReturnPro = 3000,
                OnhitMovingSpeedAddOdd = 10000,
                OnhitMovingSpeedAddPro = 2000,
                OnhitMovingSpeedAddTime = 60000,
            });
            fighter.Charactor.mLevel = 20;
        }
        // Makes a chain: the hero is the master of the victim, and the friend is the master of the
        // hero. WithoutMaster and MasterIsBorn rely on the first link.
        victim.entityData.ownerId = Hero.gid;
        Hero.entityData.ownerId = friend.gid;
        Enemy.SetCurrHpValue(10000);
        SetDamage();
        // Lets half a second pass, so it also gives the new fighters time before anything is
        // measured.
        crowd = Crowd();
        line.Prepare?.Invoke();
        var before = line.Value();
        var giver = line.IsFromFriend ? friend : Hero;
        var data = DataOf(line.Kind, giver, line.Args);
        // A jumping buff is told which entity it comes from and with which skill. That is the
        // enemy, to whom the line's Prepare gave the mark.
        data.ExtraArgs = line.IsJumping ? [Enemy, data.Skill!] : line.Extra;
        if (line.IsSettling)
        {
            // Stands in for what a formula would have worked out: 30 HP each 500 ms, the loss that
            // the line expects from NextLoss.
            data.FormulaResult = new FightFormulaResult
            {
                Config = Row(1, 0, 0, FightAttrId.CurrentHP, 0, "", operation: 1),
                Effect = 30,
                Freq = 500,
                Time = 60000,
            };
        }
        bearer.AttackBuffer(giver, data);
        var during = line.Value();
        // LastsItsTime is checked first, so such a line waits for its buff to run out in both
        // runs.
        if (line.LastsItsTime) StepSeconds(3);
        else if (dies) DieAndRevive();
        else bearer.RemoveBuffByConfigId(BuffOf(line.Kind));
        StepFrames(1, Frame);
        var after = line.Value();
        // The hero and the enemy stay for the next line, so marks and poison must not stay on
        // them. The victim and the friend are removed altogether.
        foreach (var buff in new[] { BuffTypeEnum.Stealth, BuffTypeEnum.Poison })
            foreach (var fighter in new[] { Hero, Enemy }) fighter.RemoveBuffByConfigId(BuffOf(buff));
        Field.RemoveEntity(victim);
        Field.RemoveEntity(friend);
        // Lets the removal go through before the next run adds players with the same numbers.
        StepFrames(1, Frame);
        return (before, during, after);
    }

    /// <summary>
    /// The first number after the kind is the duration and only the rest are arguments: 4000, 0, 0,
    /// 0, 100, 500 means 4000 ms and five arguments.
    /// </summary>
    private void Give(EntityBase fighter, BuffTypeEnum kind, int duration = 0, params int[] args)
    {
        var data = DataOf(kind, Hero, args);
        data.Duration = duration;
        fighter.AttackBuffer(Hero, data);
    }

    /// <summary>
    /// Returns a function, so the bearer is looked up at each reading and not when the table is
    /// built.
    /// </summary>
    private Func<int> Has(BuffTypeEnum kind) => () => bearer.HasBuffState((int)kind) ? 1 : 0;

    private Func<int> Attribute(FightAttrId id) => () => AttrOf(bearer).GetSimple(id);

    /// <summary>
    /// The first probe is called only for its effect and its result is dropped.
    /// </summary>
    private static int After(Func<int> first, Func<int> then)
    {
        first();
        return then();
    }

    /// <summary>Whether the bearer can move, turn and cast.</summary>
    private int Abilities() =>
        (bearer.CanMoveUnderBuff() ? 100 : 0) + (bearer.CanRotateUnderBuff() ? 10 : 0)
        + (bearer.CanUseSkillUnderBuff(Wave) ? 1 : 0);

    /// <summary>
    /// Seconds become whole milliseconds; rounding keeps a small floating point error from failing
    /// the comparison. The bearer must have the skill.
    /// </summary>
    private int Cooldown(int skill) => (int)MathF.Round(bearer.GetSkill(skill, useMap: false)!.CDTime * 1000);

    private int Crowd()
    {
        // Summoned entities need time to appear before they are counted.
        StepSeconds(0.5f);
        return EntityManager.Instance.GetUpdateEntity(-1, -1, -1, Hero.gid, Hero.camp).Count;
    }

    private int Lost() => bearer.MaxHp - bearer.Hp;

    /// <summary>The HP that the bearer loses next.</summary>
    private int NextLoss() => NextLoss(bearer);

    /// <summary>
    /// Stops at the first change, so it measures a single tick: a poison of 200 each 500 ms gives
    /// 200. It gives 0 if nothing happens within 45 frames, and a negative number if HP rises,
    /// which the line for Pet_A_LongXin turns around.
    /// </summary>
    private static int NextLoss(EntityBase fighter)
    {
        var before = fighter.Hp;
        for (var i = 0; i < 45 && fighter.Hp == before; i++) StepFrames(1, Frame);
        return before - fighter.Hp;
    }

    /// <summary>
    /// For buffs where only the fact of a loss is checked, not its size. Healing counts as 0.
    /// </summary>
    private static int Hurts(EntityBase fighter) => NextLoss(fighter) > 0 ? 1 : 0;

    /// <summary>The distance that the entity moves in a fifth of a second, in hundredths of a unit.</summary>
    private static int Moved(EntityBase fighter)
    {
        // Puts the entity at a fixed point first, so earlier movement does not count. Height is
        // dropped from the distance, and a result of 100 is one unit.
        fighter.position = new Vector3(0, 0, 3);
        StepSeconds(0.19f);
        return (int)MathF.Round(100 * (fighter.position with { Y = 0 } - new Vector3(0, 0, 3)).Length());
    }

    private int Speed() => bearer.MoveSpeed;

    private int Hit() => Hit(null);

    /// <summary>
    /// Place, HP and armor are restored first, so that two hits in a row can be compared. The loss
    /// is read before Revive fills the HP up again; a hit that kills counts as all of MaxHp. Armor
    /// is not restored afterwards, which TakenArmor needs. The callback is handed on to Strike.
    /// </summary>
    private int Hit(Action<ComputeContext>? look)
    {
        target.position = new Vector3(0, 0, 4);
        target.SetCurrHpValue(target.MaxHp);
        target.SetArmor(target.MaxArmor);
        Strike(look, defs: target);
        var lost = target.MaxHp - target.Hp;
        Revive(target);
        return lost;
    }

    /// <summary>
    /// For buffs that grow with each hit: the first one builds the bonus up, and the second shows
    /// 825 in place of 750.
    /// </summary>
    private int SecondHit() => After(Hit, Hit);

    /// <summary>
    /// With 1 HP left the hit kills. The 0 only fits the signature; the effect is read elsewhere,
    /// for example by Gained from the friend's HP.
    /// </summary>
    private int FatalHit()
    {
        target.SetCurrHpValue(1);
        Strike(defs: target);
        Revive(target);
        return 0;
    }

    /// <summary>The hit itself gives the target 15 MP.</summary>
    private int TakenMp()
    {
        target.SetCurrMpValue(1000);
        Hit();
        // A buff that takes 10% of 1000 MP and 50 more removes 150, and the 15 that the hit gives
        // back leave 135. Without a buff the target is already full, so the result is 0.
        return 1000 - target.Mp;
    }

    private int TakenArmor()
    {
        Hit();
        return target.MaxArmor - target.Armor;
    }

    private int TakenArmorOfStrongHit()
    {
        // Makes the hit cost 100 armor even without a buff. It is set back to 0 because later
        // probes use the same hero.
        AttrOf(Hero).Hit = 100;
        var lost = TakenArmor();
        AttrOf(Hero).Hit = 0;
        return lost;
    }

    private int AggroOfHit()
    {
        var aggro = 0;
        // Hit returns only the lost HP, so the aggro is picked out of the context by the callback.
        Hit(hit => aggro = hit.DamageResults[0].Aggro);
        return aggro;
    }

    private int Rebound()
    {
        (AttrOf(target).ReboundOdd, AttrOf(target).ReboundValue) = (1, 70);
        var before = Hero.Hp;
        Hit();
        AttrOf(target).ReboundOdd = 0;
        return before - Hero.Hp;
    }

    /// <summary>
    /// Turns the roles around, with the target striking the hero. Crit is raised for this one hit
    /// only, so the hits that follow are normal again.
    /// </summary>
    private int HeroIsHitCritically()
    {
        AttrOf(target).Crit = 1;
        using var hit = ComputeProcesser.CreateContext(
            target, null, Skill, SkillBase, Section, target.position, target.forward, DamageSourceType.None);
        ComputeProcesser.ProcessLocal(hit, [Hero]);
        AttrOf(target).Crit = 0;
        return 0;
    }

    /// <summary>
    /// The stun goes on before the hit, so the result tells whether being hit frees the bearer. It
    /// is removed in either case, so the next reading starts without it.
    /// </summary>
    private int StunAfterHit()
    {
        Give(bearer, BuffTypeEnum.Stun);
        Hit();
        var left = bearer.IsDizzy ? 1 : 0;
        bearer.RemoveBuffByConfigId(BuffOf(BuffTypeEnum.Stun));
        return left;
    }

    private int SurvivesFatalHit()
    {
        // Far below the 750 that a hit does, so the target lives only if a buff prevents its
        // death.
        target.SetCurrHpValue(100);
        Strike(defs: target);
        var survives = target.IsDead ? 0 : 1;
        Revive(target);
        return survives;
    }

    /// <summary>
    /// Gives 0 for a bearer that stays dead, or the HP with which a buff brought it back: 30% of
    /// 10000 and 5 more make 3005. The bearer is then filled up in either case.
    /// </summary>
    private int HpAfterDeath()
    {
        bearer.Kill();
        var hp = bearer.IsDead ? 0 : bearer.Hp;
        Revive(bearer);
        return hp;
    }

    /// <summary>A revived bearer is born again, which takes a while.</summary>
    private void DieAndRevive()
    {
        HpAfterDeath();
        StepSeconds(1.5f);
    }

    private int HealingByDeath()
    {
        // Starts at 5000 so that there is room to heal; the result is what the enemy gained when
        // the bearer died.
        Enemy.SetCurrHpValue(5000);
        HpAfterDeath();
        return Enemy.Hp - 5000;
    }

    private int DeathOfAnother()
    {
        friend.Kill();
        Revive(friend);
        return 0;
    }

    /// <summary>
    /// The value is read while the hero is still dead, and the hero is revived before the next
    /// reading.
    /// </summary>
    private int WithoutMaster(Func<int> value)
    {
        Hero.Kill();
        var found = value();
        Revive(Hero);
        return found;
    }

    /// <summary>
    /// Only sends the event, which is enough for a buff that listens for the birth of its bearer's
    /// master.
    /// </summary>
    private int MasterIsBorn()
    {
        CoreDispatcher.Dispatch(CoreEvent.ENTITY_BORN, Hero);
        return 0;
    }

    /// <summary>
    /// Asks whether a stun would be accepted without giving one, so nothing has to be undone.
    /// </summary>
    private int CanBeStunned() =>
        bearer.BuffCtrl!.CanAttackBuff(BuffManager.Instance.GetBaseConf(BuffOf(BuffTypeEnum.Stun))!) ? 1 : 0;

    /// <summary>
    /// Starts from 1000 HP, which leaves room below the maximum: 10% of the hero's 5000 HP shows as
    /// 500. A loss gives a negative number.
    /// </summary>
    private static int Gained(EntityBase fighter, Func<int> action)
    {
        fighter.SetCurrHpValue(1000);
        action();
        return fighter.Hp - 1000;
    }

    private int GainedArmor()
    {
        // SetArmor adds to the present armor, so this brings it to exactly 100 from any start:
        // with 1000, it passes -900.
        Hero.SetArmor(100 - Hero.Armor);
        Hit();
        return Hero.Armor - 100;
    }

    /// <summary>
    /// Takes the mark away after looking, so that a later reading finds it only if the buff gave it
    /// once more.
    /// </summary>
    private static int Granted(EntityBase fighter, Func<int> action)
    {
        action();
        var has = fighter.HasBuffId(Mark) ? 1 : 0;
        fighter.RemoveBuffByConfigId(Mark);
        return has;
    }

    /// <summary>
    /// The buff needs frames to notice a change of HP, both on the way down and on the way back.
    /// Half of 10000 is three steps of 1000 below the 8000 in the arguments, and three times 10
    /// turns 500 into 530.
    /// </summary>
    private int AttackAtHalfHp()
    {
        bearer.SetCurrHpValue(5000);
        StepFrames(2, Frame);
        var attack = AttrOf(bearer).PhyAtk;
        bearer.SetCurrHpValue(10000);
        StepFrames(2, Frame);
        return attack;
    }

    /// <summary>
    /// A dead fighter has to be born again, while for a living one it is enough to set the HP.
    /// </summary>
    private static void Revive(EntityBase fighter)
    {
        if (fighter.IsDead) fighter.Rebirth(fighter.MaxHp);
        else fighter.SetCurrHpValue(fighter.MaxHp);
    }

    private sealed record Line(
        BuffTypeEnum Kind, int[] Args, Func<int> Value, int Before, int During, int After, bool IsHero = false)
    {
        /// <summary>
        /// Used when only two numbers are given: the value after the buff is then the one from
        /// before it. Lines with a third number reach the primary constructor.
        /// </summary>
        public Line(BuffTypeEnum kind, int[] args, Func<int> value, int before, int during, bool IsHero = false)
            : this(kind, args, value, before, during, before, IsHero) { }

        /// <summary>Called before the value is read for the first time.</summary>
        public Action? Prepare { get; init; }

        /// <summary>
        /// Passed on as the buff's ExtraArgs; ignored when IsJumping is set.
        /// </summary>
        public object[]? Extra { get; init; }

        /// <summary>
        /// The friend gives the buff in place of the hero.
        /// </summary>
        public bool IsFromFriend { get; init; }

        public bool IsJumping { get; init; }

        /// <summary>
        /// The buff is left to run out over 3 seconds, neither removed nor ended by a death.
        /// </summary>
        public bool LastsItsTime { get; init; }

        public bool IsSettling { get; init; }
    }
}
