/// <summary>
/// Rolls what falls from the fallen. The server repeats it draw by draw from the same seed, so the order of all draws matters.
/// </summary>
public sealed class DropLogic
{
    private const int FULL_PRO = 10000;

    private static readonly bool resets = GameReset.Join(static () => mConfDropMonsters = null);

    /// <summary>By what is rolled for, in the table's order.</summary>
    private static Dictionary<int, List<ConfigSerDataDropMonster>>? mConfDropMonsters;

    private readonly List<int> killMonsterIDs = [];
    private readonly MORVRandom _random = new();

    public uint RandSeed
    {
        get => _random.mRand;
        set => _random.mRand = value;
    }

    /// <summary>What every roll gave, in order.</summary>
    public List<StatDrop> allDrops { get; } = [];

    /// <summary>Whose things were rolled for, in order.</summary>
    public int[] DropMonsters => [.. killMonsterIDs];

    public static ConfigSerDataDropMonster? GetDropMonster(int id, int termId) => RowsOf(id)?.Find(row => row.TermID == termId);

    public static void Init() => _ = Rows;

    /// <summary>How much falls of what, for a player of this hero type, level, rank and strength.</summary>
    public Dictionary<ConfigSerDataDropMonster, int> GetDrop(int monsterTypeID, int heroType, int lv, int vip, int fp)
    {
        killMonsterIDs.Add(monsterTypeID);
        var drops = new Dictionary<ConfigSerDataDropMonster, int>();
        var stat = new StatDrop(monsterTypeID, []);
        var groups = (RowsOf(monsterTypeID) ?? [])
            .Where(row => row.DropWeight > 0 && (row.CondCareer is null or [] || row.CondCareer.Contains(heroType))
                && Passes(row.CondLevel, lv) && Passes(row.CondVIP, vip) && Passes(row.CondFightPower, fp))
            .GroupBy(static row => row.DropType);
        foreach (var group in groups)
        {
            var amounts = GetDrop(group.Key, [.. group]);
            stat.dropStats.Add(amounts);
            foreach (var (row, amount) in amounts) drops[row] = drops.GetValueOrDefault(row) + amount;
        }
        allDrops.Add(stat);
        return drops;
    }

    /// <summary>For a report that names no drops of its own: the server rolls them again.</summary>
    public List<p_kvi> GetFightDrop() => [];

    /// <summary>One group: 0 lets every row roll by itself, another number picks so many rows.</summary>
    public Dictionary<ConfigSerDataDropMonster, int> GetDrop(int dropNum, List<ConfigSerDataDropMonster> drops)
    {
        // All takes come before the first amount.
        var taken = dropNum == 0 ? drops.FindAll(row => row.DropWeight >= FULL_PRO || row.DropWeight > _random.Rand(FULL_PRO)) : Pick(dropNum, drops);
        var amounts = new Dictionary<ConfigSerDataDropMonster, int>();
        foreach (var row in taken)
        {
            var amount = row.AwardNumMin == row.AwardNumMax ? row.AwardNumMin : _random.Rand(row.AwardNumMin, row.AwardNumMax + 1);
            amounts[row] = amounts.GetValueOrDefault(row) + amount;
        }
        return amounts;
    }

    private static Dictionary<int, List<ConfigSerDataDropMonster>> Rows
    {
        get
        {
            if (mConfDropMonsters is not null) return mConfDropMonsters;
            var rows = new Dictionary<int, List<ConfigSerDataDropMonster>>();
            foreach (var row in ConfigHelper<ConfigSerDataDropMonster>.Default)
            {
                if (!rows.TryGetValue(row.ID, out var ofId)) rows[row.ID] = ofId = [];
                ofId.Add(row);
            }
            return mConfDropMonsters = rows;
        }
    }

    private static List<ConfigSerDataDropMonster>? RowsOf(int id) => Rows.GetValueOrDefault(id);

    /// <summary>Nothing asks for nothing, one value for at least as much, two for a range; more can't be met.</summary>
    private static bool Passes(int[]? range, int value) => range switch
    {
        null or [] => true,
        [var least] => value >= least,
        [var least, var most] => value >= least && value <= most,
        _ => false,
    };

    private List<ConfigSerDataDropMonster> Pick(int count, List<ConfigSerDataDropMonster> rows)
    {
        var left = rows.Sum(static row => row.DropWeight);
        if (left <= _random.Rand(FULL_PRO)) return [];
        if (count >= rows.Count) return rows;
        var picked = new List<ConfigSerDataDropMonster>();
        while (picked.Count < count)
        {
            var draw = _random.Rand(left);
            // The weights of those already picked count on the way, as they do on the server.
            var sum = 0;
            var next = rows.Find(row => (sum += row.DropWeight) > draw && !picked.Contains(row));
            if (next is null) break;
            picked.Add(next);
            left -= next.DropWeight;
        }
        return picked;
    }

    /// <summary>One roll: what each group gave.</summary>
    public sealed record StatDrop(int monsterTypeID, List<Dictionary<ConfigSerDataDropMonster, int>> dropStats);
}
