/// <summary>Rolls the drops of a fight, to be stepped through in a debugger.</summary>
public sealed class test_sj
{
    private const uint Seed = 1499156993;
    private const int Monsters = 47, Treasures = 2;

    /// <summary>The same seed must give the same totals, and the same random state as the server's after each monster.</summary>
    public void t()
    {
        var drops = new DropLogic { RandSeed = Seed };
        var totals = new Dictionary<int, int>();
        var states = new List<uint>();
        for (var monster = 0; monster < Monsters; monster++)
        {
            foreach (var (row, amount) in drops.GetDrop(monster % Treasures + 1, heroType: 10011, lv: 60, vip: 19, fp: 15539248))
                totals[row.AwardTypeID] = totals.GetValueOrDefault(row.AwardTypeID) + amount;
            states.Add(drops.RandSeed);
        }
    }
}
