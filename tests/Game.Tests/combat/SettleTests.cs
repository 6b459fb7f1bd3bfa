/*
 * Checks how the results of a hit reach HP, shields, buffs, numbers and effects. With `SetDamage`
 * one hit on `Enemy` costs 750 of its 10000 HP, and the expected HP follow from that. Tests strike
 * through the inherited `Strike`, or build a context for `ComputeProcesser` themselves when they
 * need to set an effect or a damage source. `Hook` records the calls that `CustomProcesser` makes;
 * that is a shared instance, so tests take their hooks out again.
 */
namespace Game.Tests.Combat;

/// <summary>How the results of a hit are applied, also when entities die or leave the scene meanwhile.</summary>
public sealed class SettleTests : HitTest
{
    /// <summary>
    /// Looked for in the log as `/30003`, which tells whether stolen HP were shown.
    /// </summary>
    private const int StolenLife = 30003;

    [Theory]
    [InlineData(30, 0, 720)]
    [InlineData(750, 0, 0)]
    [InlineData(900, 150, 0)]
    public void A_shield_takes_what_it_can(int shield, int left, int lost)
    {
        // The hit of 750 uses up the shield first: 30 leaves 720 to lose, 750 nothing, and 900
        // keeps 150.
        SetDamage();
        Enemy.Charactor.CurCounteractHp = shield;
        Strike(static hit => Assert.True(hit.DamageResults[0].Has(FormulaConst.Damage_Flag_Counteract)));
        Assert.Equal((left, 10000 - lost), (Enemy.Charactor.CurCounteractHp, Enemy.Hp));
    }

    /// <summary>Since HP change only later, no stolen HP are shown either.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_deferred_hit_changes_and_steals_no_HP_yet(int mode, bool settles)
    {
        SetDamage();
        Skill.SettleArgs = [new(Section, new ConfSkillArg_Settle(mode, 0))];
        (AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodValue) = (1, 10);
        var calls = 0;
        // Counted because the event must fire once in either mode, even when HP stay as they are.
        Enemy.BuffCtrl!.BeHitAfter += (_, _) => calls++;
        Strike();
        StepFrames(3);
        Assert.Equal((1, settles), (calls, Enemy.Hp < 10000));
        Assert.Equal(settles, Logged.Any(static line => line.Text.Contains($"/{StolenLife}")));
    }

    /// <summary>Without a row for its death an entity is removed at once, before the hit is over.</summary>
    [Fact]
    public void A_target_that_is_removed_during_a_hit_passes_nothing_on_to_the_next_entity()
    {
        SetDamage(ignoresSuperArmor: true);
        Skill.BuffAdd = [new(Section, [new ConfSkillArg_Buffer(EntityCampMask.Enemy, -1, false, 1007001)])];
        Skill.BlowflyStand = [new(Section, [0, 0, 3000, 0, 0, 300, 0])];
        Enemy.entityData.dieConfId = 0;
        Enemy.SetCurrHpValue(1);
        Strike();
        StepFrames(1);
        var next = AddMonster(Sprout, new Vector3(0, 0, 2));
        // The new monster must be the very object that was removed; only then could a buff or a
        // throw back left over from the hit show up in it.
        Assert.Same(Enemy, next);
        StepSeconds(0.2f);
        Assert.Equal((false, false, new Vector3(0, 0, 2)),
            (next.HasBuffId(1007), next.IsHitBacking(), next.position with { Y = 0 }));
    }

    /// <summary>`IntervalTime` adds up a buff's numbers in the entity that they rise over.</summary>
    [Fact]
    public void A_number_of_an_entity_that_is_gone_does_not_rise_over_the_next_one()
    {
        Hud.PlateTests.PlaceCamera();
        var row = Row(1, 0, 0, FightAttrId.CurrentHP, FormulaConst.Settle_Immediately, "", operation: 1, buffer: 1001001);
        row.Hud = (int)FIGHT_HUD_TYPE.ZHUO_SHAO;
        Enemy.entityData.dieConfId = 0;
        var numbers = ViewTree.HudCanvas!.Find("FightHudContent")!;
        var before = numbers.ChildCount;
        // The amount exceeds the 10000 HP, so Enemy is removed while its number is still adding
        // up.
        ComputeProcesser.ImmediatelySettle(row, Enemy, Hero, 99999);
        Assert.Equal(before + 1, numbers.ChildCount);
        StepFrames(1);
        Assert.Same(Enemy, AddMonster(Sprout));
        before = numbers.ChildCount;
        StepSeconds(1.2f);
        // Old numbers may vanish during the 1.2 seconds, but none may be added, so the count can
        // only stay or fall.
        Assert.InRange(numbers.ChildCount, 0, before);
    }

