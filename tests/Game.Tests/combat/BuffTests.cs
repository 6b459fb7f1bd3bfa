/*
 * Checks how buffs begin, stack, replace each other, end, and give back what they changed. xUnit
 * builds a new instance for each case, so the constructor gives each test its own bearer, an enemy
 * with 10000 HP, 1000 Magic, 500 PhyAtk and a speed of 500. Tests hand out buffs through Give,
 * whose default rule bars a giver from repeating a buff that still lasts; a second buff of the
 * same kind therefore often comes from Enemy. Shares in the arguments are parts of 10000, and
 * times are milliseconds.
 */
namespace Game.Tests.Combat;

/// <summary>How buffs affect each other, how they end at a death, and buffs from the server.</summary>
public sealed class BuffTests : BuffTest
{
    private const int Stacked = 1022, Upgrade = 1023;

    private readonly EntityBase bearer;

    public BuffTests() => bearer = AddBearer();

    [Fact]
    public void A_bearer_is_stunned_until_the_last_stun_ends()
    {
        Give(bearer, BuffTypeEnum.Stun, time: 1000);
        Give(bearer, BuffTypeEnum.Stun, time: 2000, giver: Enemy);
        StepSeconds(1.5f);
        // At 1.5 seconds the first stun is over and the second has 0.5 seconds left, so the end of
        // one stun must not free the bearer. At 2.1 seconds both are over.
        Assert.False(bearer.CanMoveUnderBuff() || bearer.CanRotateUnderBuff() || bearer.CanUseSkillUnderBuff(Wave));
        StepSeconds(0.6f);
        Assert.True(bearer.CanMoveUnderBuff() && bearer.CanRotateUnderBuff() && bearer.CanUseSkillUnderBuff(Wave));
    }

    [Fact]
    public void Each_death_after_a_revival_ends_the_buffs_again()
    {
        var deaths = 0;
        // Die is raised at a death even if a buff revives the bearer at once, so three kills count
        // as three deaths although two of them are undone.
        bearer.BuffCtrl!.Die += () => deaths++;
        Give(bearer, BuffTypeEnum.Pet_A_ChongSheng, [3000, 0]);
        bearer.Kill();
        Assert.Equal(3000, bearer.Hp);
        Give(bearer, BuffTypeEnum.Pet_A_ChongSheng, [2000, 0]);
        Give(bearer, BuffTypeEnum.Stun);
        bearer.Kill();
        // The stun was given after the first revival. That it is gone shows that the second death
        // cleared the buffs again, and not just the first one.
        Assert.Equal((2000, false), (bearer.Hp, bearer.IsDizzy));
        Give(bearer, BuffTypeEnum.Stun);
        bearer.Kill();
        Assert.Equal((3, true, false), (deaths, bearer.IsDead, bearer.IsDizzy));
    }

