/*
 * Gives buffs to fighters, lets something happen, and checks that the attributes are back at their
 * former numbers once the buff is gone. `Give` returns the buff whose `GId` ends it through
 * `RemoveBuff`; in between come lost HP, other buffs, events, or a hit that an `Interrupter`
 * breaks into. `ChangesOf` lists what differs from an earlier copy of the attributes, so an empty
 * text means that everything is restored. The later tests are about movement: fighters who are
 * pulled, pushed or left in the air must come to rest at the right height.
 */
namespace Game.Tests.Combat;

/// <summary>The end of a buff takes back its changes, whatever happened in between.</summary>
public sealed class BuffEndTests : BuffTest
{
    /// <summary>
    /// The cases take different ways to the same 2000 HP, straight down, in stages, or up again
    /// after a deeper fall, and must end with the same attack of 500 + 6 * 11 = 566.
    /// </summary>
    [Theory]
    [InlineData(2000)]
    [InlineData(7000, 5500, 2000)]
    [InlineData(100, 9000, 3100, 2000)]
    public void Each_step_of_lost_HP_raises_the_attack_by_the_same_number(params int[] hps)
    {
        var bearer = AddBearer();
        // From 80 % to 20 % of the HP there are six steps, each of 10 + 0.33 % of 500, cut to 11.
        var buff = Give(bearer, BuffTypeEnum.Talisman_PanGuFu, [0, 2000, 8000, 1000, (int)FightAttrId.PhyAtk, 33, 10]);
        foreach (var hp in hps)
        {
            bearer.SetCurrHpValue(hp);
            // A frame after each change lets the buff react to this HP before the next one is set.
            StepFrames(1, Frame);
        }
        Assert.Equal(566, AttrOf(bearer).PhyAtk);
        bearer.RemoveBuff(buff.GId);
        Assert.Equal(500, AttrOf(bearer).PhyAtk);
    }

    [Theory]
    [InlineData(BuffTypeEnum.Skill_TianShenShouHu, FightAttrId.GodSkillCDMinusPro, FightAttrId.GodSkillCDMinusValue)]
    [InlineData(BuffTypeEnum.Skill_KuangNu, FightAttrId.AngrySkillCDMinusPro, FightAttrId.AngrySkillCDMinusValue)]
    public void Cooldowns_are_restored_although_the_bearers_attributes_have_changed(
        BuffTypeEnum kind, FightAttrId ratio, FightAttrId value)
    {
        AttrOf(Hero).SetComplex(ratio, Wave, 1000);
        var buff = Give(Hero, kind, [Wave, 1000, 100]);
        // The ratio of 1000 that the hero already has adds to the 1000 of the buff, while the
        // fixed 100 stands alone.
        Assert.Equal((-2000, -100), Cooldown());
        // The removal has to give back what was taken at the start. Worked out again from these
        // new numbers, it would return 4000 and 600 and leave 2000 and 500 behind.
        AttrOf(Hero).SetComplex(ratio, Wave, 3000);
        AttrOf(Hero).SetComplex(value, Wave, 500);
        Hero.RemoveBuff(buff.GId);
        Assert.Equal((0, 0), Cooldown());

        (int, int) Cooldown() =>
            (AttrOf(Hero).GetComplex(FightAttrId.SkillCDAddx, Wave), AttrOf(Hero).GetComplex(FightAttrId.SkillCDAdd, Wave));
    }

    /// <summary>
    /// The buffs change the numbers from before the revival, whether the fighter has them or an ally gave them.
    /// </summary>
    [Fact]
    public void A_fighter_that_the_server_revives_has_the_numbers_of_its_new_record()
    {
        var (fighter, ally) = (AddPlayer(5, isEnemy: true), AddPlayer(6, isEnemy: true));
        var record = fighter.entityData.player!;
        var start = Values(fighter);
        // The ally's buff starts after the numbers were noted and outlives the fighter's death.
        var gift = Give(ally, BuffTypeEnum.SkillCommon_FangZhuanGong, [5000, 100, 5000, -1, -1, -1]);
        fighter.Kill();
        // This buff comes when the fighter is already dead, so the revival has to deal with a
        // change made after the death as well.
        Give(fighter, BuffTypeEnum.CommonValue, [(int)FightAttrId.PhyAtk, 1000, 0]);
        Scenes.TOCEntityRelive(new m_fight_relive_char_toc { chars = [new p_char { player = record }] });
        Assert.Equal(start, Values(fighter));
        // The revived fighter no longer has the ally's gift in its numbers. If the end of the buff
        // still took it back, they would fall below those at the start.
        ally.RemoveBuff(gift.GId);
        Assert.Equal(start, Values(fighter));
    }

