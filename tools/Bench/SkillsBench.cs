using System.Diagnostics;
using System.Numerics;
using Engine;
using GameCore.LayerExt;
using MORV.EntityExt;

namespace Bench;

/// <summary>
/// Sixty fighters with eight skills each, half of them always casting: what their skills cost in a frame, from the search for
/// targets to the events of the timelines. Hits, projectiles and buffs are measured elsewhere.
/// </summary>
internal static class SkillsBench
{
    private const int Fighters = 60;
    private const float Half = 17, LongestDash = 9, Frame = 1 / 60f;

    /// <summary>Every fighter uses every skill before the measured frames, since the lists of a skill grow at first.</summary>
    private const int FramesBefore = 900, Frames = 1200;
    private const int Pilgrim = 1009;

    private static readonly int[] Skills = [1001, 1004, 1009, 1011, 1109, 2001, 3001, 3002];

    public static void Run(Figures figures)
    {
        RandomSource.Seed(1);
        Yard.Open(Half + LongestDash);
        // No walls, since collisions with them are measured elsewhere.
        while (World.Find(GameLayer.Wall) is { } wall)
        {
            wall.Destroy();
            World.StepUnseen(0);
        }
        var fighters = Enumerable.Range(0, Fighters).Select(Add).ToArray();
        var places = Array.ConvertAll(fighters, static fighter => fighter.position);
        AICtrl.DoEntityPowerMask = 0;
        for (var i = 0; i < 120; i++) World.StepUnseen(Frame);
        foreach (var fighter in fighters)
            foreach (var skill in Skills)
                if (fighter.SkillCtrl!.GetSkill(skill) is null)
                    throw new InvalidOperationException($"There is no skill {skill}.");
        // The texts of flying numbers would count as garbage.
        World.Find("FightHudContent")!.Destroy();
        var (frames, casts, casting) = (0, new int[Fighters], 0L);
        for (var i = 0; i < FramesBefore; i++) Step();
        Figures.WarmUp(() => Step());
        var (times, garbage) = (new double[Frames], new long[Frames]);
        for (var i = 0; i < Frames; i++) (times[i], garbage[i]) = Step();
        if (casting < frames * (long)Fighters / 2 * 8 / 10)
            throw new InvalidOperationException("The fighters cast less than 80% of the time.");
        Array.Sort(times);
        Array.Sort(garbage);
        figures.Add($"{Fighters} fighters with {Skills.Length} skills, half of them casting, a frame",
            times.Average(), "ms", 0.5);
        figures.Add("  in 99 frames of 100 at most", times[Frames * 99 / 100], "ms", 1.5);
        // Now and then the collision library leaves garbage when a dash touches an entity.
        figures.Add("  garbage in 95 frames of 100 at most", garbage[Frames * 95 / 100], "bytes", 0);

        (double Time, long Garbage) Step()
        {
            frames++;
            // A paused frame updates the entities without skills and AI. The skills follow alone, to be measured.
            CTimerManager.Instance.SetPause(1, isForce: true);
            World.StepUnseen(Frame);
            CTimerManager.Instance.ResetTimeScale();
            foreach (var fighter in fighters) fighter.SetCurrHpValue(fighter.MaxHp);
            for (var f = 0; f < Fighters; f += 2)
            {
                var ctrl = fighters[f].SkillCtrl!;
                if (ctrl.IsExecuting())
                {
                    casting++;
                    continue;
                }
                // Back to the start, since dashes would finally lead out of the yard.
                fighters[f].position = places[f];
                if (ctrl.GetSkill(Skills[(f / 2 + casts[f]++) % Skills.Length]) is { } next)
                    ctrl.ImmediateUseSkill(next, forceAuto: true, next.nextComboIndex);
            }
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            foreach (var fighter in fighters) fighter.SkillCtrl!.OnUpdate(Frame);
            return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    private static EntityBase Add(int number)
    {
        var place = new Vector3(RandomSource.Range(1 - Half, Half - 1), 0, RandomSource.Range(1 - Half, Half - 1));
        return Yard.Add(Pilgrim, number, number % 4 < 2 ? EntityCampMask.Enemy : EntityCampMask.Friend, place);
    }
}