    /// <summary>The effect of the last hit is new, or that of the first hit plays again.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_effect_of_a_hit_that_removes_its_target_plays_where_the_target_was(int hits)
    {
        SetDamage();
        (Enemy.position, Enemy.entityData.dieConfId) = (new Vector3(7, 0, 9), 0);
        // With 2 hits Enemy starts at 1500, has 750 after the first and is removed by the second.
        Enemy.SetCurrHpValue(750 * hits);
        // This effect only serves to read the latest gid; the first effect of the hits gets the
        // next one.
        var before = EffectManager.Instance.CreateEffect().gid;
        for (var i = 0; i < hits; i++)
        {
            using var hit = ComputeProcesser.CreateContext(
                Hero, null, Skill, SkillBase, Section, Hero.position, Hero.forward, DamageSourceType.None);
            hit.HitEffect = new AOEHitEffectData { hasHitEffect = true, hitEffectId = 30011, hitEffectPlayTime = 1 };
            ComputeProcesser.ProcessLocal(hit, [Enemy]);
        }
        Assert.False(Enemy.IsRegistered);
        var shown = EffectManager.Instance.GetUpdateEffect(before + 1)!;
        // The target stood at (7, 0, 9), over 11 units from the origin, so an effect placed at the
        // origin would miss the range.
        Assert.InRange(Vector3.Distance(Enemy.position, shown.Position), 0, 1);
    }

    [Fact]
    public void Invincible_targets_take_no_damage_unless_the_hit_ignores_that()
    {
        SetDamage();
        Enemy.SetStateGodBati(1, 0);
        var hook = new Hook();
        CustomProcesser.Instance.Register((IComputeDamage)hook);
        Strike(hit => Assert.Equal([Enemy], hit.Gods));
        Assert.Equal("before normal after ", hook.DamageCalls);
        SetDamage(ignoresGod: true);
        Strike(static hit => Assert.Empty(hit.Gods));
        // 10000 - 750: the first strike took nothing, the second its full damage.
        Assert.Equal(9250, Enemy.Hp);
        CustomProcesser.Instance.UnRegister((IComputeDamage)hook);
    }

    [Fact]
    public void Hooks_are_called_in_order_and_may_be_unregistered_meanwhile()
    {
        SetDamage();
        var (calls, processer) = (new List<string>(), CustomProcesser.Instance);
        var (all, own, others) = (new Hook(calls, "all"), new Hook(calls, "own"), new Hook(calls, "others"));
        processer.Register(Hero, (IComputeSettle)own);
        processer.Register(Enemy, (IComputeSettle)others);
        processer.Register((IComputeSettle)all);
        processer.Register((IComputeSettle)all);
        // Runs inside the first call of all, before own has had its turn, so own must drop out of
        // the hit in progress.
        all.OnSettle = () => processer.UnRegister(Hero, (IComputeSettle)own);
        Strike();
        // All is registered twice and so is called twice; others belongs to the target, not the
        // attacker, and is not called.
        Assert.Equal(["all", "all"], calls);
        all.OnSettle = null;
        processer.Register(Hero, (IComputeSettle)own);
        // Removes one of the two registrations of all; the other is still called.
        processer.UnRegister((IComputeSettle)all);
        calls.Clear();
        Strike();
        Assert.Equal(["all", "own"], calls);
        processer.UnRegister((IComputeSettle)all);
        processer.UnRegister(Hero, (IComputeSettle)own);
        processer.UnRegister(Enemy, (IComputeSettle)others);
    }

    [Fact]
    public void A_hit_inside_another_one_has_results_of_its_own()
    {
        SetDamage();
        var depth = 0;
        Enemy.BuffCtrl!.BeHitAfter += (outer, result) =>
        {
            // Strikes again from within the event until the depth is 4. Each level checks its own
            // result after the inner hits are over, so an inner hit that overwrote the outer
            // result would be noticed.
            if (++depth < 4) Strike(inner => Assert.Equal((false, 1), (inner == outer, inner.DamageResults.Count)));
            Assert.Equal(750, result.Final);
        };
        Strike();
        Assert.Equal(10000 - 4 * 750, Enemy.Hp);
    }

    /// <summary>This hit shows no numbers and plays no sounds, since only its computation is measured.</summary>
    [Fact]
    public void A_hit_on_many_leaves_no_garbage()
    {
        SetDamage();
        (AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodPro) = (1, 1000);
        // Deferred, so Enemy keeps its HP however often `GarbageOf` runs the hit.
        Skill.SettleArgs = [new(Section, new ConfSkillArg_Settle(1, 0))];
        var defs = new List<EntityBase> { Enemy, Enemy, Enemy };
        Assert.Equal(0, GarbageOf(() =>
        {
            using var hit = ComputeProcesser.CreateContext(
                Hero, null, Skill, SkillBase, Section, default, default, DamageSourceType.SceneBuffTick);
            ComputeProcesser.ProcessLocal(hit, defs);
        }));
    }

    /// <summary>
    /// Implements both hook interfaces, so callers cast it to choose which registration they mean.
    /// Without a list of calls the settle hook records nothing.
    /// </summary>
    private sealed class Hook(List<string>? calls = null, string name = "") : IComputeDamage, IComputeSettle
    {
        public string DamageCalls { get; private set; } = "";

        public Action? OnSettle { get; set; }

        public void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs) => DamageCalls += "before ";

        public void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs) => DamageCalls += "normal ";

        public void ComputeDamageAfter(ComputeContext context, List<EntityBase> defs) => DamageCalls += "after ";

        public void ComputeSettleAfter(ComputeContext context)
        {
            calls?.Add(name);
            OnSettle?.Invoke();
        }
    }
}
