using System.Diagnostics;
using System.Numerics;
using Engine;
using MORV.EntityExt;

namespace Bench;

/// <summary>
/// An area hit on twenty targets with buffs, from the first call to the last event, with the sample's formulas and one hook, but
/// without flying numbers.
/// </summary>
internal static class HitsBench
{
    private const int Targets = 20;
    private const int Hits = 2000;
    private const int FireRain = 1103;

    /// <summary>One buff reduces the damage taken, the other one the speed.</summary>
    private static readonly int[] Buffs = [1003001, 1007001];
    private static readonly int[] Sections = [1];

    public static void Run(Figures figures)
    {
        RandomSource.Seed(1);
        Yard.Open(20);
        var attacker = Yard.Add(1012, Targets, EntityCampMask.Friend, default);
        var targets = Enumerable.Range(0, Targets)
            .Select(static i => Yard.Add(1001, i, EntityCampMask.Enemy, new Vector3(i % 5 - 2, 0, i / 5 - 2))).ToArray();
        for (var i = 0; i < 120; i++) World.StepUnseen(1 / 60f);
        AICtrl.DoEntityPowerMask = 0;
        foreach (var target in targets)
        {
            // Without armor, since breaking it would start a buff.
            target.Charactor.mData!.MaxArmor = 0;
            target.SetArmor(-target.Armor);
            foreach (var buff in Buffs) BufferProcesser.AddBuffer(target, null, target, buff, int.MaxValue);
        }
        if (!Array.TrueForAll(targets, static target => target.HasBuffId(1003) && target.HasBuffId(1007)))
            throw new InvalidOperationException("A target lacks its buffs.");
        CustomProcesser.Instance.Register((IComputeDamage)new Hook());
        // No crits and no numbers: the effects of the one and the texts of the other would count as garbage.
        attacker.Charactor.mData!.Attr.Crit = 0;
        World.Find("FightHudContent")!.Destroy();
        Figures.WarmUp(() => Hit());
        var (times, garbage) = (new double[Hits], 0L);
        for (var i = 0; i < Hits; i++)
        {
            (times[i], var bytes) = Hit();
            garbage += bytes;
        }
        if (Array.Exists(targets, static target => target.Hp == target.MaxHp))
            throw new InvalidOperationException("A target took no damage.");
        figures.Add($"an area hit on {Targets} with buffs, a target", times.Average(), "µs", 20);
        figures.Add("  garbage a hit", (double)garbage / Hits, "bytes", 0);

        (double Time, long Garbage) Hit()
        {
            World.StepUnseen(2);
            foreach (var target in targets) target.SetCurrHpValue(target.MaxHp);
            attacker.SetCurrHpValue(attacker.MaxHp);
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            SkillProcesser.OnBeginHit(
                attacker.gid, FireRain, 1, attacker.position, attacker.forward,
                Sections, default, null, DamageSourceType.None, 0);
            foreach (var target in targets) SkillProcesser.OnHit(new EntityTargetData(target, Vector3.UnitZ, 1));
            SkillProcesser.OnEndHit();
            return (Stopwatch.GetElapsedTime(start).TotalMicroseconds / Targets, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }

    private sealed class Hook : IComputeDamage
    {
        public void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs)
        {
            foreach (var result in context.DamageResults) result.Aggro++;
        }
    }
}
