using static MORV.EntityExt.FightAttrId;

namespace MORV.EntityExt;

/// <summary>What both sides' attributes add to normal damage or take from it, first as ratios, then as amounts.</summary>
public static partial class ComputePipeline
{
    private const float LowestRatio = 0.1f;

    /// <summary>The server multiplies in this order too.</summary>
    private static readonly Correction[] Corrections =
    [
        new(Case.Crit, By.Nothing, CritAddx, UnCritAddx, CritAdd, UnCritAdd, Bonus: 0.5f),
        new(Case.Back, By.Nothing, BackHitDamagePro, UnBackHitDamagePro, BackHitDamageValue, UnBackHitDamageValue, Bonus: 1),
        new(Case.ArmorDown, By.Nothing, ForArmorBreakDmgAddPro, default, ForArmorBreakDmgAddValue, default),
        new(Case.Always, By.Skill, SkillDmgAddx, SkillDmgRedx, SkillDmgAdd, SkillDmgRed),
        new(Case.Always, By.Buffs, BuffDmgAddx, BuffDmgRedx, BuffDmgAdd, BuffDmgRed),
        new(Case.Always, By.Race, RaceDmgAddx, RaceDmgRedx, RaceDmgAdd, RaceDmgRed),
        new(Case.Always, By.Power, MonstDmgAddx, MonstDmgRedx, MonstDmgAdd, MonstDmgRed),
        new(Case.Always, By.Nothing, DmgAddx, DmgRedx, DmgAdd, DmgRed),
    ];

    private enum Case
    {
        Always,
        Crit,
        Back,
        ArmorDown,
    }

    /// <summary>Which of an attribute's values counts: each side's for what the other one is.</summary>
    private enum By
    {
        Nothing,
        Skill,
        Buffs,
        Race,
        Power,
    }

    private static int Correct(in Blow blow, int damage)
    {
        var ratio = 1f;
        var amount = 0;
        foreach (var correction in Corrections)
        {
            if (!correction.AppliesTo(blow)) continue;
            ratio *= correction.RatioOf(blow);
            amount += Math.Max(0, correction.Difference(blow, correction.Add, correction.Reduce));
        }
        damage = Math.Max(1, FightMath.Cut(ratio * damage));
        return Math.Max(1, damage + amount);
    }

    private sealed record Correction(Case Case, By By, FightAttrId AddRatio, FightAttrId ReduceRatio, FightAttrId Add, FightAttrId Reduce,
        float Bonus = 0)
    {
        public bool AppliesTo(in Blow blow) => Case switch
        {
            Case.Crit => blow.IsCrit,
            Case.Back => blow.IsBack,
            Case.ArmorDown => blow.IsArmorDown,
            _ => true,
        };

        /// <summary>What only some blows have never lowers damage; the rest leaves a tenth of it.</summary>
        public float RatioOf(in Blow blow)
        {
            var ratio = Difference(blow, AddRatio, ReduceRatio) / Constants.UnitOfPercent;
            return Case == Case.Always ? Math.Max(LowestRatio, ratio + 1) : 1 + Math.Max(0, ratio + Bonus);
        }

        public int Difference(in Blow blow, FightAttrId add, FightAttrId reduce)
        {
            var (atk, def, attacker, target) = (blow.Atk, blow.Def, blow.Context.Attacker, blow.Target);
            return By switch
            {
                By.Skill => atk.GetComplex(add, blow.Context.Skill.ID) - def.GetComplex(reduce, blow.Context.Skill.ID),
                By.Buffs => GetBuffCorrect(target, attacker, add) - GetBuffCorrect(attacker, target, reduce),
                By.Race => atk.GetComplex(add, target.Charactor.mRace) - def.GetComplex(reduce, attacker.Charactor.mRace),
                By.Power => atk.GetComplex(add, target.power) - def.GetComplex(reduce, attacker.power),
                _ => atk.GetSimple(add) - def.GetSimple(reduce),
            };
        }
    }
}
