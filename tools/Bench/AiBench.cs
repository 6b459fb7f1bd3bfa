using System.Diagnostics;
using System.Numerics;
using Engine;
using MORV.EntityExt;

namespace Bench;

/// <summary>
/// Sixty fighters without models, half of them enemies, in a yard with walls: what their AI costs in a frame, including the
/// search for paths and the shared aggro.
/// </summary>
internal static class AiBench
{
    private const int Fighters = 60;
    private const int SquareUnitsOfFighter = 20;
    private const float Frame = 1 / 60f;

    /// <summary>Long enough for all pools to reach their full size.</summary>
    private const int FramesBefore = 3600;

    /// <summary>Fills the pool with more effects than the fighters ever show at once.</summary>
    private const int Effects = 300;
    private const int Frames = 3600;

    private static readonly float Half = MathF.Sqrt(Fighters * SquareUnitsOfFighter) / 2;

    /// <summary>Rows of "Copy": a pack of eight, three casters, a loner, two heroes on auto-fight, and a lion.</summary>
    private static readonly int[] Kinds =
        [1009, 1001, 1001, 1001, 1001, 1001, 1011, 1009, 1001, 1001, 1001, 1011, 1011, 1012, 1003];

    public static void Run(Figures figures)
    {
        RandomSource.Seed(1);
        Yard.Open(Half);
        var fighters = Enumerable.Range(0, Fighters).Select(Add).ToArray();
        for (var i = 0; i < Effects; i++)
            fighters[0].StartEffect(effectId: 12, playTime: 0, effectPoint: 0, isFollow: false, Vector3.One);
        for (var i = 0; i < FramesBefore; i++) Step();
        Figures.WarmUp(() => Step());
        var (times, garbage) = (new double[Frames], 0L);
        for (var i = 0; i < Frames; i++)
        {
            (times[i], var bytes) = Step();
            garbage += bytes;
        }
        if (fighters.Count(static f => f.AICtrl!.GetCurrentState() == AIState.Combat) < Fighters * 9 / 10)
            throw new InvalidOperationException("Fewer than nine in ten fighters are in combat.");
        Array.Sort(times);
        figures.Add($"AI of {Fighters} fighters in combat, a frame on average", times.Average(), "ms", 1);
        figures.Add("  in 99 frames of 100 at most", times[Frames * 99 / 100], "ms", 3);
        figures.Add("  garbage a frame", (double)garbage / Frames, "bytes", 1);

        (double Time, long Garbage) Step()
        {
            foreach (var fighter in fighters)
            {
                fighter.SetCurrHpValue(fighter.MaxHp);
                fighter.SetCurrMpValue(fighter.MaxMp);
            }
            // First all but the AI, then the AI alone, which is measured.
            AICtrl.DoEntityPowerMask = 0;
            World.StepUnseen(Frame);
            AICtrl.DoEntityPowerMask = -1;
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            foreach (var fighter in fighters) fighter.AICtrl!.OnUpdate(Frame);
            AggroManager.Instance.OnUpdate();
            return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    private static EntityBase Add(int number)
    {
        var place = new Vector3(RandomSource.Range(1 - Half, Half - 1), 0, RandomSource.Range(1 - Half, Half - 1));
        var camp = number % 2 == 0 ? EntityCampMask.Enemy : EntityCampMask.Friend;
        var entity = Yard.Add(Kinds[number % Kinds.Length], number, camp, place);
        // Without a plate an entity shows no speech, which would need pictures.
        UIHudManager.Instance.RemoveHud(entity.hudPoint);
        if (entity.AICtrl!.ConfAI is null) entity.AICtrl.loadDataByID(entity.aiId);
        return entity;
    }
}
