/*
 * Plays the sample game's monsters and hero with their configured AIs and checks what a player
 * would see: chasing, attacking, walking home and choosing skills. The tests place entities, step
 * the game with Think or StepFrames, and look at state, position and the skill in progress.
 * AddWithAi gives a monster the AI named in its own config row, and CountAttacks uses it to
 * measure a minute of fighting. Tests that stage several fights dispose of the entities after each
 * one.
 */
namespace Game.Tests.Ai;

/// <summary>The AIs of the sample game, with their rows, trees and skills.</summary>
public sealed class SampleAiTests : AiTest
{
    private const int Lantern = 1011, Toad = 1012, Fox = 1021;

    [Theory]
    [InlineData(Sprout)]
    [InlineData(OldSprout)]
    [InlineData(Lion)]
    [InlineData(Lantern)]
    [InlineData(Toad)]
    public void Monsters_follow_the_hero_round_a_wall_and_attack(int copyId)
    {
        // The hero starts 21 away from the monster, too far to be noticed in 30 steps. The fight
        // begins only when it is moved to 2 behind the monster.
        var hero = AddRole(new Vector3(0, 0, 19));
        var monster = AddWithAi(copyId, new Vector3(0, 0, -2));
        Think(30);
        Assert.NotEqual(AIState.Combat, monster.AICtrl!.GetCurrentState());

        hero.position = monster.position + new Vector3(0, 0, -2);
        Think(3);
        Assert.Equal(AIState.Combat, monster.AICtrl.GetCurrentState());
        // Now the wall lies between the two, so the monster can't come straight along the z axis.
        hero.position = new Vector3(0, 0, 5);
        var widest = 0f;
        // The condition also records the largest sideways distance while it waits. The detour has
        // to lead beyond x = 9.5 on either side, which a walk through the wall wouldn't do.
        ThinkUntil(() =>
        {
            widest = Math.Max(widest, MathF.Abs(monster.position.X));
            return monster.position.Z > 4 && monster.IsSkillExecuting();
        }, 600);
        Assert.True(widest > 9.5f);
        // It stands while it strikes, or else it would turn away from the hero.
        Think(1);
        Assert.False(monster.isPathing);
        AssertNoErrors();
    }

    /// <summary>The attack goes on for a while after that, and its attacker can't walk meanwhile.</summary>
    [Fact]
    public void A_monster_that_kills_its_target_walks_home_after_the_attack()
    {
        var monster = AddWithAi(Sprout, new Vector3(0, 0, -2));
        Think(1);
        var hero = AddRole(new Vector3(9, 0, -9));
        monster.AICtrl!.SetValidTarget(hero, 1);
        ThinkUntil(monster.IsSkillExecuting);

        // The target vanishes while the skill still runs, so the way home has to wait for the end
        // of the attack.
        Remove(hero);
        ThinkUntil(() => monster.AICtrl.GetCurrentState() == AIState.Idle);

        Assert.InRange(monster.position.DistanceOnXZ(monster.AICtrl.BlackBoard.BeforeBattlePos), 0, 1.1f);
    }

    /// <summary>
    /// An AI thinks about ten times a second. A walk that ended a moment before the cooldown would begin again, but only at some
    /// frame rates.
    /// </summary>
    [Theory]
    [InlineData(Sprout)]
    [InlineData(Lantern)]
    public void Monsters_attack_equally_often_at_every_frame_rate(int copyId)
    {
        int[] attacks = [.. new[] { 30, 59, 75, 144 }.Select(rate => CountAttacks(copyId, 1f / rate))];
        // The fewest attacks must exceed 85% of the most: with 20 as the highest count, 18 pass
        // and 17 don't. If no rate gives an attack, 0 > 0 fails as well.
        Assert.True(attacks.Min() > 0.85f * attacks.Max(), string.Join(' ', attacks));
    }

    [Fact]
    public void A_fox_closes_in_to_bite_while_its_fire_cools_down()
    {
        const int bite = 4001, fire = 4002;
        var fox = AddWithAi(Fox, new Vector3(0, 0, -8));
        AddRole(new Vector3(5, 0, -8));
        // With the fire on cooldown, the fox can't just shoot from its distance of 5. The test
        // then waits for the bite itself, not for any skill.
        fox.SetSkillCDTick(fire, 1000);
        ThinkUntil(() => fox.IsSkillExecuting() && fox.GetCurrentSkill()!.skillId == bite, 50);
    }