    /// <summary>The event comes twice, but counts once. Skill 0 stands for the cooldowns of all skills.</summary>
    [Theory]
    [InlineData(BuffTypeEnum.Pet_A_BeiFen, CoreEvent.ENTITY_DIE, new[] { 700, 70, 600, 60, 0, 0, 0 },
        "DmgAddx 700 DmgAdd 70 SkillCDAdd 0 -60 SkillCDAddx 0 -600")]
    [InlineData(BuffTypeEnum.Pet_A_BaTi, CoreEvent.ENTITY_DIE, new[] { 200, 20 }, "PhyDef -20 PhyDefx -200 MagDef -20 MagDefx -200 super armor")]
    [InlineData(BuffTypeEnum.Pet_A_BaoZou, CoreEvent.ENTITY_BORN, new[] { 1000, 5 }, "MovingSpeedFight 55")]
    public void Buffs_that_depend_on_the_master_change_their_bearer_once(
        BuffTypeEnum kind, string what, int[] args, string changes)
    {
        var bearer = AddBearer();
        // The hero becomes the master before the buff is given, and the events below are about
        // him.
        bearer.entityData.ownerId = Hero.gid;
        // A copy, because the comparison needs the numbers from before the buff while those of the
        // bearer go on changing.
        var before = new FightAttr(AttrOf(bearer));
        var buff = Give(bearer, kind, args);
        // The event alone would not make the master dead, so he is killed first.
        if (what == CoreEvent.ENTITY_DIE) Hero.Kill();
        for (var i = 0; i < 2; i++) CoreDispatcher.Dispatch(what, Hero);
        Assert.Equal(changes, Changes());
        bearer.RemoveBuff(buff.GId);
        // Once the buff is gone, the same event must not bring its changes back.
        CoreDispatcher.Dispatch(what, Hero);
        Assert.Equal("", Changes());

        string Changes()
        {
            // Splitting and joining again gives an empty text if nothing changed, and no leading
            // space if super armor is the only change. Super armor is no attribute, so `ChangesOf`
            // does not list it.
            var found = ChangesOf(bearer, before).Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
            if (bearer.IsSuperArmor) found.AddRange(["super", "armor"]);
            return string.Join(' ', found);
        }
    }

    /// <summary>A hook removes the buff, once before the damage is computed and once when it is known.</summary>
    [Theory]
    [InlineData(BuffTypeEnum.Pet_A_ChuanCi, new[] { 10000, 5000, 0 })]
    [InlineData(BuffTypeEnum.Pet_A_ChongDie, new[] { 10000, 1000 })]
    [InlineData(BuffTypeEnum.Pet_A_TanLanWangZhe, new[] { 1, 1000 })]
    [InlineData(BuffTypeEnum.Pet_A_BaoFu1, new[] { 1000, 100 })]
    public void A_buff_that_is_removed_during_a_hit_leaves_no_changes(BuffTypeEnum kind, int[] args)
    {
        SetDamage();
        var before = new FightAttr(AttrOf(Hero));
        foreach (var early in new[] { true, false })
        {
            var buff = Give(Hero, kind, args);
            // This kind needs a critical hit on its bearer before it changes anything, so one is
            // reported to it by hand.
            if (kind == BuffTypeEnum.Pet_A_BaoFu1)
            {
                using var crit = ComputeProcesser.CreateContext(
                    Enemy, null, Skill, SkillBase, Section, default, default, DamageSourceType.None);
                Hero.BuffCtrl!.OnBeHitAfter(crit, new DamageResult { TypeFlags = FormulaConst.Damage_Flag_Crit });
            }
            var given = "";
            // The hook notes the changes at the moment of removal, in the midst of the hit that
            // `Strike` starts.
            var interrupter = new Interrupter(early, () =>
            {
                given = ChangesOf(Hero, before);
                Hero.RemoveBuff(buff.GId);
            });
            CustomProcesser.Instance.Register(interrupter);
            Strike();
            // Otherwise this hook would run again during the hit of the second round.
            CustomProcesser.Instance.UnRegister(interrupter);
            // Makes sure that there was something to take back. Only `Pet_A_ChongDie` has changed
            // nothing yet at the early hook; every other case must show changes there already.
            Assert.Equal(early && kind == BuffTypeEnum.Pet_A_ChongDie, given == "");
            Assert.Equal("", ChangesOf(Hero, before));
        }
    }

