namespace Game.Tests.Combat;

/// <summary>Applying the results of a hit, whichever entity dies or leaves of it.</summary>
public sealed class SettleTests : HitTest
{
    private const int StolenLife = 30003;

    [Theory]
    [InlineData(30, 0, 720)]
    [InlineData(750, 0, 0)]
    [InlineData(900, 150, 0)]
    public void A_shield_takes_what_it_can(int shield, int left, int lost)
    {
        SetDamage();
        Enemy.Charactor.CurCounteractHp = shield;
        Strike(static hit => Assert.True(hit.DamageResults[0].Has(FormulaConst.Damage_Flag_Counteract)));
        Assert.Equal((left, 10000 - lost), (Enemy.Charactor.CurCounteractHp, Enemy.Hp));
    }

    /// <summary>HP change later then, and so nothing is shown that is not true yet.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_deferred_hit_changes_nothing_and_steals_nothing(int mode, bool settles)
    {
        SetDamage();
        Skill.SettleArgs = [new(Section, new ConfSkillArg_Settle(mode, 0))];
        (AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodValue) = (1, 10);
        var heard = 0;
        Enemy.BuffCtrl!.BeHitAfter += (_, _) => heard++;
        Strike();
        StepFrames(3);
        Assert.Equal((1, settles), (heard, Enemy.Hp < 10000));
        Assert.Equal(settles, Logged.Any(static line => line.Text.Contains($"/{StolenLife}")));
    }

    /// <summary>
    /// Without a row for its death an entity is removed at once, and its object may serve another one in the same moment.
    /// </summary>
    [Fact]
    public void A_target_that_leaves_in_the_middle_of_a_hit_takes_nothing_more_from_it()
    {
        SetDamage(ignoresSuperArmor: true);
        Skill.BuffAdd = [new(Section, [new ConfSkillArg_Buffer(EntityCampMask.Enemy, -1, false, 1007001)])];
        Skill.BlowflyStand = [new(Section, [0, 0, 3000, 0, 0, 300, 0])];
        Enemy.entityData.dieConfId = 0;
        Enemy.SetCurrHpValue(1);
        EntityBase? next = null;
        Hero.BuffCtrl!.HitAfter += _ => next = AddMonster(Sprout, new Vector3(0, 0, 2));
        Strike();
        Assert.Same(Enemy, next);
        StepSeconds(0.2f);
        Assert.Equal((false, false, new Vector3(0, 0, 2)), (next!.HasBuffId(1007), next.IsHitBacking(), next.position with { Y = 0 }));
    }

    [Fact]
    public void The_invincible_resist_unless_the_hit_ignores_it()
    {
        SetDamage();
        Enemy.SetStateGodBati(1, 0);
        var hook = new Hook();
        CustomProcesser.Instance.Register((IComputeDamage)hook);
        Strike(hit => Assert.Equal([Enemy], hit.Gods));
        Assert.Equal("before normal after ", hook.Heard);
        SetDamage(ignoresGod: true);
        Strike(static hit => Assert.Empty(hit.Gods));
        Assert.Equal(9250, Enemy.Hp);
        CustomProcesser.Instance.UnRegister((IComputeDamage)hook);
    }

    [Fact]
    public void Hooks_are_asked_in_their_order_and_may_leave_meanwhile()
    {
        SetDamage();
        var (heard, processer) = (new List<string>(), CustomProcesser.Instance);
        var (all, own, others) = (new Hook(heard, "all"), new Hook(heard, "own"), new Hook(heard, "others"));
        processer.Register(Hero, (IComputeSettle)own);
        processer.Register(Enemy, (IComputeSettle)others);
        processer.Register((IComputeSettle)all);
        processer.Register((IComputeSettle)all);
        all.OnSettle = () => processer.UnRegister(Hero, (IComputeSettle)own);
        Strike();
        Assert.Equal(["all", "all"], heard);
        all.OnSettle = null;
        processer.Register(Hero, (IComputeSettle)own);
        processer.UnRegister((IComputeSettle)all);
        heard.Clear();
        Strike();
        Assert.Equal(["all", "own"], heard);
        processer.UnRegister((IComputeSettle)all);
        processer.UnRegister(Hero, (IComputeSettle)own);
        processer.UnRegister(Enemy, (IComputeSettle)others);
    }

    /// <summary>A hit that is set off by another one has results of its own.</summary>
    [Fact]
    public void Hits_nest()
    {
        SetDamage();
        var depth = 0;
        Enemy.BuffCtrl!.BeHitAfter += (outer, result) =>
        {
            if (++depth < 4) Strike(inner => Assert.Equal((false, 1), (inner == outer, inner.DamageResults.Count)));
            Assert.Equal(750, result.Final);
        };
        Strike();
        Assert.Equal(10000 - 4 * 750, Enemy.Hp);
    }

    /// <summary>Numbers and sounds come from elsewhere: this one steals life without showing it, and is silent.</summary>
    [Fact]
    public void A_hit_on_many_leaves_no_garbage()
    {
        SetDamage();
        (AttrOf(Hero).SuckBloodOdd, AttrOf(Hero).SuckBloodPro) = (1, 1000);
        Skill.SettleArgs = [new(Section, new ConfSkillArg_Settle(1, 0))];
        var defs = new List<EntityBase> { Enemy, Enemy, Enemy };
        Assert.Equal(0, GarbageOf(() =>
        {
            using var hit = ComputeProcesser.CreateContext(Hero, null, Skill, SkillBase, Section, default, default, DamageSourceType.SceneBuffTick);
            ComputeProcesser.ProcessLocal(hit, defs);
        }));
    }

    private sealed class Hook(List<string>? heard = null, string name = "") : IComputeDamage, IComputeSettle
    {
        public string Heard { get; private set; } = "";

        public Action? OnSettle { get; set; }

        public void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs) => Heard += "before ";

        public void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs) => Heard += "normal ";

        public void ComputeDamageAfter(ComputeContext context, List<EntityBase> defs) => Heard += "after ";

        public void ComputeSettleAfter(ComputeContext context)
        {
            heard?.Add(name);
            OnSettle?.Invoke();
        }
    }
}
