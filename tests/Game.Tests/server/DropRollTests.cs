/*
 * Checks which goods a DropRoll yields, first against fixed lists from a small table in a
 * temporary folder, then against the client's DropLogic on the imported sample tables. A roll
 * keeps its state between calls of Take, so the order of the kills is part of each expected
 * result.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class DropRollTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("drops").FullName;

    public DropRollTests() => File.WriteAllText(Path.Combine(folder, "DropMonster.txt"), """
        # Each of the first three rows is rolled separately; of the next three, two are chosen.
        ID  TermID  DropType  DropWeight  AwardTypeID  AwardNumMin  AwardNumMax
        1   1       0         10000       1            5            12
        1   2       0         2000        2            1            1
        1   3       0         7000        3            1            3
        1   4       2         5000        101          1            1
        1   5       2         3000        102          1            1
        1   6       2         2000        201          1            4
        2   1       0         10000       9            1            1

        ID  TermID  CondLevel  CondCareer
        1   1       -          -
        1   2       20         10001;10002
        1   3       10;20      -
        1   4       -          -
        1   5       -          -
        1   6       -          -
        2   1       1;20;30    -
        """);

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(0, "1x10 2x1 101x1 102x1 1x10 102x1 101x1 1x7 3x2 201x2 102x1")]
    [InlineData(123, "1x8 3x1 102x1 201x3 1x7 3x2 201x2 101x1 1x7 3x2 102x1 101x1")]
    [InlineData(-5, "1x6 3x1 102x1 101x1 1x8 3x3 201x2 101x1 1x7 3x3 101x1 102x1")]
    public void The_seed_decides_what_drops(int seed, string drops)
    {
        var roll = new DropRoll(new DesignTables(folder), seed, new Character { Id = 1, Name = "", Level = 20 });
        // Treasure 2 has the level condition 1;20;30, which level 20 does not meet, and treasure 7
        // has no rows, so only the three 1s bring goods. For seed 0 these are 1x10 2x1 101x1
        // 102x1, then 1x10 102x1 101x1, then 1x7 3x2 201x2 102x1.
        int[] killed = [1, 2, 1, 7, 1];
        Assert.Equal(drops, string.Join(' ', killed.SelectMany(roll.Take).Select(static drop => $"{drop.Goods}x{drop.Count}")));
    }

    [Fact]
    public void The_server_rolls_what_the_client_rolled()
    {
        SampleData.Import();
        var tables = new DesignTables(Path.Combine(AppContext.BaseDirectory, "tables"));
        for (var seed = 0; seed < 200; seed++)
        {
            // The heroes alternate and the levels run from 1 to 30: seed 31 gives hero 10002 at
            // level 2.
            var character = new Character { Id = 1, Name = "", Hero = 10001 + seed % 2, Level = 1 + seed % 30 };
            // Both rollers last for all five treasures, so one draw too many on either side would
            // shift what follows.
            var (client, server) = (new DropLogic { RandSeed = (uint)seed }, new DropRoll(tables, seed, character));
            foreach (var treasure in (int[])[1, 2, 1, 1, 2])
            {
                var fallen = client.GetDrop(treasure, character.Hero, character.Level, 0, 0)
                    .Select(static drop => (drop.Key.AwardTypeID, drop.Value));
                Assert.Equal(fallen, server.Take(treasure));
                // The total in the client's latest statistics has to agree with the goods as well.
                Assert.Equal(fallen.Sum(static drop => drop.Value),
                    client.allDrops[^1].dropStats.Sum(static group => group.Values.Sum()));
            }
        }
    }
}
