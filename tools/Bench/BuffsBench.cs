/*
 * Measures what BuffCtrl.OnUpdate costs while buffs merely last. Run places the fighters, gives
 * each of them every entry of Buffs through Make, and checks that all are enabled. Its Step
 * updates the buff controllers alone, so the rest of the world stays out of the figures. Garbage
 * is counted in a loop of its own before Figures.Compare takes the time.
 */
using System.Numerics;
using Engine;
using GameData;
using MORV.EntityExt;
using MORV.EntityExt.Buffers;

namespace Bench;

/// <summary>Sixty fighters with twenty buffs each, while no buff begins, ends or does damage.</summary>
internal static class BuffsBench
{
    private const int Fighters = 60;
    private const int Frames = 1000;
    private const float Frame = 1 / 60f;
    /// <summary>
    /// In milliseconds. The 1200 steps before the timing cover only 20 seconds of game time.
    /// </summary>
    private const int Hour = 3_600_000;

    /// <summary>Twelve kinds with effects of their own, and eight that change an attribute.</summary>
    private static readonly (BuffTypeEnum Kind, int[] Args)[] Buffs =
    [
        (BuffTypeEnum.Stun, []), (BuffTypeEnum.Freeze, []), (BuffTypeEnum.Silence, []), (BuffTypeEnum.Stealth, []),
        (BuffTypeEnum.Burn, [0, 0, 0, 1, Hour]), (BuffTypeEnum.Poison, [0, 0, 0, 1, Hour]),
        (BuffTypeEnum.Pet_A_LongXin, [1000, 1000, 100]), (BuffTypeEnum.Skill_Passive_ShiJiChuFa, [1, 3, 1, 1006, 1]),
        (BuffTypeEnum.Talisman_PanGuFu, [0, 2000, 8000, 1000, 1, 0, 10]), (BuffTypeEnum.Skill_ZiTai, [1000, 1002]),
        (BuffTypeEnum.Pet_A_SheHun, [100, 1000]), (BuffTypeEnum.Pet_A_ChongSheng, [3000, 0]),
        .. Enumerable.Repeat((BuffTypeEnum.CommonValue, new[] { (int)FightAttrId.PhyAtk, 100, 5 }), 8),
    ];

    public static void Run(Figures figures)
    {
        Yard.Open(20);
        // Ten columns and six rows, one unit apart: fighter 37 stands at x = 2, z = 0.
        var fighters = Enumerable.Range(0, Fighters)
            .Select(static i => Yard.Add(1001, i, EntityCampMask.Enemy, new Vector3(i % 10 - 5, 0, i / 10 - 3))).ToArray();
        for (var i = 0; i < 120; i++) World.StepUnseen(Frame);
        // Each fighter is both the source and the target of its buffs.
        foreach (var fighter in fighters)
            for (var i = 0; i < Buffs.Length; i++) fighter.AttackBuffer(fighter, Make(fighter, i));
        var all = new List<BuffBase>();
        foreach (var fighter in fighters) fighter.BuffCtrl!.GetBuffers(all);
        // Expects 60 * 20 = 1200. A buff that was refused or had pushed out another would make the
        // frame look cheaper than it is.
        if (all.Count(static buff => buff.IsEnabled) != Fighters * Buffs.Length)
            throw new InvalidOperationException("Not all buffs are enabled.");
        // Lets code be compiled and lists grow before garbage is counted.
        for (var i = 0; i < 200; i++) Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Frames; i++) Step();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        figures.Add($"{Fighters} fighters with {Buffs.Length} buffs each, a frame", Figures.Compare(Frames, Step)[0], "ms", 0.3);
        figures.Add("  garbage a frame", (double)garbage / Frames, "bytes", 0);

        void Step()
        {
            foreach (var fighter in fighters) fighter.BuffCtrl!.OnUpdate(Frame);
        }
    }

    /// <summary>
    /// The number goes into the ids, so the eight equal CommonValue entries still count as
    /// different buffs. The longest possible duration keeps them from ending during the run.
    /// </summary>
    private static BuffData Make(EntityBase fighter, int number) => new()
    {
        AttackGId = fighter.gid,
        Duration = int.MaxValue,
        Args = Buffs[number].Args,
        Conf = new ConfigSerDataSkillBuff { ID = BuffHelper.ToLevelId(20000 + number, 1) },
        BaseConf = new ConfigSerDataSkillBuffBase
        {
            ID = 20000 + number,
            Name = "",
            State = (int)Buffs[number].Kind,
            IsBenefit = 1,
            Replace = [1],
            Element = -2,
        },
    };
}
