/*
 * Stages fights in an arena and reads their outcome from hit points, the time scale and pictures.
 * The first test sends its blows through Strike, one after another by the same hero, whose
 * attributes it changes in between, so the order of the blows matters. The second casts a skill
 * itself and lets one very long frame fall into it. Both await the birth of their fighters before
 * the first cast.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at hits, from the cast to the damage number.</summary>
public sealed class HitTours
{
    private const int Slash = 1001, Dash = 1004, Flame = 4003;

    [Fact]
    public void Hits_can_be_seen_and_the_lions_armor_breaks_in_slow_motion()
    {
        var (crit, life, god, slow) = SceneHost.Visit(static () => Arena.Open(7), static () =>
        {
            var hero = Arena.AddHero(new Vector3(0, 0, -1), face: 0);
            var sprout = Arena.AddMonster(Arena.Sprout, new Vector3(0, 0, 0.8f));
            var guarded = Arena.AddMonster(Arena.OldSprout, new Vector3(3, 0, 0.8f));
            var lion = Arena.AddMonster(Arena.Lion, new Vector3(-4, 0, 2));
            foreach (var fighter in (EntityBase[])[hero, sprout, guarded, lion]) Arena.AwaitBirth(fighter);
            // The lion's entrance comes first.
            for (var i = 0; i < 480; i++) World.StepUnseen();
            var own = hero.Charactor.mData!;
            (own.Attr.Crit, own.Attr.Hit, own.MaxHp) = (10000, 20, 5000);
            // Leaves 4000 points of room below MaxHp, so that life won by the blow shows as more
            // than 1000.
            hero.SetCurrHpValue(1000);

            var whole = sprout.Hp;
            Strike(hero, sprout);
            SceneHost.Picture("hits-crit", 8);
            var (crit, life) = (sprout.Hp < whole, hero.Hp > 1000);
            SceneHost.Picture("hits-life", 16);

            guarded.SetStateGodBati(1, 0);
            whole = guarded.Hp;
            Strike(hero, guarded);
            SceneHost.Picture("hits-immune", 8);
            var god = guarded.Hp == whole;

            // The earlier blows used 20; this one has to break the lion's armor, and the value
            // stays for the last blow on the sprout.
            own.Attr.Hit = 100000;
            Strike(hero, lion);
            SceneHost.Picture("hits-break", 4);
            var slow = Clock.TimeScale;
            SceneHost.Picture("hits-broken", 40);
            while (hero.IsSkillExecuting()) World.StepUnseen();
            sprout.SetCurrHpValue(1);
            Strike(hero, sprout);
            for (var i = 0; i < 5; i++) SceneHost.Picture($"hits-dead{i}", 6);
            return (crit, life, god, slow);
        });
        Assert.Equal((true, true, true, 0.05f), (crit, life, god, slow));
    }

    /// <summary>
    /// In a single step, the flame would fly past its target, and the dash would end behind the target before its hit.
    /// </summary>
    [Theory]
    [InlineData(Dash)]
    [InlineData(Flame)]
    public void Skills_hit_although_a_frame_takes_a_third_of_a_second(int skill)
    {
        var lost = SceneHost.Visit(static () => Arena.Open(7), () =>
        {
            var hero = Arena.AddHero(new Vector3(0, 0, -2), face: 0);
            var sprout = Arena.AddMonster(Arena.Sprout, new Vector3(0, 0, 2.4f));
            foreach (var fighter in (EntityBase[])[hero, sprout]) Arena.AwaitBirth(fighter);
            var whole = sprout.Hp;
            Assert.Equal(SkillResult.None, hero.UseSkill(skill, 1, sprout.gid, null, false));
            for (var i = 0; i < 12; i++) World.StepUnseen();
            // This one frame lasts as long as twenty at 60 per second and comes twelve steps after
            // the cast, with the target 4.4 units from where the hero began.
            GameWindow.ShowFrame(1 / 3f);
            for (var i = 0; i < 30; i++) World.StepUnseen();
            return whole - sprout.Hp;
        });
        Assert.True(lost > 0);
    }

    /// <summary>Casts at a target, and steps on until it was hit or resisted.</summary>
    private static void Strike(EntityBase hero, EntityBase target)
    {
        while (hero.IsSkillExecuting()) World.StepUnseen();
        // Stands the hero one unit beyond the target's radius on its near side: a target at z 0.8
        // with radius 0.5 puts the hero at z -0.7.
        hero.position = target.position - Vector3.UnitZ * (target.radius + 1);
        hero.forward = Vector3.UnitZ;
        // A refused cast fails the test here instead of passing for a resisted hit.
        Assert.Equal(SkillResult.None, hero.UseSkill(Slash, 1, target.gid, null, false));
        for (var i = 0; i < 14; i++) World.StepUnseen();
    }
}
