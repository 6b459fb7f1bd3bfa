using Game.Tests.Entities;

namespace Game.Tests.Combat;

/// <summary>Two fighters and a skill whose attributes the test sets, and random numbers that are known.</summary>
public abstract class HitTest : FieldTest
{
    protected const int SkillId = 9001, Section = 1;

    protected HitTest()
    {
        Hero = AddRole();
        Enemy = AddMonster(Sprout, new Vector3(0, 0, 2));
        // The fighters face each other, so that no hit comes from behind.
        Enemy.forward = -Vector3.UnitZ;
        foreach (var fighter in new[] { Hero, Enemy }) fighter.Charactor.mLevel = 20;
        Give(Hero, new FightAttr { HP = 5000, PhyAtk = 1000 });
        Give(Enemy, new FightAttr { HP = 10000, PhyDef = 300 });
        // Every chance above 0 succeeds, and the damage doesn't vary.
        RandomSource.Use(new Fixed(0));
    }

    protected EntityBase Hero { get; }

    protected EntityBase Enemy { get; }

    protected ConfSkillBase SkillBase { get; } = new() { ID = SkillId, DestroyArmorFactor = 1 };

    protected ConfSkillLevel Skill { get; } = new() { ID = SkillId, Level = 1, AggroRate = 10000, AtkValue = 10 };

    public override void Dispose()
    {
        RandomSource.Use(new Random());
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static void Give(EntityBase fighter, FightAttr attributes) => fighter.Charactor.mData = new FightData(attributes);

    protected static FightAttr AttrOf(EntityBase fighter) => fighter.Charactor.mData!.Attr;

    /// <summary>All simple attributes, in the order of their ids.</summary>
    protected static int[] Values(EntityBase fighter) => [.. Enum.GetValues<FightAttrId>().Select(AttrOf(fighter).GetSimple)];

    protected void SetDamage(int formula = 0, int argument = 0, bool ignoresGod = false, bool ignoresSuperArmor = false) =>
        Skill.DamageArgs =
            [new(Section, new ConfSkillArg_Damage(EntityCampMask.Enemy, -1, ignoresGod, ignoresSuperArmor, formula, argument))];

    /// <summary>The hero hits these targets, or else the enemy. `look` gets the results, which are gone afterwards.</summary>
    protected void Strike(
        Action<ComputeContext>? look = null, DamageSourceType source = DamageSourceType.None, params EntityBase[] defs)
    {
        using var hit = ComputeProcesser.CreateContext(
            Hero, null, Skill, SkillBase, Section, Hero.position, Hero.forward, source);
        ComputeProcesser.ProcessLocal(hit, defs.Length > 0 ? [.. defs] : [Enemy]);
        look?.Invoke(hit);
    }

    protected static ConfigSerDataFightFormula Row(
        int id, int trigger, int unit, FightAttrId attribute, int mode, string effect,
        int operation = 0, string odds = "10000;0;0", string condition = "", int buffer = 0) => new()
        {
            key = id.ToString(),
            ID = id,
            Name = "",
            Trigger = trigger,
            Unit = unit,
            AttributeId = (int)attribute,
            Mode = mode,
            Operation = operation,
            BufferId = buffer,
            PreCondition = condition,
            OddCorrect = odds,
            EffectCorrect = effect,
            FreqCorrect = "",
            TimeCorrect = "",
        };

    /// <summary>Gives the same number for every chance, and for fractions the middle of their range.</summary>
    protected sealed class Fixed(int draw) : Random
    {
        public override int Next(int minValue, int maxValue) =>
            maxValue > 10000 ? (minValue + maxValue) / 2 : Math.Min(draw, maxValue - 1);
    }
}
