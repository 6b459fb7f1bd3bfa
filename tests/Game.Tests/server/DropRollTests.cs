using SampleServer;

namespace Game.Tests.Server;

public sealed class DropRollTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("drops").FullName;

    public DropRollTests() => File.WriteAllText(Path.Combine(folder, "DropMonster.txt"), """
        # Of the first three each is rolled by itself, of the others two are picked.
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

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(0, "1x10 2x1 101x1 102x1 1x10 102x1 101x1 1x7 3x2 201x2 102x1")]
    [InlineData(123, "1x8 3x1 102x1 201x3 1x7 3x2 201x2 101x1 1x7 3x2 102x1 101x1")]
    [InlineData(-5, "1x6 3x1 102x1 101x1 1x8 3x3 201x2 101x1 1x7 3x3 101x1 102x1")]
    public void TheSeedDecidesWhatDrops(int seed, string drops)
    {
        var roll = new DropRoll(new DesignTables(folder), seed, new Character { Id = 1, Name = "", Level = 20 });
        int[] killed = [1, 2, 1, 7, 1];
        Assert.Equal(drops, string.Join(' ', killed.SelectMany(roll.Take).Select(static drop => $"{drop.Goods}x{drop.Count}")));
    }
}
