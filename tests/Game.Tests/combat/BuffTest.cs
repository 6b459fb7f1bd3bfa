namespace Game.Tests.Combat;

/// <summary>
/// The sample's buff tables with one more row for each kind of buff. While such a buff lasts, its attacker can't give it again.
/// </summary>
public abstract class BuffTest : HitTest
{
    protected const int Wave = 1002, Whirl = 1003, Leap = 1004;

    protected const int FirstBuff = 20000;

    private static readonly int[] Harmful = [1, 5, 28, 41, 42, 43, 44, 46, 47, 48, 64];

    protected override void AddTables()
    {
        var kinds = Enum.GetValues<BuffTypeEnum>();
        SetTable(ConfigHelper<ConfigSerDataSkillBuff>.Default.Concat(kinds.Select(static kind => new ConfigSerDataSkillBuff
        {
            key = $"{LevelOf(kind)}",
            ID = LevelOf(kind),
            Odd = 10000,
            Time = 60000,
            Args = [],
        })).ToList());
        var bases = kinds.Select(static kind => new ConfigSerDataSkillBuffBase
        {
            key = $"{BuffOf(kind)}",
            ID = BuffOf(kind),
            Name = $"{kind}",
            State = (int)kind,
            IsBenefit = Harmful.Contains((int)kind) ? 2 : 1,
            Overlap = [],
            Replace = [1],
            Element = -2,
            Icon = "",
            Des = "",
        });
        SetTable(ConfigHelper<ConfigSerDataSkillBuffBase>.Default.Concat(bases).ToList());
    }

    protected static int BuffOf(BuffTypeEnum kind) => FirstBuff + (int)kind;

    protected static int LevelOf(BuffTypeEnum kind) => BuffHelper.ToLevelId(BuffOf(kind), 1);

    /// <summary>Data of a buff with these arguments, which are also written into its row.</summary>
    protected static BuffData DataOf(BuffTypeEnum kind, EntityBase giver, int[] args)
    {
        var row = BuffManager.Instance.GetSkillBuff(LevelOf(kind))!;
        row.Args = args;
        return new BuffData
        {
            AttackGId = giver.gid,
            Skill = SkillCfgMgr.Instance.GetSkillCfg(Wave, 1),
            Conf = row,
            BaseConf = BuffManager.Instance.GetBaseConfByLevelId(row.ID)!,
        };
    }

    /// <summary>An enemy with 10000 HP.</summary>
    protected static EntityBase AddBearer(int id = 5)
    {
        var added = AddPlayer(id, isEnemy: true, new Vector3(id - 5, 0, 4));
        Give(added, new FightAttr { HP = 10000, Magic = 1000, PhyDef = 300, PhyAtk = 500, MovingSpeedFight = 500 });
        return added;
    }

    protected BuffData Give(
        EntityBase fighter, BuffTypeEnum kind, int[]? args = null, int time = 60000, EntityBase? giver = null,
        bool isHarmful = false, int overlap = 0, int replace = 1)
    {
        var data = DataOf(kind, giver ?? Hero, args ?? []);
        data.Duration = time;
        // Other buffs of this kind keep their own arguments, though they share the row.
        data.Args = args ?? [];
        data.BaseConf = new ConfigSerDataSkillBuffBase
        {
            ID = BuffOf(kind),
            Name = "",
            State = (int)kind,
            IsBenefit = isHarmful ? 2 : 1,
            Overlap = overlap > 0 ? [overlap, 2] : [],
            Replace = [replace, 3000],
            Element = -2,
        };
        fighter.AttackBuffer(giver ?? Hero, data);
        return data;
    }
}
