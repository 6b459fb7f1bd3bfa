namespace SampleServer;

/// <summary>A skill at its first level: what the server needs from the tables.</summary>
internal sealed class Skill
{
    private const int Milliseconds = 1000, Full = 10_000;

    private readonly DesignRow row;

    private readonly Combo[] combos;

    /// <summary>Whether the skill lasts until another cast ends it.</summary>
    private readonly bool isSwitch;

    private readonly int lockRange;

    private Skill(DesignRow row, DesignRow? common, Combo[] combos, bool moves)
    {
        const int switchSign = 2, passiveType = 1;
        (this.row, this.combos, Moves) = (row, combos, moves);
        lockRange = common?.Int("LockRange") ?? 0;
        isSwitch = common?.Int("SkillSign") == switchSign;
        IsPassive = common?.Int("SkillType") == passiveType;
    }

    public int Id => row.Key;

    /// <summary>Whether the skill is never cast, but gives its buffs throughout.</summary>
    public bool IsPassive { get; }

    /// <summary>Whether a cast leads its caster away; fighters that the server moves do without such skills.</summary>
    public bool Moves { get; }

    /// <summary>How near an enemy must be to become the target of a cast that names none.</summary>
    public float LockRange =>
        ((Relation)row.Int("Focus") & Relation.Enemy) == 0 ? 0 : lockRange > 0 ? lockRange : Reach;

    public float Cooldown => row.Int("CDTime") / (float)Milliseconds;

    public int Cost => row.Int("CostMP");

    public int ArmorCost => row.Int("CostArmor");

    /// <summary>The tiredness that one cast adds.</summary>
    public int Effort => row.Int("TiredValue");

    /// <summary>The tiredness at which the skill breaks off; 0 for skills that tire no caster.</summary>
    public int MostEffort => row.Int("MaxTiredValue");

    /// <summary>
    /// Of each group of monsters that comes to help: its row, how many at once and how many in all. Of several choices, the first
    /// one counts.
    /// </summary>
    public IEnumerable<(int Group, int Count, int Most)> Helpers =>
        from part in row["SummonMonster"].Split(';')[0].Split('_')
        let numbers = part.Split(',')
        where numbers.Length > 2
        select (int.Parse(numbers[0]), int.Parse(numbers[1]), int.Parse(numbers[2]));

    public float Reach => row.Floats("MaxAtkRange") is [var reach, ..] ? reach : 0;

    public static Skill? Find(DesignTables tables, int id) => tables.Find("Skill", id) is { } row
        ? new Skill(
            row, tables.Find("SkillBase", id), tables.TimelineOf(id), tables.Find("SkillInfo", id)?.Int("HasMoveNode") == 1)
        : null;

    /// <summary>How the first hit comes about.</summary>
    public HitEvent FirstHit => EventsOf(0).OfType<HitEvent>().FirstOrDefault(new HitEvent(0));

    public int HealthCost(int most) =>
        row.Ints("CostHP") is [var own, var share, ..] ? own + (int)((long)most * share / Full) : 0;

    /// <summary>The events of one combo of the skill.</summary>
    /// <param name="goesOn">Whether the later combos follow by themselves, as in auto-fight.</param>
    public IEnumerable<SkillEvent> EventsOf(int combo, bool goesOn = false)
    {
        for (var begin = 0f; combo < combos.Length; begin += combos[combo++].LinksAt)
        {
            foreach (var skillEvent in combos[combo].Events) yield return skillEvent with { Time = begin + skillEvent.Time };
            if (!goesOn || isSwitch) yield break;
        }
    }

    public bool Hurts(int section, Relation who, bool isInvincible = false) =>
        Arguments("DamageArgs", section).Any(arguments => Reaches(arguments, who, isInvincible));

    /// <summary>What the section adds to a trait of the caster for its own damage.</summary>
    public int Bonus(int section, Trait trait) =>
        Arguments("ExtAttribute", section).Where(arguments => arguments[0] == (int)trait).Sum(static arguments => arguments[^1]);

    /// <summary>The buffs that the section gives to targets of a relation, as rows of `SkillBuff`.</summary>
    public IEnumerable<int> BuffsFor(int section, Relation who, bool isInvincible = false) =>
        Arguments("BuffAdd", section).Where(arguments => Reaches(arguments, who, isInvincible))
            .Select(static arguments => arguments[3]);

    /// <summary>How the section throws a target that stands; null when the target keeps its place.</summary>
    public Flight? ThrowOf(int section) =>
        Arguments("BlowflyStand", section).FirstOrDefault() is [>= 0 and var sort, var degrees, var distance, .. var numbers]
            ? new Flight(row.Int("AtkValue"), sort == 0 ? null : degrees, distance, numbers) : null;

    /// <summary>
    /// Whether damage or a buff, as listed in the table, reaches a target. An odd third number reaches the invincible, too.
    /// </summary>
    private static bool Reaches(int[] arguments, Relation who, bool isInvincible) =>
        ((Relation)arguments[0] & who) != 0 && (!isInvincible || arguments[2] % 2 != 0);

    /// <summary>A cell reads "section#numbers_numbers", sections parted by semicolons.</summary>
    private IEnumerable<int[]> Arguments(string column, int section) =>
        from part in row[column].Split(';')
        let sides = part.Split('#')
        where sides.Length == 2 && int.Parse(sides[0]) == section
        from numbers in sides[1].Split('_')
        select Array.ConvertAll(numbers.Split(','), int.Parse);
}
