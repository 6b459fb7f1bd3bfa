using System.Diagnostics;
using System.Numerics;
using Engine;
using MORV.EntityExt;

namespace Bench;

/// <summary>
/// Sixty fighters with eight skills each, every second one casting one after the other: what their skills cost a frame, from the look
/// around to the events of the timelines. Whom the blows hit is reckoned elsewhere, and so are projectiles.
/// </summary>
internal static class SkillsBench
{
    private const int Fighters = 60;
    private const float Half = 17, Frame = 1 / 60f;
    private const int FramesBefore = 300, Frames = 1200;
    private const int Pilgrim = 1009;

    private static readonly int[] Skills = [1001, 1004, 1005, 1009, 1011, 1109, 2001, 3001];

    public static void Run(Figures figures)
    {
        RandomSource.Seed(1);
        Yard.Open(Half);
        var fighters = Enumerable.Range(0, Fighters).Select(Add).ToArray();
        AICtrl.DoEntityPowerMask = 0;
        for (var i = 0; i < 120; i++) World.StepUnseen(Frame);
        foreach (var fighter in fighters)
            foreach (var skill in Skills)
                if (fighter.SkillCtrl!.GetSkill(skill) is null) throw new InvalidOperationException($"There is no skill {skill}.");
        // Numbers that fly are texts.
        World.Find("FightHudContent")!.Destroy();
        var (times, garbage, casts, casting) = (new double[Frames], 0L, 0, 0L);
        for (var i = -FramesBefore; i < Frames; i++)
        {
            // Paused, a frame steps everybody but his skills and his mind: the skills come alone after it.
            CTimerManager.Instance.SetPause(1, isForce: true);
            World.StepUnseen(Frame);
            CTimerManager.Instance.ResetTimeScale();
            foreach (var fighter in fighters) fighter.SetCurrHpValue(fighter.MaxHp);
            for (var f = 0; f < Fighters; f += 2)
            {
                var ctrl = fighters[f].SkillCtrl!;
                if (ctrl.IsExecuting()) casting++;
                else if (ctrl.GetSkill(Skills[casts++ % Skills.Length]) is { } next) ctrl.ImmediateUseSkill(next, forceAuto: true, next.nextComboIndex);
            }
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            foreach (var fighter in fighters) fighter.SkillCtrl!.OnUpdate(Frame);
            if (i < 0) continue;
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        if (casting < (FramesBefore + Frames) * (long)Fighters / 2 * 8 / 10) throw new InvalidOperationException("They do not cast.");
        Array.Sort(times);
        figures.Add($"{Fighters} fighters with {Skills.Length} skills, half of them casting, a frame", times.Average(), "ms", 0.5);
        figures.Add("  in 99 frames of 100 at most", times[Frames * 99 / 100], "ms", 1.5);
        figures.Add("  garbage a frame", (double)garbage / Frames, "bytes", 0);
    }

    private static EntityBase Add(int number)
    {
        var place = new Vector3(RandomSource.Range(1 - Half, Half - 1), 0, RandomSource.Range(1 - Half, Half - 1));
        return Yard.Add(Pilgrim, number, number % 4 < 2 ? EntityCampMask.Enemy : EntityCampMask.Friend, place);
    }
}