    [Fact]
    public void A_maximum_that_fell_below_0_is_restored_in_full()
    {
        // Magic falls from 1000 to -500, but the maximum reads as 0. If the 0 were stored instead
        // of the -500, giving back 1500 would end at 1500 and not at 1000.
        var curse = Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.Magic, 0, -1500]);
        var stance = Give(bearer, BuffTypeEnum.Skill_ZiTai, [5000, 100]);
        Assert.Equal(0, bearer.MaxMp);
        bearer.RemoveBuff(stance.GId);
        bearer.RemoveBuff(curse.GId);
        Assert.Equal(1000, bearer.MaxMp);
    }

    /// <summary>The end of the old buff deals all damage that it held back.</summary>
    [Fact]
    public void A_new_buff_ends_too_if_the_end_of_the_old_one_kills_the_bearer()
    {
        HoldBackDamage(20000);
        // Replacing ends the old buff in the middle of giving the new one. The 20000 that were
        // held back then hit a bearer with 10000 HP, so it dies before the new buff is in place.
        Give(bearer, BuffTypeEnum.KuangShenShiXue, [(int)FightAttrId.DelayDmgPro], replace: 6);
        Assert.True(bearer.IsDead);
        bearer.Rebirth(5000);
        // Tells whether a buff that holds back damage survived the death: it would keep the HP at
        // 5000, while without one the full 1000 are lost.
        bearer.SetHp(-1000, isMakeDead: true);
        Assert.Equal(4000, bearer.Hp);
    }

    [Fact]
    public void A_buff_that_removes_its_bearer_is_not_given()
    {
        HoldBackDamage(20000);
        // The listener is added after the damage was held back and removes the bearer from the
        // field as soon as it dies, which happens inside the call of AttackBuffer below.
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_DIE, Field.RemoveEntity);
        var silence = DataOf(BuffTypeEnum.Silence, Hero, []);
        // PreBuff ties the silence to the buff that holds back 20000 damage. Giving the silence
        // sets that damage free, so the bearer is dead and removed before the silence could be
        // added.
        silence.BaseConf.PreBuff = [BuffOf(BuffTypeEnum.KuangShenShiXue), 1];
        bearer.AttackBuffer(Hero, silence);
        Assert.Equal((false, false), (bearer.IsRegistered, bearer.HasBuffState((int)BuffTypeEnum.Silence)));
    }

    [Fact]
    public void An_upgrade_that_removes_its_bearer_is_not_given_to_the_next_entity()
    {
        AttrOf(bearer).DelayDmgPro = 10000;
        // Unlike the other cases this buff has no rule for replacing. It stacks up to an upgrade
        // instead, and the upgrade is the silence named in AddBuff.
        var held = DataOf(BuffTypeEnum.KuangShenShiXue, Hero, [(int)FightAttrId.DelayDmgPro]);
        (held.BaseConf.Replace, held.BaseConf.Overlap, held.BaseConf.AddBuff) = ([], [1, 1], [LevelOf(BuffTypeEnum.Silence)]);
        bearer.AttackBuffer(Hero, held);
        bearer.SetHp(-20000, isMakeDead: true);
        EntityBase? next = null;
        // The next entity enters the field while AttackBuffer is still at work for the dead one.
        // The silence must reach neither of them when the call goes on.
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_DIE, dead =>
        {
            Field.RemoveEntity(dead);
            next = Field.AddEntity(Field.WrapEntityData(new p_player { role_id = 6, hero_type = 10001, level = 1, camp = 1 }));
        });
        bearer.AttackBuffer(Hero, DataOf(BuffTypeEnum.KuangShenShiXue, Hero, [(int)FightAttrId.DelayDmgPro]));
        Assert.Equal((false, false, false),
            (bearer.IsRegistered, bearer.HasBuffState((int)BuffTypeEnum.Silence), next!.HasBuffState((int)BuffTypeEnum.Silence)));
    }

    [Theory]
    [InlineData(BuffTypeEnum.BanMotion)]
    [InlineData(BuffTypeEnum.HitBack)]
    public void A_buff_whose_beginning_removes_its_bearer_leaves_the_next_entity_free_to_move(BuffTypeEnum kind)
    {
        // Removes the bearer while its buff is just becoming active, so whatever the buff does to
        // movement after this event would touch an entity that has already left.
        bearer.BuffCtrl!.ActiveBuff += _ => Field.RemoveEntity(bearer);
        Give(bearer, kind, [1, 1]);
        StepFrames(1);
        // AddBearer(6) runs first and returns the same object as before, because removed entities
        // are reused. A ban on movement that was left behind would therefore hold the new entity.
        Assert.Equal((bearer, true), (AddBearer(6), bearer.CanMoveUnderBuff()));
    }

    [Fact]
    public void An_entity_that_leaves_the_scene_is_not_hurt_by_the_end_of_its_buffs()
    {
        Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.HP, 0, 5000]);
        AttrOf(bearer).DelayDmgPro = 10000;
        Give(bearer, BuffTypeEnum.KuangShenShiXue, [(int)FightAttrId.DelayDmgPro]);
        Give(bearer, BuffTypeEnum.Skill_FaZhenShangHai, [0, 0, 1, 0]);
        bearer.SetCurrHpValue(1000);
        // The 900 are held back in full, so the HP stay at 1000 until the buff ends.
        bearer.SetHp(-900, isMakeDead: true);
        // The data is fetched before OnDispose, so that the HP can still be read from it
        // afterwards. Dealing the 900 during disposal would leave 100 HP, and a death would raise
        // the counter.
        var (left, deaths) = (bearer.Charactor.mData!, 0);
        bearer.BuffCtrl!.Die += () => deaths++;
        bearer.OnDispose();
        Assert.Equal((1000, 0), (left.CurHp, deaths));
    }

    [Fact]
    public void The_end_of_a_buff_gives_a_dead_bearer_no_HP()
    {
        Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.HP, 0, 500], isHarmful: true);
        Assert.Equal((9500, 9500), (bearer.Hp, bearer.MaxHp));
        bearer.Kill();
        // Kill marks the bearer as dead but leaves its HP at 9500. The end of the buff raises the
        // maximum by 500 again; for a living bearer the current HP could follow, but here they
        // must not.
        Assert.Equal((9500, 10000, true), (bearer.Hp, bearer.MaxHp, bearer.IsDead));
    }

    [Fact]
    public void All_knock_backs_go_on_after_a_death()
    {
        Give(bearer, BuffTypeEnum.HitBack, [0, 0, 3000, 0, 2000, 0, 500]);
        Give(bearer, BuffTypeEnum.HitBack, [0, 0, 3000, 0, 2000, 0, 500], giver: Enemy);
        // A death ends other buffs, but both knock-backs have to outlive it and the rebirth, and
        // must still end by themselves later.
        bearer.Kill();
        bearer.Rebirth(10000);
        List<BuffBase>? flights = null;
        bearer.BuffCtrl!.GetBuffers(ref flights, (int)BuffTypeEnum.HitBack);
        Assert.Equal(2, flights!.Count);
        StepSeconds(4);
        // Both flights must have released the bearer by now; one that lost its end would leave it
        // unable to move.
        Assert.True(bearer.CanMoveUnderBuff() && !bearer.IsHitBacking());
    }

    [Fact]
    public void A_buff_needs_no_skill()
    {
        Assert.NotNull(BufferProcesser.AddBuffer(Hero, null, bearer, 1002001, 0));
        Assert.True(bearer.IsDizzy);
    }

    [Fact]
    public void A_shortened_cooldown_stays_so_when_it_is_reloaded_and_is_restored_once()
    {
        var shorter = Give(Hero, BuffTypeEnum.SkillCD, [Wave, 5000, 0]);
        // Reloading while the buff lasts must start from the full 4 seconds. Halving the shortened
        // time again would give 1 instead of 2.
        Hero.ReloadSkillCD();
        Assert.Equal(2, Hero.GetSkill(Wave, useMap: false)!.CDTime);
        Hero.RemoveBuff(shorter.GId);
        // The second reload checks the other direction: once the buff has given its share back,
        // the time must stay at 4 and not grow further.
        Hero.ReloadSkillCD();
        Assert.Equal(4, Hero.GetSkill(Wave, useMap: false)!.CDTime);
    }

    [Fact]
    public void Of_two_buffs_that_replace_a_skill_the_newest_one_counts()
    {
        var whirl = Give(Hero, BuffTypeEnum.SkillChange, [Wave, Whirl]);
        var leap = Give(Hero, BuffTypeEnum.SkillChange, [Wave, Leap], giver: Enemy);
        Assert.Equal(Leap, Hero.GetMapSkillId(Wave));
        // Removing the newest replacement uncovers the older one, and without any replacement the
        // skill maps to itself.
        Hero.RemoveBuff(leap.GId);
        Assert.Equal(Whirl, Hero.GetMapSkillId(Wave));
        Hero.RemoveBuff(whirl.GId);
        Assert.Equal(Wave, Hero.GetMapSkillId(Wave));
    }

    /// <summary>In 3.9 seconds the poison still hurts three times. Without an end or an interval the sum is 0.</summary>
    [Theory]
    [InlineData(3900, 1000, 300)]
    [InlineData(int.MaxValue, 1000, 0)]
    [InlineData(3900, 0, 0)]
    public void A_poison_knows_its_remaining_damage(int time, int interval, int damage)
    {
        var poison = Give(bearer, BuffTypeEnum.Poison, [0, 0, 0, 100, interval], time);
        // An interval of 0 must give a sum of 0 and not a division by zero, and a buff without an
        // end has no countable rest.
        Assert.Equal(damage, ((IClosing)bearer.BuffCtrl!.GetBuffer(poison.GId)!).AffectClosing());
    }

    [Fact]
    public void A_buff_that_strengthens_poisons_takes_its_changes_back()
    {
        var first = Give(bearer, BuffTypeEnum.Poison, [0, 0, 0, 100, 1000], 4000);
        // The shares of 5000 and 2000 multiply: 400 × 1.5 × 1.2 = 720. One poison is given before
        // this buff and one after it, since both must be strengthened and both must fall back to
        // 400.
        var stronger = Give(bearer, BuffTypeEnum.BuffIntensify, [(int)BuffTypeEnum.Poison, 5000, 0, 2000]);
        var second = Give(bearer, BuffTypeEnum.Poison, [0, 0, 0, 100, 1000], 4000, Enemy);
        Assert.Equal((720, 720), (Closing(first), Closing(second)));
        bearer.RemoveBuff(stronger.GId);
        Assert.Equal((400, 400), (Closing(first), Closing(second)));

        int Closing(BuffData poison) => ((IClosing)bearer.BuffCtrl!.GetBuffer(poison.GId)!).AffectClosing();
    }

    /// <summary>`IntervalTime` adds up repeated numbers, but this number comes only once.</summary>
    [Fact]
    public void Damage_that_was_held_back_is_shown_at_once_when_it_is_dealt()
    {
        Hud.PlateTests.PlaceCamera();
        AttrOf(bearer).DelayDmgPro = 5000;
        var delay = Give(bearer, BuffTypeEnum.KuangShenShiXue, [(int)FightAttrId.DelayDmgPro]);
        delay.BaseConf.IntervalTime = 1000;
        bearer.SetHp(-800, isMakeDead: true);
        var numbers = ViewTree.HudCanvas!.Find("FightHudContent")!;
        var before = numbers.ChildCount;
        bearer.RemoveBuff(delay.GId);
        // Half of the 800 is lost in the end, which leaves 9600 HP. No frame is stepped between
        // the removal and this check, so the number has to appear within the removal itself.
        Assert.Equal((9600, before + 1), (bearer.Hp, numbers.ChildCount));
    }

    [Fact]
    public void Temporary_HP_belong_to_the_buff_that_set_them_last()
    {
        // The attribute is set before the newer buff begins, as that buff takes its 70 from it.
        // The older one works with a tenth of the HP instead.
        AttrOf(bearer).TemporaryHpValue = 70;
        var older = Give(bearer, BuffTypeEnum.OpenTemporaryHp, [1000, 0]);
        var newer = Give(bearer, BuffTypeEnum.Skill_TianShenShouHu);
        // The older buff no longer owns the value, so its end must leave the 70 alone; only the
        // end of the newer one clears them.
        bearer.RemoveBuff(older.GId);
        Assert.Equal(70, bearer.TemporaryHp);
        bearer.RemoveBuff(newer.GId);
        Assert.Equal(0, bearer.TemporaryHp);
    }

    [Fact]
    public void Changes_of_a_locked_speed_take_effect_when_the_lock_ends()
    {
        AttrOf(bearer).Skill6MovingReturnPro = 3000;
        var locking = Give(bearer, BuffTypeEnum.Skill_XuanFengZhan);
        var second = Give(bearer, BuffTypeEnum.Skill_XuanFengZhan, giver: Enemy);
        Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.MovingSpeedFight, 0, 100]);
        // One of two locks is still there, so the speed stays at 500 × 0.3 = 150, and the 100
        // added meanwhile don't show. After the last lock it is 500 + 100.
        bearer.RemoveBuff(second.GId);
        Assert.Equal(150, bearer.MoveSpeed);
        bearer.RemoveBuff(locking.GId);
        Assert.Equal(600, bearer.MoveSpeed);
    }

    [Fact]
    public void Slowing_buffs_stop_at_speed_0_and_take_their_changes_back()
    {
        // ToArray gives both buffs at once; a lazy query would not have run before the first
        // check.
        var slows = new[] { Hero, Enemy }.Select(giver =>
            Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.MovingSpeedFight, 0, 400],
                giver: giver, isHarmful: true)).ToArray();
        Assert.Equal(0, bearer.MoveSpeed);
        // The true sum is 500 - 800 = -300, and one buff less makes it 100. Adding 400 to the 0
        // that is shown would give 400.
        bearer.RemoveBuff(slows[0].GId);
        Assert.Equal(100, bearer.MoveSpeed);
        bearer.RemoveBuff(slows[1].GId);
        Assert.Equal(500, bearer.MoveSpeed);
    }

    [Fact]
    public void A_hit_whose_damage_is_cut_to_below_0_gives_no_shield()
    {
        SetDamage();
        Give(Hero, BuffTypeEnum.Pet_A_NiJi, [1, 0, -2000]);
        Give(bearer, BuffTypeEnum.Stealth);
        Strike(defs: bearer);
        // Compares with exactly 0, so a negative shield fails here as well as a positive one.
        Assert.Equal(0, bearer.Charactor.CurCounteractHp);
    }

    [Fact]
    public void After_a_spent_shield_a_new_one_is_whole()
    {
        Give(bearer, BuffTypeEnum.Talisman_ShenNongDing, [1000, 0]);
        // Uses the shield up while its buff is still on the bearer, so the second buff meets a
        // spent one.
        bearer.Charactor.CurCounteractHp = 0;
        var next = Give(bearer, BuffTypeEnum.Talisman_ShenNongDing, [1000, 0], giver: Enemy);
        StepFrames(3);
        // Each shield is a tenth of the 10000 HP. A maximum of 2000 would mean that the spent
        // shield still counts.
        Assert.Equal((1000, 1000), (bearer.Charactor.CurCounteractHp, bearer.Charactor.MaxCounteractHp));
        bearer.RemoveBuff(next.GId);
        Assert.Equal((0, 0), (bearer.Charactor.CurCounteractHp, bearer.Charactor.MaxCounteractHp));
    }

    [Fact]
    public void A_bearer_saved_from_a_fatal_hit_is_invincible_until_the_buff_ends()
    {
        SetDamage();
        // The second argument is how long the bearer is invincible after the rescue. With 60000
        // that time is far from over when the buff is removed, so the removal itself must end it.
        var stand = Give(bearer, BuffTypeEnum.Pet_A_JueDiFanJi, [10000, 60000, 60000]);
        bearer.SetCurrHpValue(10);
        Strike(defs: bearer);
        Assert.Equal((10, true), (bearer.Hp, bearer.IsInvincible));
        bearer.RemoveBuff(stand.GId);
        Assert.False(bearer.IsInvincible);
    }

    [Fact]
    public void A_bearer_saved_for_no_time_can_be_hurt_again()
    {
        SetDamage();
        Give(bearer, BuffTypeEnum.Pet_A_JueDiFanJi, [10000, 0, 60000]);
        bearer.SetCurrHpValue(10);
        Strike(defs: bearer);
        // The rescue still keeps the 10 HP, but with a time of 0 the invincibility must not stay
        // on.
        Assert.Equal((10, false), (bearer.Hp, bearer.IsInvincible));
    }

    [Fact]
    public void Shares_of_round_numbers_lose_nothing()
    {
        Give(bearer, new FightAttr { HP = 3600, PhyAtk = 3600 });
        Give(bearer, BuffTypeEnum.OpenTemporaryHp, [1300, 0]);
        Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.PhyAtk, 1300, 0]);
        // 3600 × 0.13 is exactly 468. A slightly smaller result of floating-point arithmetic, cut
        // to a whole number, would give 467.
        Assert.Equal((468, 4068), (bearer.Charactor.MaxTemporaryHp, AttrOf(bearer).PhyAtk));
        Assert.Equal(468, MORV.EntityExt.FightData.CalculateMaxValue(3600, 1300));
    }

    [Fact]
    public void Allies_that_died_and_were_revived_lose_the_given_attack_too()
    {
        var ally = AddPlayer(8, isEnemy: true, new Vector3(5, 0, 5));
        Give(ally, new FightAttr { HP = 100, PhyAtk = 500 });
        var gift = Give(bearer, BuffTypeEnum.SkillCommon_FangZhuanGong, [5000, 100, 5000, -1, -1, -1]);
        ally.Kill();
        Assert.Equal(625, AttrOf(ally).PhyAtk);
        // The gift ends while the ally is dead. Its attack, still 625, must lose the added 125
        // even so, or it would keep them after the rebirth.
        bearer.RemoveBuff(gift.GId);
        ally.Rebirth(100);
        Assert.Equal(500, AttrOf(ally).PhyAtk);
    }

    [Fact]
    public void Missing_arguments_are_logged_and_throw_nothing()
    {
        // Gives the bearer nearly every kind of buff with an empty list of arguments. The strike
        // and the frames after it also run the code of buffs that react to hits or to time.
        foreach (var kind in Enum.GetValues<BuffTypeEnum>().Where(static kind => kind != BuffTypeEnum.Settle))
            Give(bearer, kind, []);
        SetDamage();
        Strike(defs: bearer);
        StepFrames(3);
        Assert.Contains(LoggedErrors, static line => line.Contains("Args: 0 < 5"));
        Assert.DoesNotContain(LoggedErrors, static line => line.Contains("Exception"));
    }

    [Fact]
    public void A_full_stack_turns_into_its_upgrade_and_a_waiting_buff_replaces_a_removed_one()
    {
        for (var i = 0; i < 3; i++) BufferProcesser.AddBuffer(Hero, null, bearer, BuffHelper.ToLevelId(Stacked, 1), 0);
        Assert.Equal((3, false), (bearer.Charactor.mBurn, bearer.HasBuffId(Upgrade)));
        // The fourth burn exceeds the stack of three. The three are removed and the upgrade takes
        // their place, which counts as one burn itself.
        BufferProcesser.AddBuffer(Hero, null, bearer, BuffHelper.ToLevelId(Stacked, 1), 0);
        Assert.Equal((1, true, false), (bearer.Charactor.mBurn, bearer.HasBuffId(Upgrade), bearer.HasBuffId(Stacked)));

        var long1 = Give(bearer, BuffTypeEnum.Stun, time: 9000, replace: 2);
        // The shorter stun waits behind the longer one, so the removal of the active stun must
        // bring it forward instead of freeing the bearer.
        Give(bearer, BuffTypeEnum.Stun, time: 8000, replace: 2);
        bearer.RemoveBuff(long1.GId);
        Assert.True(bearer.IsDizzy);
    }

    [Fact]
    public void A_burn_goes_on_when_a_waiting_one_has_come_to_last_longer()
    {
        foreach (var time in new[] { 2000, 1500, 100 })
        {
            // After this second the first burn has 1000 left, less than the 1500 that the second
            // was given. The third one arrives just then, so the choice between them is made anew.
            if (time == 100) StepSeconds(1);
            Give(bearer, BuffTypeEnum.Burn, [0, 0, 0, 10, 200], time, replace: 4);
        }
        var before = bearer.Hp;
        StepSeconds(0.5f);
        Assert.True(bearer.Hp < before);
    }

    [Fact]
    public void A_buff_that_stacks_does_not_end_by_the_rule_for_replacing()
    {
        // Overlap and Replace are both filled in. Stacking goes first, so replacement rule 4 must
        // not end this stun, which has 60 seconds.
        Give(bearer, BuffTypeEnum.Stun, overlap: 2, replace: 4);
        StepSeconds(0.5f);
        Assert.Equal(1, bearer.Charactor.mDizzy);
    }

    [Fact]
    public void Icons_of_buffs_that_began_together_keep_their_order_when_a_third_one_comes()
    {
        const int guard = 1003001, strength = 1008001, burn = 1001001;
        foreach (var buff in new[] { guard, strength }) BufferProcesser.AddBuffer(Hero, null, bearer, buff, 0);
        StepFrames(1, Frame);
        var before = Icons();
        BufferProcesser.AddBuffer(Hero, null, bearer, burn, 0);
        StepFrames(1, Frame);
        // The new icon goes to the front. The other two began in the same frame, so an ordering by
        // time alone would not settle which of them comes first.
        Assert.Equal(["buff_burn", .. before], Icons());

        string[] Icons() => [.. bearer.GetBuffIconList()!.Select(static icon => icon.icon)];
    }

    [Fact]
    public void The_order_of_stacked_buffs_does_not_depend_on_the_present_HP()
    {
        var heal = Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.CurrentHP, 1000, 500], overlap: 1);
        // Only the fixed 500 count. A tenth of the present 10000 HP would add 1000, and the order
        // in the stack would then shift with each hit.
        Assert.Equal(500, bearer.BuffCtrl!.GetBuffer(heal.GId)!.GetEffectIntensity());
    }

    [Fact]
    public void A_buff_that_kills_its_bearer_leaves_no_changes()
    {
        // The first damage of one burn already kills, while a second burn and a stun are still on
        // the bearer. Their counters must go back to 0 and not below it.
        Give(bearer, BuffTypeEnum.Burn, [0, 0, 0, 20000, 100], overlap: 2);
        Give(bearer, BuffTypeEnum.Burn, [0, 0, 0, 20000, 100], overlap: 2);
        Give(bearer, BuffTypeEnum.Stun);
        StepSeconds(0.3f);
        Assert.Equal((true, 0, 0), (bearer.IsDead, bearer.Charactor.mBurn, bearer.Charactor.mDizzy));
        bearer.Rebirth(10000);
        Give(bearer, BuffTypeEnum.Stun);
        // The loss of 20000 HP kills the bearer halfway through this buff, before its second
        // attribute. Neither the maximum nor the attack may keep a change from it.
        Give(bearer, BuffTypeEnum.CommonValue, [(int)FightAttrId.HP, 0, 20000, (int)FightAttrId.PhyAtk, 0, 100], isHarmful: true);
        Assert.Equal((true, 0, 10000, 500), (bearer.IsDead, bearer.Charactor.mDizzy, bearer.MaxHp, AttrOf(bearer).PhyAtk));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Buffs_from_the_server_are_shown_but_take_no_HP()
    {
        const int HitBack = 100000;
        bearer.SyncBuff(
        [
            new p_buff { buff_id = 51, buff_type = 7777, level = 1, from_gid = Hero.gid },
            new p_buff { buff_id = 52, buff_type = HitBack, level = 1, from_gid = Hero.gid, param_int = [1] },
            new p_buff { buff_id = 53, buff_type = 1001, level = 1, from_gid = Hero.gid },
            new p_buff { buff_id = 54, buff_type = 1002, level = 1, from_gid = Hero.gid },
        ]);
        StepSeconds(5);
        // Five seconds would be enough for a local burn to hurt. A burn from the server counts in
        // mBurn and a stun makes dizzy, but the HP stay whole until the server sends a change.
        Assert.Equal((true, 1, 10000, false), (bearer.IsDizzy, bearer.Charactor.mBurn, bearer.Hp, bearer.IsHitBacking()));
        Assert.Equal(2, LoggedErrors.Count());
        // Buffs from the server are removed by the buff_id they came with, and their counters go
        // back with them.
        bearer.RemoveBuff(53);
        bearer.RemoveBuff(54);
        Assert.Equal((false, 0), (bearer.IsDizzy, bearer.Charactor.mBurn));
    }

    /// <summary>By a passive skill, the fourth roll, a minion's death, lost HP, and the fourth hit.</summary>
    [Fact]
    public void The_sample_game_gives_its_buffs()
    {
        const int Roots = 1027, NewShoot = 1030, Smoke = 1007, Minion = 1004, Toad = 1012, Roll = 2001, LanternFire = 4002;
        var sprout = AddMonster(OldSprout, new Vector3(3, 0, 0));
        Assert.Equal((true, false), (sprout.HasBuffId(Roots), sprout.HasBuffId(NewShoot)));
        for (var i = 0; i < 4; i++) sprout.BuffCtrl!.OnUseSkill(Roll);
        Assert.True(sprout.HasBuffId(NewShoot));
        sprout.Kill();
        // The kill ends in a revival with three tenths of the maximum, multiplied before dividing
        // so that whole numbers lose as little as possible.
        Assert.Equal((false, sprout.MaxHp * 3 / 10), (sprout.IsDead, sprout.Hp));

        var minion = AddMonster(Minion, new Vector3(4, 0, 0));
        // The owner is set before the kill, as the minion's death gives the smoke to the entity
        // named here.
        minion.entityData.ownerId = sprout.gid;
        minion.Kill();
        Assert.True(sprout.HasBuffId(Smoke));

        var toad = AddMonster(Toad, new Vector3(5, 0, 0));
        var defence = AttrOf(toad).PhyDef;
        toad.SetCurrHpValue(toad.MaxHp / 2);
        StepFrames(2, Frame);
        Assert.Equal(defence + 20, AttrOf(toad).PhyDef);

        for (var hit = 1; hit <= 4; hit++)
        {
            // The HP are refilled before each hit, so that neither the hits nor the burns kill the
            // hero before the fourth one, which turns the stack into its upgrade.
            Hero.SetCurrHpValue(5000);
            SkillProcesser.OnBeginHit(
                toad.gid, LanternFire, 1, toad.position, toad.forward, [1], default, null, DamageSourceType.None, 0);
            SkillProcesser.OnHit(new EntityTargetData(Hero, Vector3.UnitZ, 1));
            SkillProcesser.OnEndHit();
            Assert.Equal((hit < 4, hit == 4), (Hero.HasBuffId(Stacked), Hero.HasBuffId(Upgrade)));
        }
    }

    /// <summary>
    /// Leaves the bearer at 10000 HP with a debt that falls due when the buff ends. The attribute
    /// is set to the full share of 10000 first, so nothing gets through, even if the damage exceeds
    /// the HP. Rule 6 lets a later buff of this kind end this one.
    /// </summary>
    private void HoldBackDamage(int damage)
    {
        AttrOf(bearer).DelayDmgPro = 10000;
        Give(bearer, BuffTypeEnum.KuangShenShiXue, [(int)FightAttrId.DelayDmgPro], replace: 6);
        bearer.SetHp(-damage, isMakeDead: true);
        Assert.Equal(10000, bearer.Hp);
    }
}
