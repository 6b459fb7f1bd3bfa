/*
 * Follows hits through `SkillProcesser` on a field with a hero and monsters. One test uses a skill
 * and lets frames pass until its hit arrives, while the others open a hit with `OnBeginHit`, add
 * targets with `OnHit` and compute it with `OnEndHit`. The private `Strike` makes these three
 * calls in that order. Damage here isn't fixed, so the tests check ranges or whether HP changed.
 */
using Game.Tests.Entities;

namespace Game.Tests.Combat;

/// <summary>Hits that this client computes, from the use of the skill to the lost HP.</summary>
public sealed class HitFlowTests : FieldTest
{
    private const int Attack = 1001;

    [Fact]
    public void The_hero_hits_a_monster_until_it_dies()
    {
        var (role, monster) = (AddRole(), AddMonster(Sprout, new Vector3(0, 0, 2)));
        var full = monster.Hp;
        role.UseSkill(Attack, 1, 0, null, false);
        // The hit comes some frames after the skill is used, so the loop waits for the first loss
        // of HP. The limit of 120 frames makes a hit that never comes fail the test instead of
        // hanging it.
        for (var i = 0; i < 120 && monster.Hp == full; i++) StepFrames(1, Frame);
        Assert.InRange(monster.Hp, 1, full - 1);
        for (var i = 0; i < 6000 && !monster.IsDead; i++)
        {
            role.UseSkill(Attack, 1, 0, null, false);
            StepFrames(1, Frame);
        }
        Assert.True(monster.IsDead);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void A_new_hit_drops_the_targets_of_one_that_was_never_computed()
    {
        var (role, spared, struck) =
            (AddRole(), AddMonster(Sprout, new Vector3(0, 0, 2)), AddMonster(Sprout, new Vector3(1, 0, 2)));
        // The second round begins a hit while the first is still open, and just one `OnEndHit`
        // follows. The first monster was accepted as a target, yet must keep its full HP.
        foreach (var monster in new[] { spared, struck })
        {
            SkillProcesser.OnBeginHit(
                role.gid, Attack, 1, role.position, role.forward, [1], default, null, DamageSourceType.None, 0);
            Assert.True(SkillProcesser.OnHit(new EntityTargetData(monster, Vector3.UnitZ, 2)));
        }
        SkillProcesser.OnEndHit();
        Assert.Equal((true, false), (spared.Hp == spared.MaxHp, struck.Hp == struck.MaxHp));
    }

    /// <summary>Attacks give MP. A projectile that still touches an earlier target makes hits without targets.</summary>
    [Fact]
    public void A_hit_without_targets_gives_no_MP()
    {
        var (role, monster) = (AddRole(), AddMonster(Sprout, new Vector3(0, 0, 2)));
        role.SetCurrMpValue(10);
        // The null is the earlier target; the list of targets is empty.
        Strike(role, Attack, 1, null);
        Assert.Equal(10, role.Mp);
        Strike(role, Attack, 1, null, monster);
        Assert.InRange(role.Mp, 11, 20);
    }

    [Fact]
    public void A_bursting_fireball_spreads_its_burn()
    {
        const int fireball = 1102, burn = 1001;
        var (role, first, second) = (AddRole(), AddMonster(Lion, new Vector3(0, 0, 2)), AddMonster(Sprout, new Vector3(1, 0, 2)));
        // The first target doesn't burn yet, so the burst has nothing to spread.
        Strike(role, fireball, 2, first, second);
        StepSeconds(0.2f);
        Assert.False(second.HasBuffId(burn));
        // Not every hit gives the burn.
        for (var i = 0; i < 50 && !first.HasBuffId(burn); i++) Strike(role, fireball, 1, null, first);
        // Now the target from which the projectile came is burning, and the same section passes
        // the burn on to the second one.
        Strike(role, fireball, 2, first, first, second);
        Assert.True(second.HasBuffId(burn));
    }

    /// <summary>
    /// Makes one whole hit at once. `jumpedFrom` is the target that the projectile touched before,
    /// or null.
    /// </summary>
    private static void Strike(EntityBase attacker, int skill, int section, EntityBase? jumpedFrom, params EntityBase[] targets)
    {
        SkillProcesser.OnBeginHit(attacker.gid, skill, 1, attacker.position, attacker.forward, [section],
            default, jumpedFrom, DamageSourceType.None, 0);
        foreach (var target in targets) SkillProcesser.OnHit(new EntityTargetData(target, Vector3.UnitZ, 2));
        SkillProcesser.OnEndHit();
    }
}
