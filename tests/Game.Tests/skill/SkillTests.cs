/*
 * Plays casts of a hero in a simulated field and checks combos, cooldowns, costs, fatigue, server
 * sync and movement. Each test starts with a fresh hero and an enemy in front of it; it casts
 * through Use or directly through the SkillCtrl, lets time pass with StepFrames or StepSeconds,
 * and then reads the state of the skills and of the role. Nothing advances between steps, so the
 * order of casts and steps is part of what is tested. StepUntilLink brings a running combo to the
 * point where the next press counts.
 */
using Game.Tests.Entities;

namespace Game.Tests.Skills;

/// <summary>The hero's normal attack is a chain of combos, each of which needs a press of its own.</summary>
public sealed class SkillTests : FieldTest
{
    /// <summary>
    /// These ids have to exist in the skill tables of the test field. Wave also serves as the
    /// second key of attributes that apply to a single skill.
    /// </summary>
    private const int Attack = 1001, Roll = 1009, Wave = 1002, Dash = 1004, Toggle = 1005, Tea = 1105;

    private readonly EntityRole role;
    private readonly EntityBase enemy;

    public SkillTests()
    {
        role = AddRole();
        // Two units along Z is straight ahead of the hero, so its attacks can reach the enemy
        // unless a test moves it away.
        enemy = AddMonster(Sprout, new Vector3(0, 0, 2));
        // The skills look for targets once a frame.
        StepFrames(1);
    }

    private SkillCtrl Skills => role.SkillCtrl!;

    [Fact]
    public void A_press_starts_the_next_combo_only_in_the_recovery_of_the_running_one()
    {
        Assert.Equal(SkillResult.None, Use(Attack));
        Assert.Equal((true, 0), (role.IsSkillExecuting(), Skills.GetCurrentSkill()!.comboIndex));
        // Combo 0 is still before its link, so a further press is turned away until StepUntilLink
        // has run.
        Assert.Equal(SkillResult.WaitingCombo, Skills.CanUseSkill(Attack, true));
        StepUntilLink();
        Assert.Equal(SkillResult.None, Use(Attack));
        Assert.Equal(1, Skills.GetCurrentSkill()!.comboIndex);

        // A combo that is interrupted before its link stays the next one.
        StepFrames(2);
        Skills.ImmediateUseSkill(Skills.GetSkill(Roll)!, false, 0);
        Assert.Equal(Roll, Skills.GetCurrentSkill()!.skillId);
        Assert.Equal(1, Skills.GetSkill(Attack)!.nextComboIndex);
        // Three seconds are longer than the moment in which the chain can be continued, so it
        // falls back to combo 0.
        StepSeconds(3);
        Assert.Equal((false, 0), (role.IsSkillExecuting(), Skills.GetSkill(Attack)!.nextComboIndex));
    }

    [Fact]
    public void Breaking_off_a_cast_at_any_time_restores_the_states_of_the_caster()
    {
        var layer = role.layer;
        // Breaks the roll off after 0, 4, 8 and so on up to 36 frames. The layer was read before
        // the loop, so anything left behind by one pass fails the check of that pass or a later
        // one.
        for (var frames = 0; frames < 40; frames += 4)
        {
            // Both resets are needed for each pass, since a roll still on cooldown would not
            // return None.
            role.ResetSkillCDTick();
            Skills.GetSkill(Roll)!.ChangeCDTick(0);
            Assert.Equal(SkillResult.None, Use(Roll));
            StepFrames(frames);
            role.BreakSkill(int.MaxValue);
            StepFrames(1);
            Assert.Equal((false, true, true, layer), (role.IsInvincible, Skills.CanMove(), Skills.CanRotate(), role.layer));
        }
    }