    [Fact]
    public void An_ended_buff_counts_until_it_is_removed_by_the_id_of_its_row()
    {
        var (bearer, stun) = (AddBearer(), BuffOf(BuffTypeEnum.Stun));
        bearer.RemoveBuff(Give(bearer, BuffTypeEnum.Stun, isHarmful: true).GId);
        // Removal by `GId` ends the effect, so the bearer is no longer dizzy, but the buff is
        // still found and counted. Only the removal by the id of its row takes it out of both.
        Assert.Equal((false, true, 1), (bearer.IsDizzy, bearer.HasBuffId(stun), bearer.GetBufferCountByBenefit(2)));
        bearer.RemoveBuffByConfigId(stun);
        Assert.Equal((false, 0), (bearer.HasBuffId(stun), bearer.GetBufferCountByBenefit(2)));
    }

    /// <summary>In each case the fighter is left above the ground.</summary>
    [Theory]
    [InlineData("pulled towards a lion in the air")]
    [InlineData("dragged off an edge")]
    [InlineData("stops while walking off an edge")]
    public void A_fighter_who_is_left_in_the_air_comes_down(string cause)
    {
        var (fighter, lion) = (AddBearer(), AddMonster(Lion, new Vector3(6, 0, 0)));
        var block = new SceneObject("Block") { Position = new Vector3(-1, 0.5f, 0) }.Add<BoxCollider>();
        GameLayer.SetLayer(block.Object, GameLayer.Ground);
        // The hero stands far off, so that he is not in the fighter's way.
        Hero.position = new Vector3(0, 0, -9);
        fighter.position = new Vector3(-1, 1.01f, 0);
        switch (cause)
        {
            // The fighter starts on the ground beside the block, and the lion is lifted by one
            // unit, so the pull leads upwards.
            case "pulled towards a lion in the air":
                fighter.position = new Vector3(1, 0, 0);
                lion.position += Vector3.UnitY;
                Give(lion, BuffTypeEnum.PullMonsters, [4000, 7000, 0, 0, 2000], 1000, lion);
                break;
            case "dragged off an edge": Give(fighter, BuffTypeEnum.BulletPullMonsters, [0, 5000, 2000, 0], 1000, lion); break;
            default: fighter.MoveTo(Vector3.UnitX); break;
        }
        StepSeconds(0.25f);
        // Stops the walk of the last case after a quarter of a second; the two seconds that follow
        // are for the fall.
        fighter.StopMove();
        StepSeconds(2);
        // Every case leads towards positive x. A fighter who never left the block would still be
        // at -1, and the height alone would not tell why.
        Assert.True(fighter.position.X > 0);
        Assert.Equal(0, fighter.position.Y, 0.05f);
    }

    [Fact]
    public void A_boss_who_is_pushed_over_an_edge_rests_on_it()
    {
        var block = new SceneObject("Block") { Position = new Vector3(-5, 0, 0) }.Add<BoxCollider>();
        block.Size = new Vector3(10, 1, 10);
        GameLayer.SetLayer(block.Object, GameLayer.Ground);
        // The block ends at x = 0 and its top is at 0.5, so the lion starts with its middle right
        // above the edge.
        var lion = AddMonster(Lion, new Vector3(0, 0.51f, -3));
        lion.MoveStep(new Vector3(0.4f, 0, 0), out _);
        StepSeconds(1);
        // The lion neither stays at 0.5 nor falls to 0: the round end of its capsule sinks a
        // little at the edge. With the middle 0.4 beyond it, a radius of about 0.93 gives a drop
        // of 0.09.
        Assert.Equal(0.41f, lion.position.Y, 0.05f);
    }

