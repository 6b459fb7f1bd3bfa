/*
 * Plays walks and fights in small scenes and checks how the AI behaves, with pictures on the way.
 * Each tour runs inside SceneHost.Visit, whose delegate drives the world and may hand back a value
 * to check afterwards. The world moves on as Until, World.StepUnseen and the pictures step it, so
 * the order of waits and pictures decides what is seen. The tours about danger share a chain: Warn
 * places a threat, IsLate renews it, IsRolling spots the reply and RollsOutOf judges it.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Looks at AIs at work: their marks, paths and skills.</summary>
public sealed class AiTours
{
    private const int Roll = 1009;
    private const int DangerMark = 30201, DangerBox = 30203;

    /// <summary>Where the court's wall stands, and how far its gate reaches to both sides.</summary>
    private const float Wall = -2.2f, Gate = 2.6f;

    [Fact]
    public void A_pack_warns_chases_round_a_wall_and_fights()
    {
        var crossings = SceneHost.Visit("pack", static () =>
        {
            var hero = EntityManager.Instance.EntityRole!;
            EntityBase[] pack = [.. EntityManager.Instance.GetAllEntity().Where(static entity => entity is EntityMonster)];
            SceneHost.Picture("pack-idle", 90);
            Assert.All(pack, static sprout => Assert.Equal(AIState.Idle, sprout.AICtrl!.GetCurrentState()));

            hero.position = new Vector3(5.5f, 0, -6);
            Until(() => pack.Any(static sprout => sprout.AICtrl!.GetCurrentState() == AIState.Alert), "a warning");
            SceneHost.Picture("pack-warns", 20);
            Until(() => pack.All(static sprout => sprout.AICtrl!.GetCurrentState() == AIState.Combat), "their anger");

            var crossings = new List<float>();
            var isSeen = false;
            Until(() =>
            {
                // A sprout counts as crossing while its Z lies between -2.4 and -2.0; its X then
                // tells where it passed the wall. The list only grows, so isSeen stays true after
                // the first crossing and the picture is taken once.
                foreach (var sprout in pack)
                    if (MathF.Abs(sprout.position.Z - Wall) < 0.2f) crossings.Add(sprout.position.X);
                if (!isSeen && crossings.Count > 0) SceneHost.Picture("pack-chases");
                isSeen = crossings.Count > 0;
                return pack.Any(static sprout => sprout.IsSkillExecuting());
            }, "a hit");
            SceneHost.Picture("pack-fights", 15);
            return crossings;
        });
        // Without this check the next one would pass on an empty list.
        Assert.NotEmpty(crossings);
        Assert.All(crossings, static x => Assert.InRange(x, -Gate, Gate));
    }

    [Fact]
    public void A_shut_gate_stops_a_hero_on_a_path_until_it_opens()
    {
        SceneHost.Visit("gate", static () =>
        {
            var hero = EntityManager.Instance.EntityRole!;
            var hasArrived = false;
            // The callback runs when the walk ends, which may be short of the target: at the shut
            // gate the hero stops with Z between -4.2 and -2.6 although he was sent to 5.
            void Send() => hero.PathTo(new Vector3(0, 0.3f, 5), () => hasArrived = true, false);
            Send();
            Until(() => hasArrived, "the end of his way");
            SceneHost.Picture("gate-shut");
            Assert.InRange(hero.position.Z, Wall - 2, Wall - 0.4f);

            ScenesManager.Instance.currentScene!.SetSceneWallSwitch([1]);
            // Cleared before the second walk, or the wait below would end at once on the first
            // arrival.
            hasArrived = false;
            Send();
            Until(() => hasArrived, "the end of his way");
            SceneHost.Picture("gate-open");
            Assert.Equal(5, hero.position.Z, 0.3f);
            return true;
        });
    }

    [Fact]
    public void In_auto_fight_the_hero_rolls_out_of_danger_and_yields_to_the_player()
    {
        SceneHost.Visit("alone", static () =>
        {
            var hero = EntityManager.Instance.EntityRole!;
            Player.Press("UIFight/SkillButtons/Auto/btnAuto");
            Until(() => hero.IsHang() && hero.IsSkillExecuting(), "his first hit");
            SceneHost.Picture("alone-fights", 10);

            Until(() => !hero.IsSkillExecuting(), "its end");
            var danger = Warn(hero, hero.position);
            SceneHost.Picture("alone-warned", 4);
            // IsLate returns false in any case, so only a roll ends this wait; it is called to
            // replace danger once that warning has run out. Passing danger by reference lets
            // RollsOutOf judge the warning that the hero answered.
            Until(() => IsRolling(hero) || IsLate(ref danger, () => Warn(hero, hero.position)), "a roll");
            SceneHost.Picture("alone-rolls", 12);
            Assert.True(RollsOutOf(danger, hero));
            SceneHost.Picture("alone-safe");

            Input.Press(Key.S);
            Until(() => hero.isMoving, "steps");
            Assert.False(hero.IsHang());
            SceneHost.Picture("alone-led", 20);
            return true;
        });
    }

    [Fact]
    public void A_partner_turns_to_a_target_that_the_hero_has_hit_three_times()
    {
        SceneHost.Visit("partner", static () =>
        {
            var (hero, partner) = (EntityManager.Instance.EntityRole!, EntityManager.Instance.GetUpdateEntity(2)!);
            // Sorted by X, so that the indexes do not depend on the order of GetAllEntity: the
            // partner begins with the first monster and is drawn to the second.
            EntityBase[] monsters =
            [
                .. EntityManager.Instance.GetAllEntity().Where(static entity => entity is EntityMonster)
                    .OrderBy(static m => m.position.X),
            ];
            Until(() => partner.AICtrl!.GetCurrValidTarget() == monsters[0] && partner.IsSkillExecuting(), "his own fight");
            SceneHost.Picture("partner-apart", 10);
            var (hits, combo, steps) = (0, hero.GetComboConter(), 0);
            // steps rises with each pass, so presses fall on passes 0, 12, 24 and so on, and only
            // while no skill runs.
            Until(() =>
            {
                // Every press makes the button wait a moment anew.
                if (steps++ % 12 == 0 && !hero.IsSkillExecuting()) Player.Press("UIFight/SkillButtons/btnNormal");
                // A rise of the combo counter counts as one hit; a fall only resets the
                // comparison. Counting comes before the look at the partner's target, so the hit
                // that turns him is among the 3.
                if (hero.GetComboConter() > combo) hits++;
                combo = hero.GetComboConter();
                return partner.AICtrl!.GetCurrValidTarget() == monsters[1];
            }, "his turn");
            Assert.Equal(3, hits);
            Until(() => Vector3.Distance(partner.position, monsters[1].position) < 3 && partner.IsSkillExecuting(), "his help");
            SceneHost.Picture("partner-helps", 5);
            return true;
        });
    }

    /// <summary>The hit will fall to one side: only the partner on that side has to leave.</summary>
    [Fact]
    public void A_partner_rolls_out_of_danger_and_another_behind_it_fights_on()
    {
        var (isSafe, stays) = SceneHost.Visit("partners", static () =>
        {
            var (before, behind) = (EntityManager.Instance.GetUpdateEntity(2)!, EntityManager.Instance.GetUpdateEntity(3)!);
            Until(() => before.IsSkillExecuting() && behind.IsSkillExecuting(), "their hits");
            var danger = Threaten();
            SceneHost.Picture("partners-warned", 6);
            Until(() => IsRolling(before) || IsLate(ref danger, Threaten), "a roll");
            SceneHost.Picture("partners-roll", 12);
            var isSafe = RollsOutOf(danger, before);
            SceneHost.Picture("partners-safe");
            var stays = true;
            // Watches the other partner until the warning runs out; with &= a single roll is not
            // forgotten.
            while (danger.IsValid)
            {
                stays &= !IsRolling(behind);
                World.StepUnseen();
            }
            return (isSafe, stays);

            Warning Threaten() => Warn(before, Arena.Middle + new Vector3(0, 0.3f, 0), SKILL_AOE_TYPE.Rectangle, 4);
        });
        Assert.True(isSafe && stays, $"{isSafe} {stays}");
    }

    /// <summary>Warns of a hit in two seconds, as soon as `whom` is free to roll: AI reacts only to a new warning.</summary>
    private static Warning Warn(EntityBase whom, Vector3 place, SKILL_AOE_TYPE shape = SKILL_AOE_TYPE.Circle, float size = 1.2f)
    {
        // One number sets both sides: the zone lasts 2 seconds and the mark plays at a timeScale
        // of 1 / 2 = 0.5. In the same way size scales both the drawn mark and the tested area, so
        // they have to be changed together.
        const float seconds = 2;
        var isBox = shape == SKILL_AOE_TYPE.Rectangle;
        var mark = EffectManager.Instance.CreateEffect();
        mark.OnStart(new EffectStartData
        {
            effectId = isBox ? DangerBox : DangerMark,
            playTime = float.MaxValue,
            initPoint = place,
            initDir = Vector3.UnitX,
            isScale = true,
            localScale = new Vector3(size, 1, size),
            timeScale = 1 / seconds,
        });
        // A zone warns only with a loaded effect, and its time runs from its creation. Waiting
        // first for the mark and for a fighter who can roll keeps both delays out of the two
        // seconds.
        Until(() => mark.Loaded && whom.CanUseSkill(Roll, false) == SkillResult.None, "a free moment");
        return WarningManager.Create(new WarningData(0, 0, 0, 0, new SkillEventWarning
        {
            duration = seconds,
            aoeType = shape,
            aoeRadius = size,
            aoeWidth = size,
            aoeLength = size,
        }), mark);
    }

    /// <summary>
    /// A fighter that began a skill in the frame of the warning misses it, and is warned anew when it has passed.
    /// </summary>
    private static bool IsLate(ref Warning danger, Func<Warning> warn)
    {
        if (!danger.IsValid) danger = warn();
        return false;
    }

    /// <summary>Whether the roll leads out of the danger; where the fighter goes afterwards does not matter.</summary>
    private static bool RollsOutOf(Warning danger, EntityBase fighter)
    {
        var isOut = false;
        Until(() =>
        {
            // It is enough to be seen outside once while the warning is still valid; leaving after
            // it has run out does not count. The position is read before the roll's end is tested,
            // so the frame in which the roll ends counts too.
            isOut |= danger.IsValid && !danger.InArea(fighter.position, fighter.radius);
            return !IsRolling(fighter);
        }, "the end of his roll");
        return isOut;
    }

    /// <summary>
    /// The current skill is read only while one is executing, as it may be null otherwise.
    /// </summary>
    private static bool IsRolling(EntityBase fighter) => fighter.IsSkillExecuting() && fighter.GetCurrentSkill()!.skillId == Roll;

    private static void Until(Func<bool> happens, string what)
    {
        // The condition is tested before each step, so one that holds already costs no frame.
        // After 1800 steps without success the tour fails and names what it waited for.
        for (var i = 0; i < 1800; i++)
        {
            if (happens()) return;
            World.StepUnseen();
        }
        Assert.Fail($"{what} did not come");
    }
}
