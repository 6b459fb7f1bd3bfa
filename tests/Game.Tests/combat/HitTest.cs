using Game.Tests.Entities;

namespace Game.Tests.Combat;

/// <summary>Two fighters with attributes of the test's own, a skill made for the test, and draws that are known.</summary>
public abstract class HitTest : FieldTest
{
    protected const int SkillId = 9001, Section = 1;

    protected HitTest()
    {
        Hero = AddRole();
        Enemy = AddMonster(Sprout, new Vector3(0, 0, 2));
        // Face to face: nothing comes from behind.
        Enemy.forward = -Vector3.UnitZ;
        foreach (var fighter in new[] { Hero, Enemy }) fighter.Charactor.mLevel = 20;
        Give(Hero, new FightAttr { HP = 5000, PhyAtk = 1000 });
        Give(Enemy, new FightAttr { HP = 10000, PhyDef = 300 });
        // Chances of 1 and more happen, and damage varies by nothing.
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

    /// <summary>All values by id.</summary>
    protected static int[] Values(EntityBase fighter) => [.. Enum.GetValues<FightAttrId>().Select(AttrOf(fighter).GetSimple)];

    protected void SetDamage(int formula = 0, int argument = 0, bool ignoresGod = false, bool ignoresSuperArmor = false) =>
        Skill.DamageArgs = [new(Section, new ConfSkillArg_Damage(EntityCampMask.Enemy, -1, ignoresGod, ignoresSuperArmor, formula, argument))];

    /// <summary>Hits, and looks at the results before they are given back.</summary>
    protected void Strike(Action<ComputeContext>? look = null, DamageSourceType source = DamageSourceType.None, params EntityBase[] defs)
    {
        using var hit = ComputeProcesser.CreateContext(Hero, null, Skill, SkillBase, Section, Hero.position, Hero.forward, source);
        ComputeProcesser.ProcessLocal(hit, defs.Length > 0 ? [.. defs] : [Enemy]);
        look?.Invoke(hit);
    }

    protected static ConfigSerDataFightFormula Row(int id, int trigger, int unit, FightAttrId attribute, int mode, string effect, int operation = 0,
        string odds = "10000;0;0", string condition = "", int buffer = 0) => new()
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

    /// <summary>Every chance draws the same; the middle of every range of fractions.</summary>
    protected sealed class Fixed(int draw) : Random
    {
        public override int Next(int minValue, int maxValue) => maxValue > 10000 ? (minValue + maxValue) / 2 : Math.Min(draw, maxValue - 1);
    }
}