    [Fact]
    public void A_hero_who_lands_on_a_monsters_head_comes_down()
    {
        Hero.position = Enemy.position + new Vector3(0, 2, 0);
        Hero.MoveStep(new Vector3(0, -2, 0), out _);
        // The head has to stop the fall first, or the landing below would prove nothing.
        Assert.InRange(Hero.position.Y, 0.9f, 1.9f);
        StepSeconds(1);
        Assert.Equal(0, Hero.position.Y, 0.05f);
    }

    [Fact]
    public void A_fighter_inside_another_one_is_pushed_out_without_a_jump()
    {
        // The two overlap almost completely. The small offset gives the push a direction.
        var before = Hero.position = Enemy.position + new Vector3(0.1f, 0, 0);
        Hero.MoveStep(new Vector3(0.01f, 0, 0), out _);
        for (var i = 0; i < 30; i++)
        {
            // The first round checks the move itself and the later ones a frame each. Leaving the
            // other fighter in one go would be a longer way than 0.2.
            Assert.InRange(Vector3.Distance(before, Hero.position), 0, 0.2f);
            before = Hero.position;
            StepFrames(1, Frame);
        }
        // In the end the capsules just touch, so their middles are as far apart as both radii
        // together.
        Assert.Equal(RadiusOf(Hero) + RadiusOf(Enemy), Hero.position.DistanceOnXZ(Enemy.position), 0.05f);

        static float RadiusOf(EntityBase fighter) => fighter.sceneObject.Get<CapsuleController>()!.Radius;
    }

    [Fact]
    public void A_fighter_who_is_pushed_out_of_another_one_over_an_edge_falls()
    {
        var block = new SceneObject("Block") { Position = new Vector3(-5, 0, 0) }.Add<BoxCollider>();
        block.Size = new Vector3(10, 1, 10);
        GameLayer.SetLayer(block.Object, GameLayer.Ground);
        // The enemy stands just inside the edge at x = 0, with the hero on the side of the drop,
        // so the push leads him over it.
        Enemy.position = new Vector3(-0.1f, 0.51f, -3);
        Hero.position = Enemy.position + new Vector3(0.05f, 0, 0);
        Hero.MoveStep(new Vector3(0.01f, 0, 0), out _);
        // One second in short frames, enough for both the push and the fall.
        StepFrames(120, 1 / 120f);
        Assert.InRange(Hero.position.X, 0.5f, 2);
        Assert.Equal(0, Hero.position.Y, 0.05f);
    }

    /// <summary>
    /// Lists each changed attribute with its difference, such as "PhyDef -20", and for those kept
    /// per skill also the skill, such as "SkillCDAdd 0 -60". The order is that of the enum, which
    /// the expected texts follow.
    /// </summary>
    private static string ChangesOf(EntityBase fighter, FightAttr before)
    {
        var (changes, now) = (new List<string>(), AttrOf(fighter));
        foreach (var id in Enum.GetValues<FightAttrId>())
        {
            // Current HP and magic are left out, since hits and deaths change them without any
            // buff.
            if (id is not (FightAttrId.CurrentHP or FightAttrId.CurrentMagic) && now.GetSimple(id) != before.GetSimple(id))
                changes.Add($"{id} {now.GetSimple(id) - before.GetSimple(id)}");
            // An attribute without numbers per skill gives null here, which counts as an empty
            // list.
            foreach (var (subId, value) in now.GetComplex((int)id) ?? [])
                if (value != before.GetComplex(id, subId)) changes.Add($"{id} {subId} {value - before.GetComplex(id, subId)}");
        }
        return string.Join(' ', changes);
    }

    /// <summary>
    /// Runs an action in the midst of a hit: `early` chooses the hook before the damage is
    /// computed, otherwise it is the later one. It acts only between `Register` and `UnRegister`,
    /// and again at each hit in that time.
    /// </summary>
    private sealed class Interrupter(bool early, Action action) : IComputeDamage
    {
        public void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs)
        {
            if (early) action();
        }

        public void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs)
        {
            if (!early) action();
        }
    }
}