    [Fact]
    public void A_cast_in_a_fight_run_by_the_server_starts_only_when_the_server_reports_it()
    {
        role.entityData.isNeedSync = true;
        var (place, facing) = (role.position, role.forward);
        // With isNeedSync set, the call only sends a request. The hero neither casts nor moves
        // during the next two seconds, and further casts are refused as long as the answer is
        // missing.
        Assert.Equal(SkillResult.WaitingServer, role.UseSkill(Attack, 1, 0, null, false));
        StepSeconds(2);
        Assert.Equal((false, place, facing), (role.IsSkillExecuting(), role.position, role.forward));
        Assert.Equal(SkillResult.WaitingServer, Skills.CanUseSkill(Attack, false));
        // A refusal ends the waiting as well and shows the player the reason.
        role.SyncUseSkillFailure(Attack, 1, SkillResult.LackMP);
        Assert.Contains("LUA_SHOW_QUICK_TIPS 法力不足", ScriptEvents);
        Assert.Equal(SkillResult.None, Skills.CanUseSkill(Attack, false));
        // The report starts the cast without another request. With 1001 as the last argument it
        // begins at combo 1, although combo 0 was not played here.
        Skills.SyncUseSkill(Attack, 1, enemy.gid, null, false, 1001);
        Assert.Equal(1, Skills.GetCurrentSkill()!.comboIndex);
        // Waits at most 200 frames for the repeat, which must play the reported combo 1 again and
        // not go back to combo 0.
        for (var i = 0; i < 200 && Skills.AgainCounter == 0; i++) StepFrames(1, Frame);
        Assert.Equal((1, 1), (Skills.AgainCounter, Skills.GetCurrentSkill()!.comboIndex));
        // Level 99 is not in the tables: the report must be logged once and must not throw.
        Skills.SyncUseSkill(Attack, 99, enemy.gid, null, false, 77);
        Assert.Single(LoggedErrors, static line => line.Contains("[SyncUseSkill]"));
    }

    [Fact]
    public void A_revived_hero_waits_for_no_cast_from_before_its_death()
    {
        role.entityData.isNeedSync = true;
        Assert.Equal(SkillResult.WaitingServer, role.UseSkill(Attack, 1, 0, null, false));
        // No answer from the server arrives in this test, so only death and rebirth can clear the
        // pending request.
        role.Kill();
        role.Rebirth(100);
        Assert.Equal(SkillResult.None, Skills.CanUseSkill(Attack, false));
    }

