using static MORV.EntityExt.FightAttrId;

namespace MORV.EntityExt;

/// <summary>
/// The amounts by which the attributes of attacker and target change normal damage, first as ratios, then as fixed numbers.
/// </summary>
public static partial class ComputePipeline
{
    private const float LowestRatio = 0.1f;

    /// <summary>In the order in which the server multiplies, too.</summary>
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

    /// <summary>
    /// The sub-id under which the attribute's value is read: each side has values for properties of the other one.
    /// </summary>
    private enum By
    {
        Nothing,
        Skill,
        Buffs,
        Race,
        Power,
    }

    private static int Correct(in Hit hit, int damage)
    {
        var ratio = 1f;
        var amount = 0;
        foreach (var correction in Corrections)
        {
            if (!correction.AppliesTo(hit)) continue;
            ratio *= correction.RatioOf(hit);
            amount += Math.Max(0, correction.Difference(hit, correction.Add, correction.Reduce));
        }
        damage = Math.Max(1, FightMath.Cut(ratio * damage));
        return Math.Max(1, damage + amount);
    }

    private sealed record Correction(Case Case, By By, FightAttrId AddRatio, FightAttrId ReduceRatio,
        FightAttrId Add, FightAttrId Reduce, float Bonus = 0)
    {
        public bool AppliesTo(in Hit hit) => Case switch
        {
            Case.Crit => hit.IsCrit,
            Case.Back => hit.IsBack,
            Case.ArmorDown => hit.IsArmorDown,
            _ => true,
        };

        /// <summary>
        /// Corrections for special hits, such as crits, never lower damage; the others leave at least a tenth of it.
        /// </summary>
        public float RatioOf(in Hit hit)
        {
            var ratio = Difference(hit, AddRatio, ReduceRatio) / Constants.UnitOfPercent;
            return Case == Case.Always ? Math.Max(LowestRatio, ratio + 1) : 1 + Math.Max(0, ratio + Bonus);
        }

        public int Difference(in Hit hit, FightAttrId add, FightAttrId reduce)
        {
            var (atk, def, attacker, target) = (hit.Atk, hit.Def, hit.Context.Attacker, hit.Target);
            return By switch
            {
                By.Skill => atk.GetComplex(add, hit.Context.Skill.ID) - def.GetComplex(reduce, hit.Context.Skill.ID),
                By.Buffs => GetBuffCorrect(target, attacker, add) - GetBuffCorrect(attacker, target, reduce),
                By.Race => atk.GetComplex(add, target.Charactor.mRace) - def.GetComplex(reduce, attacker.Charactor.mRace),
                By.Power => atk.GetComplex(add, target.power) - def.GetComplex(reduce, attacker.power),
                _ => atk.GetSimple(add) - def.GetSimple(reduce),
            };
        }
    }
}