    [Fact]
    public void The_lion_roars_twice_in_every_fight()
    {
        // The second fight has a new hero and a new lion, so nothing that limits the roars may
        // outlive the first one.
        for (var fight = 0; fight < 2; fight++)
        {
            var hero = AddRole(new Vector3(0, 0, -8));
            var lion = AddWithAi(Lion, new Vector3(0, 0, -4));
            var roars = new List<int>();
            var wasRoaring = false;
            // The lion's health falls from 100 to 15 percent in steps of 5, with 30 steps of
            // thinking at each level.
            for (var percent = 100; percent > 10; percent -= 5)
            {
                lion.SetCurrHpValue(lion.MaxHp * percent / 100);
                for (var i = 0; i < 30; i++)
                {
                    // The hero is healed before each step, so that it outlives the whole fight.
                    hero.SetCurrHpValue(hero.MaxHp);
                    // The roar is ready in each step, so its cooldown can't be what keeps the
                    // count at two.
                    lion.SetSkillCDTick(3003, 0);
                    Think(1);
                    var isRoaring = lion.IsSkillExecuting() && lion.GetCurrentSkill()!.skillId == 3003;
                    // A roar lasts for several steps and is counted where it begins, under the
                    // percentage of that moment.
                    if (isRoaring && !wasRoaring) roars.Add(percent);
                    wasRoaring = isRoaring;
                }
            }
            Assert.Equal(2, roars.Count);
            Assert.InRange(roars[0], 55, 70);
            Assert.InRange(roars[1], 20, 35);
            EntityManager.Instance.DisposeAllEntity();
        }
    }

    [Fact]
    public void On_auto_fight_the_hero_attacks_one_monster_after_another()
    {
        var hero = AddRole(new Vector3(0, 0, -8));
        (hero.entityData.combatRange, hero.entityData.leaveRange) = (1000000, 10000000);
        hero.AICtrl!.loadDataByID(10001);
        var attacked = new HashSet<long>();
        var monsters = new[] { 3f, 9, -6 }.Select(static x => AddMonster(Sprout, new Vector3(x, 0, -8))).ToList();
        hero.BeginHang(0.1f);
        // Each target is removed as soon as the hero strikes at it, which forces the hero to look
        // for the next. The set ignores a target that is seen twice, so the wait ends after three
        // different monsters.
        ThinkUntil(() =>
        {
            if (!hero.IsSkillExecuting() || hero.AICtrl.GetCurrValidTarget() is not { } target) return false;
            attacked.Add(target.gid);
            target.OnDispose();
            return attacked.Count == monsters.Count;
        }, 600);
        AssertNoErrors();
    }

    [Fact]
    public void An_attack_ends_the_walk_to_the_target()
    {
        const int slash = 1001;
        var hero = AddRole(new Vector3(0, 0, -8));
        AddMonster(Sprout, new Vector3(2, 0, -8));
        // The walk leads past the monster at 2 to a point at 9, so it can't have ended by itself
        // when the attack begins.
        Assert.True(hero.PathTo(new Vector3(9, 0, -8), null, false));
        Assert.True(hero.AICtrl!.Attack(slash));
        Assert.False(hero.isPathing);
    }

    /// <summary>The throw doesn't hold the hero, so a click on the ground counts at once.</summary>
    [Fact]
    public void A_walk_that_begins_during_a_throw_shows_after_it()
    {
        const int blades = 1002;
        var hero = AddRole(new Vector3(0, 0, -8));
        var animator = new SceneObject("Model").Add<Animator>();
        // The graph needs the parameter "Move", because the test reads the walk animation from it.
        animator.Graph = new AnimationGraph { Parameters = [new() { Name = "Move" }], Layers = [new()] };
        hero.AnimatorCtrl!.InitAnimator(animator);
        Assert.Equal(SkillResult.None, hero.UseSkill(blades, 1, 0, null, false));
        Assert.True(hero.PathTo(new Vector3(0, 0, -19), null, false));
        // The hero already has a path, but the throw still owns the animation. "Move" must become
        // 1 after the skill has ended.
        Assert.Equal(0, animator.GetFloat("Move"));
        StepUntil(() => !hero.IsSkillExecuting());
        StepFrames(2);
        Assert.Equal((true, 1f), (hero.isPathing, animator.GetFloat("Move")));
    }

    /// <summary>The attacks of a minute on a hero that stands still.</summary>
    private static int CountAttacks(int copyId, float frame)
    {
        const int seconds = 60;
        var hero = AddRole(new Vector3(0, 0, -8));
        var monster = AddWithAi(copyId, new Vector3(0, 0, -4));
        var (attacks, wasAttacking) = (0, false);
        // Time is summed frame by frame, so a rate of 30 gives about 1800 frames and a rate of 144
        // about 8640 for the same minute.
        for (var time = 0f; time < seconds; time += frame)
        {
            hero.SetCurrHpValue(hero.MaxHp);
            StepFrames(1, frame);
            var isAttacking = monster.IsSkillExecuting();
            if (isAttacking && !wasAttacking) attacks++;
            wasAttacking = isAttacking;
        }
        // The next count has to begin without the fighters of this one.
        EntityManager.Instance.DisposeAllEntity();
        return attacks;
    }

    private static EntityBase AddWithAi(int copyId, Vector3 place)
    {
        var monster = AddMonster(copyId, place);
        monster.AICtrl!.loadDataByID(Scenes.GetConfigCopy(copyId)!.AiId);
        return monster;
    }
}