    [Fact]
    public void A_cast_ends_when_its_caster_dies_or_leaves()
    {
        Assert.Equal(SkillResult.None, Use(Attack));
        role.Kill();
        // Checked before any frame is stepped: death itself ends the cast, not the next update.
        Assert.False(role.IsSkillExecuting());
        StepSeconds(1);
        Assert.Equal(SkillResult.Unknown, role.CanUseSkill(Attack, false));

        var other = (EntityPlayer)AddPlayer(5, isEnemy: true, new Vector3(2, 0, 0));
        other.UseSkill(Attack, 1, 0, null, false);
        // Removed in the middle of its cast. The second that follows gives leftover events the
        // time to run, and they would show up as logged errors.
        Field.RemoveEntity(other);
        StepSeconds(1);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Cooldowns_and_costs_follow_the_attributes()
    {
        var wave = Skills.GetSkill(Wave)!;
        Assert.Equal((4, 20), (wave.CDTime, wave.CostMP));
        var mp = role.Mp;
        Assert.Equal(SkillResult.None, Use(Wave));
        Assert.Equal((4, mp - 20), (wave.CD, role.Mp));
        StepSeconds(1);
        // The change is in ten-thousandths, so -5000 halves the 4 seconds to 2. The cooldown
        // already running loses the same 2 seconds: about 3 were left, and 1 remains, not 1.5.
        role.ChangeSkillCD(Wave, -5000, 0);
        Assert.Equal(2, wave.CDTime);
        Assert.InRange(wave.CD, 0.9f, 1.1f);
        // Adds 10000 ten-thousandths, the full cost once more: 20 becomes 40.
        role.IncreaseAttrValue(FightAttrId.SkillCostMPPro, Wave, 10000);
        Assert.Equal(40, wave.CostMP);
    }

    /// <summary>
    /// Two presses leave combo 1 running when the roll cuts in. After 0.42 seconds the chain goes
    /// on with combo 2, after 0.8 it starts over. With three presses combo 2 was the one cut off,
    /// and the chain starts over even after the short wait.
    /// </summary>
    [Theory]
    [InlineData(2, 0.42f, 2)]
    [InlineData(2, 0.8f, 0)]
    [InlineData(3, 0.42f, 0)]
    public void An_interrupted_chain_can_be_continued_for_a_moment_and_then_starts_over(int presses, float wait, int combo)
    {
        Use(Attack);
        for (var i = 1; i < presses; i++)
        {
            StepUntilLink();
            Use(Attack);
        }
        StepFrames(2, Frame);
        // A roll cast the normal way moves the chain on, whereas ImmediateUseSkill in the other
        // tests leaves the interrupted combo as the next one.
        Assert.Equal(SkillResult.None, Use(Roll));
        StepSeconds(wait);
        Assert.Equal(SkillResult.None, Use(Attack));
        Assert.Equal(combo, Skills.GetCurrentSkill()!.comboIndex);
    }

    [Fact]
    public void A_chain_costs_mana_only_when_it_starts_and_when_it_starts_over()
    {
        var attack = Skills.GetSkill(Attack)!;
        Use(Attack);
        // Raised only after the first press, so the start of the chain is not affected by it.
        attack.skillCfg.CostMP = 1;
        bool isLast;
        do
        {
            StepUntilLink();
            // Hits give the hero mana.
            role.SetCurrMpValue(0);
            // Has to be read before the press, which moves the chain on. Without a next combo the
            // press would begin a new chain, and that costs mana the hero doesn't have.
            isLast = !attack.hasNextCombo;
            Assert.Equal(isLast ? SkillResult.LackMP : SkillResult.None, Use(Attack));
        }
        while (!isLast);
    }

    [Fact]
    public void A_combo_interrupted_before_its_link_plays_from_its_start_again()
    {
        // Out of reach, since a hit would slow down time.
        enemy.position = new Vector3(0, 0, 90);
        PressTwice();
        // The frames that combo 1 takes from its press to its link when nothing interrupts it.
        var whole = StepUntilLink();
        // Lets the chain run out, so that the next two presses lead to combo 1 again.
        StepSeconds(3);
        PressTwice();
        StepFrames(4, Frame);
        Skills.ImmediateUseSkill(Skills.GetSkill(Roll)!, false, 0);
        StepFrames(4, Frame);
        Press();
        // The tuple is evaluated from left to right, so comboIndex is read before StepUntilLink
        // steps any frame. An equal count shows that the 4 frames already played are not skipped.
        Assert.Equal((1, whole), (Skills.GetCurrentSkill()!.comboIndex, StepUntilLink()));

        void PressTwice()
        {
            Press();
            StepUntilLink();
            Press();
        }

        void Press() => Skills.UseSkill(Attack, 1, 0, null, false, lockTarget: false);
    }

    [Fact]
    public void The_own_hero_faces_the_target_in_front_of_it_even_if_it_attacks_another_one()
    {
        var beside = AddMonster(Sprout, new Vector3(2, 0, 0));
        role.UseSkill(Attack, 1, beside.gid, null, false);
        // The target is the monster at the side, yet the hero still looks along Z at the enemy
        // from the constructor.
        Assert.Equal((beside, Vector3.UnitZ), (Skills.Target.TEntity, role.forward));
    }

    [Fact]
    public void Too_much_fatigue_sends_the_server_no_request_if_no_skill_can_be_closed()
    {
        var wave = Skills.GetSkill(Wave)!;
        wave.skillCfg.MaxTiredValue = 100;
        role.entityData.isNeedSync = true;
        role.IncreaseTired(200);
        StepFrames(1, Frame);
        // A request to the server would make CanUseSkill return WaitingServer, so None shows that
        // none was sent.
        Assert.Equal((true, SkillResult.None), (wave.IsTiredOver, Skills.CanUseSkill(Attack, false)));
    }

    [Fact]
    public void Too_much_fatigue_closes_the_first_skill_that_can_be_closed()
    {
        var wave = Skills.GetSkill(Wave)!;
        wave.skillCfg.MaxTiredValue = 100;
        Assert.Equal(SkillResult.None, Use(Toggle));
        StepSeconds(1);
        var toggle = Skills.GetSkill(Toggle)!;
        Assert.True(toggle.IsOpen);
        // 200 exceeds the limit of 100 on Wave, but Wave cannot be closed, so the open toggle is
        // closed in its place. It plays combo 1, goes on cooldown and sets the fatigue back to 0.
        role.IncreaseTired(200);
        StepFrames(1, Frame);
        Assert.Equal((true, true, false, 1, 0),
            (wave.IsTiredOver, toggle.IsTiredOver, toggle.IsOpen, toggle.comboIndex, role.TiredValue));
        Assert.Equal((toggle, 15), (Skills.GetCurrentSkill(), toggle.CDTime));

        // A dead caster doesn't play the combo that closes the skill.
        enemy.SetCurrHpValue(enemy.MaxHp);
        role.Kill();
        role.IncreaseTired(200);
        StepSeconds(1);
        Assert.Equal((false, enemy.MaxHp), (role.IsSkillExecuting(), enemy.Hp));
    }

    [Fact]
    public void A_skill_that_fatigue_closes_is_not_repeated_in_place_of_an_interrupted_one()
    {
        Use(Toggle);
        StepSeconds(1);
        // These two attributes make Wave due for a repeat, which the break must not pass on to the
        // toggle that fatigue closes.
        role.IncreaseAttrValue(FightAttrId.SkillxPlayAgainOdd, Wave, 10000);
        role.IncreaseAttrValue(FightAttrId.SkillxPlayAgainTime, Wave, 1);
        Assert.Equal(SkillResult.None, Use(Wave));
        role.BreakSkill(int.MaxValue);
        role.IncreaseTired(200);
        for (var i = 0; i < 120; i++)
        {
            StepFrames(1, Frame);
            // Checked after each frame, since a look at the end alone could miss a repeat that had
            // already finished.
            Assert.Equal(0, Skills.AgainCounter);
        }
        Assert.True(Skills.GetSkill(Toggle)!.IsClose);
    }

    [Fact]
    public void A_toggle_whose_closing_is_interrupted_takes_its_buff_back()
    {
        Use(Toggle);
        StepSeconds(1);
        Assert.True(role.GetAttrValue(FightAttrId.DmgRedx) > 0);
        // The toggle is on cooldown after opening. Without this the second press, the one that
        // closes it, would be refused.
        Skills.GetSkill(Toggle)!.ChangeCDTick(0);
        Assert.Equal(SkillResult.None, Use(Toggle));
        StepSeconds(0.1f);
        role.BreakSkill(int.MaxValue);
        StepSeconds(1);
        Assert.Equal((true, 0), (Skills.GetSkill(Toggle)!.IsClose, role.GetAttrValue(FightAttrId.DmgRedx)));
    }

    /// <summary>Buffs play the shakes of their skill again.</summary>
    [Fact]
    public void A_cast_stays_in_its_recovery_while_events_of_its_windup_are_played()
    {
        Use(Wave);
        StepUntilLink();
        // The cast is already in its recovery, where Dash is allowed. If playing a windup event
        // set the cast back to its windup, Dash would be refused.
        role.DoSkillEventType(Wave, 0, SKILL_LOGIC_STATE_TYPE.Windup, SKILL_EVENT_TYPE.Shake);
        Assert.Equal(SkillResult.None, Skills.CanUseSkill(Dash, false));
    }

    [Fact]
    public void Hot_tea_protects_for_a_while_and_at_the_next_cast_again()
    {
        // The second pass shows that the used up protection of the first doesn't stand in the way
        // of a new one.
        for (var i = 0; i < 2; i++)
        {
            Skills.ImmediateUseSkill(Skills.GetSkill(Tea)!, false, 0);
            StepSeconds(1);
            Assert.Equal(role.MaxTemporaryHp, role.TemporaryHp);
            Assert.True(role.TemporaryHp > 0);
            // Takes away exactly the temporary health. The maximum remains until the protection
            // runs out, within the 8 seconds that follow.
            role.SetHp(-role.TemporaryHp, isMakeDead: false);
            StepSeconds(8);
            Assert.Equal(0, role.MaxTemporaryHp);
        }
    }

    [Fact]
    public void A_toggle_that_ends_during_another_cast_keeps_the_states_of_that_cast()
    {
        Use(Toggle);
        StepSeconds(0.45f);
        Assert.Equal(SkillResult.None, Use(Roll));
        // About 0.7 seconds after its start the toggle is over, while the roll is only 0.25
        // seconds old and must still be invincible.
        StepSeconds(0.25f);
        Assert.Equal((true, true), (Skills.GetSkill(Toggle)!.isFinish, role.IsInvincible));
    }

    [Fact]
    public void A_toggle_that_outlasts_another_cast_restores_movement_at_its_own_end()
    {
        Use(Toggle);
        Skills.ImmediateUseSkill(Skills.GetSkill(Roll)!, false, 0);
        role.BreakSkill(int.MaxValue);
        StepFrames(1, Frame);
        // The roll is broken off but the toggle goes on, so its end is what has to leave the hero
        // able to move.
        Assert.True(Skills.GetSkill(Toggle)!.isExecuting);
        Skills.SetMotionState(true, true);
        StepSeconds(1);
        Assert.Equal((false, true), (Skills.GetSkill(Toggle)!.isExecuting, Skills.CanMove()));
    }

    [Fact]
    public void An_unknown_skill_level_is_logged_and_casts_nothing()
    {
        Skills.SyncUseSkill(Dash, 99, enemy.gid, null, false, 0);
        Assert.False(role.IsSkillExecuting());
        Assert.DoesNotContain(Skills.GetEntitySkillList(), static skill => skill.skillId == Dash);
        Assert.Single(LoggedErrors, static line => line.Contains("[SkillInfo]"));

        // A passive skill of an unknown level is only logged too, at its start and when it hits.
        role.entityData.passiveSkill = new Dictionary<int, int> { [Dash] = 99 };
        Skills.InitPassiveSkills();
        enemy.entityData.skill = new Dictionary<int, int> { [Dash] = 99 };
        role.OnBeHitAfter(enemy, -Dash, 1);
        Assert.Equal(2, LoggedErrors.Count(static line => line.Contains("[SkillInfo]")));
    }

    [Fact]
    public void The_hero_passes_through_others_only_while_a_move_or_a_cast_needs_it()
    {
        var layer = role.sceneObject.Layer;
        Skills.SetIgnoreCollision(false, force: false);
        // No frame passes between the two moves, so the second one has to restore the layer
        // itself, at once and before the first has ended.
        Skills.MoveTo(Vector3.UnitX, 3, 1, 1, ignoreGravity: false, ignoreCollision: true);
        Assert.NotEqual(layer, role.sceneObject.Layer);
        Skills.MoveTo(Vector3.UnitX, 3, 1, 1, ignoreGravity: false, ignoreCollision: false);
        Assert.Equal(layer, role.sceneObject.Layer);

        // A corpse is no obstacle, even if the entity died while rolling.
        Use(Roll);
        StepFrames(3, Frame);
        role.Kill();
        enemy.Kill();
        StepFrames(2, Frame);
        var corpseLayer = enemy.sceneObject.Layer;
        // Gives the end of the roll time to pass. It must not put the layer of a living hero back
        // on the corpse.
        StepSeconds(0.5f);
        Assert.Equal(corpseLayer, role.sceneObject.Layer);
    }

    /// <summary>The short lunge of an attack, and rolls in slow motion, up the step and down from it.</summary>
    [Theory]
    [InlineData(0.5f, 0.15f, 60, true)]
    [InlineData(3.5f, 0.4f, 240, true)]
    [InlineData(3.5f, 0.4f, 240, false)]
    public void A_dash_goes_on_over_a_step_without_turning_back(float distance, float seconds, int framesPerSecond, bool isUp)
    {
        // The box is 10 wide and its centre lies 5 from the edge, so it begins or ends exactly at
        // x 0.8. Its centre at height -0.2 puts its top at 0.3. The hero starts 0.4 before the
        // edge, and even the short lunge, ending at 0.9, crosses it.
        const float edge = 0.8f, height = 0.3f;
        var terrace = new SceneObject("Terrace") { Position = new Vector3(edge + (isUp ? 5 : -5), height - 0.5f, 0) }
            .Add<BoxCollider>();
        terrace.Size = new Vector3(10, 1, 10);
        GameLayer.SetLayer(terrace.Object, GameLayer.Ground);
        role.position = new Vector3(0.4f, isUp ? 0 : height, 0);
        var end = role.position.X + distance;
        Skills.MoveTo(Vector3.UnitX, distance, seconds, 1, ignoreGravity: false, ignoreCollision: false);
        // Half a second of frames, longer than either dash, so the end position is also checked
        // for staying put.
        for (var i = 0; i < framesPerSecond / 2; i++)
        {
            var before = role.position.X;
            StepFrames(1, 1f / framesPerSecond);
            // In no frame may the hero slip back by more than a thousandth or overshoot the end by
            // more than 0.02.
            Assert.InRange(role.position.X, before - 1e-3f, end + 0.02f);
        }
        Assert.Equal(end, role.position.X, 0.02f);
        Assert.Equal(isUp ? height : 0, role.position.Y, 0.05f);
    }

    [Fact]
    public void A_dash_slantwise_down_a_step_does_not_bounce_at_the_edge()
    {
        const float height = 0.3f;
        const int framesPerSecond = 144;
        var terrace = new SceneObject("Terrace") { Position = new Vector3(-5, height - 0.5f, 0) }.Add<BoxCollider>();
        terrace.Size = new Vector3(10, 1, 10);
        GameLayer.SetLayer(terrace.Object, GameLayer.Ground);
        role.position = new Vector3(-0.5f, height, 0);
        // The edge lies at x 0 and the hero crosses it on a slant. Of the 3.5 units, 2 / √5 go
        // along Z, which gives about -3.13 and fits the range at the end.
        Skills.MoveTo(new Vector3(1, 0, -2).Normalized(), 3.5f, 0.4f, 1, ignoreGravity: false, ignoreCollision: false);
        for (var i = 0; i < framesPerSecond / 2; i++)
        {
            var before = role.position.Y;
            StepFrames(1, 1f / framesPerSecond);
            // The upper bound follows the previous frame, so the height may only fall, apart from
            // a rise of 0.02.
            Assert.InRange(role.position.Y, -0.02f, before + 0.02f);
        }
        Assert.InRange(role.position.Z, -3.2f, -3);
    }

    [Fact]
    public void An_entity_that_reuses_the_object_of_another_one_inherits_nothing()
    {
        var before = AddPlayer(5, isEnemy: true, new Vector3(4, 0, 0));
        // Sets a mark at x 4. If the reused object kept it, GotoSubstitute would take the new
        // player there instead of leaving it at -4.
        before.SkillCtrl!.MarkSubstitute();
        role.UseSkill(Attack, 1, before.gid, null, false);
        Assert.Same(before, Skills.Target.TEntity);
        Field.RemoveEntity(before);
        StepFrames(2, Frame);
        var next = AddPlayer(6, isEnemy: true, new Vector3(-4, 0, 0));
        // Makes sure that the object really is reused; with a new one the checks below would prove
        // nothing.
        Assert.Same(before, next);
        next.SkillCtrl!.GotoSubstitute(0, 1);
        Assert.Equal((-4, false), (MathF.Round(next.position.X), Skills.Target.HasTarget));
    }

    /// <summary>
    /// Casts at level 1 with 0 where other tests pass the gid of a target.
    /// </summary>
    private SkillResult Use(int skillId) => role.UseSkill(skillId, 1, 0, null, false);

    /// <summary>Returns the number of frames until a press can start the next combo.</summary>
    private int StepUntilLink()
    {
        var frames = 0;
        // A skill must be running, or there is no current skill to ask. The limit of 200 frames
        // keeps a combo without a link from looping forever, and the assertion then fails the
        // test.
        for (; frames < 200 && !Skills.GetCurrentSkill()!.waitComboLink; frames++) StepFrames(1, Frame);
        Assert.True(Skills.GetCurrentSkill()!.waitComboLink);
        return frames;
    }
}
