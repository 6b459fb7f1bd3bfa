/// <summary>
/// Rolls the drops of a dead entity. The server repeats the rolls draw by draw from the same seed, so the order of all draws
/// matters.
/// </summary>
public sealed class DropLogic
{
    private const int FULL_PRO = 10000;

    private static readonly bool resets = GameReset.Join(static () => mConfDropMonsters = null);

    /// <summary>The rows of each monster type, in the table's order.</summary>
    private static Dictionary<int, List<ConfigSerDataDropMonster>>? mConfDropMonsters;

    private readonly List<int> killMonsterIDs = [];
    private readonly MORVRandom _random = new();

    public uint RandSeed
    {
        get => _random.mRand;
        set => _random.mRand = value;
    }

    /// <summary>The results of all rolls, in order.</summary>
    public List<StatDrop> allDrops { get; } = [];

    /// <summary>The monster types that were rolled for, in order.</summary>
    public int[] DropMonsters => [.. killMonsterIDs];

    public static ConfigSerDataDropMonster? GetDropMonster(int id, int termId) => RowsOf(id)?.Find(row => row.TermID == termId);

    public static void Init() => _ = Rows;

    /// <summary>
    /// Rolls the drops of a monster type for a player of this hero type, level, VIP rank and power; gives the amount of each row.
    /// </summary>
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

    /// <summary>Always empty: for a report without drops the server repeats the rolls.</summary>
    public List<p_kvi> GetFightDrop() => [];

    /// <summary>
    /// Rolls one group of rows. With `dropNum` 0 every row is rolled by itself; otherwise so many rows are picked by weight.
    /// </summary>
    public Dictionary<ConfigSerDataDropMonster, int> GetDrop(int dropNum, List<ConfigSerDataDropMonster> drops)
    {
        // The server draws all rows first, then all amounts.
        var taken = dropNum == 0
            ? drops.FindAll(row => row.DropWeight >= FULL_PRO || row.DropWeight > _random.Rand(FULL_PRO))
            : Pick(dropNum, drops);
        var amounts = new Dictionary<ConfigSerDataDropMonster, int>();
        foreach (var row in taken)
        {
            var amount = row.AwardNumMin == row.AwardNumMax
                ? row.AwardNumMin
                : _random.Rand(row.AwardNumMin, row.AwardNumMax + 1);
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

    /// <summary>
    /// An empty range accepts every value; one number is a minimum, two are a range; a longer list accepts nothing.
    /// </summary>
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
            // The weights of rows that are already picked still count, as they do on the server.
            var sum = 0;
            var next = rows.Find(row => (sum += row.DropWeight) > draw && !picked.Contains(row));
            if (next is null) break;
            picked.Add(next);
            left -= next.DropWeight;
        }
        return picked;
    }

    /// <summary>The result of one roll for each group.</summary>
    public sealed record StatDrop(int monsterTypeID, List<Dictionary<ConfigSerDataDropMonster, int>> dropStats);
}
