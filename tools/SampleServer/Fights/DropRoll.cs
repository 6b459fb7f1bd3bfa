namespace SampleServer;

/// <summary>
/// Rolls again what the monsters of a client's fight dropped. Client and server draw from the same sequence of numbers, so the
/// order of the draws is part of their agreement.
/// </summary>
internal sealed class DropRoll(DesignTables tables, int seed, Character hero)
{
    private const int Certain = 10_000;

    private uint state = (uint)seed;

    /// <summary>The goods of one killed monster with their counts.</summary>
    public List<(int Goods, int Count)> Take(int treasure)
    {
        var drops = new List<(int, int)>();
        var groups = tables["DropMonster"].Where(row => row.Key == treasure && IsFor(row))
            .GroupBy(static row => row.Int("DropType"));
        // Counts are drawn after all of a group was taken.
        foreach (var group in groups)
        {
            foreach (var row in group.Key == 0 ? TakeEach([.. group]) : TakeSome(group.Key, [.. group]))
            {
                int least = row.Int("AwardNumMin"), most = row.Int("AwardNumMax");
                drops.Add((row.Int("AwardTypeID"), least == most ? least : least + Draw(most + 1 - least)));
            }
        }
        return drops;
    }

    private List<DesignRow> TakeEach(DesignRow[] rows) =>
        [.. rows.Where(row => row.Int("DropWeight") >= Certain || row.Int("DropWeight") > Draw(Certain))];

    private List<DesignRow> TakeSome(int count, DesignRow[] rows)
    {
        var left = rows.Sum(static row => row.Int("DropWeight"));
        if (left <= Draw(Certain) || count < 0) return [];
        if (count >= rows.Length) return [.. rows];
        var taken = new List<DesignRow>();
        while (taken.Count < count)
        {
            var mark = Draw(left);
            var sum = 0;
            // Rows taken before still move the sum on, though the mark was drawn without them.
            foreach (var row in rows)
            {
                sum += row.Int("DropWeight");
                if (taken.Contains(row) || sum <= mark) continue;
                taken.Add(row);
                left -= row.Int("DropWeight");
                break;
            }
        }
        return taken;
    }

    /// <summary>The server knows neither VIP levels nor fight powers: both count as 0.</summary>
    private bool IsFor(DesignRow row) =>
        row.Int("DropWeight") > 0
        && (row.Ints("CondCareer") is [] || row.Ints("CondCareer").Contains(hero.Hero))
        && IsWithin(row.Ints("CondLevel"), hero.Level) && IsWithin(row.Ints("CondVIP"), 0)
        && IsWithin(row.Ints("CondFightPower"), 0);

    private static bool IsWithin(int[] range, int value) => range switch
    {
        [] => true,
        [var least] => value >= least,
        [var least, var most] => value >= least && value <= most,
        _ => false,
    };

    private int Draw(int below)
    {
        if (below == 0) return 0;
        state = state * 1103515245 + 12345;
        return (int)(state * (long)below >> 32);
    }
}
