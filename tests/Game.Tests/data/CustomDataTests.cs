/*
 * Checks how raw table rows are turned into the data the game works with: converted units, parsed
 * strings, weighted draws, level ranges and areas. Each test builds its rows in memory and passes
 * them to a converter or constructor. Converted characters are kept by ID, and random numbers come
 * from one shared RandomSource, which SeedForRoll sets just before a draw.
 */
namespace Game.Tests.Data;

public sealed class CustomDataTests : GameTest
{
    [Fact]
    public void Characters_and_fights_are_converted_from_the_units_of_their_tables()
    {
        // The scale is in ten-thousandths, so 12000 gives 1.2, and the sizes are in hundredths.
        // The fourth size is not part of the vector.
        var row = new ConfigSerDataChar { ID = 9001, TransformScale = 12000, BodySize = [150, 200, 80, 5] };
        var character = CustomDataChar.GetData(row)!;
        Assert.Equal(1.2f, character.Scale, 5);
        Assert.Equal(new Vector3(1.5f, 2, 0.8f), character.GetBodySize());
        // The ID alone decides: a second row with the same ID gets the first result, whatever its
        // columns say.
        Assert.Same(character, CustomDataChar.GetData(new ConfigSerDataChar { ID = 9001 }));
        Assert.Null(CustomDataChar.GetData(null));

        // In SpecialPara "&" parts the entries, and the first piece of each is its key: "a;1;2"
        // gives a with 1 and 2. A piece that is no number becomes 0.
        var make = new ConfigSerDataFightMake { ID = 9001, DefaultPara = "5;x;7", SpecialPara = "a;1;2&b;3", HideLeftTime = 1 };
        var fight = CustomDataFightMake.GetData(make)!;
        Assert.Equal([5, 0, 7], fight.defaultArray);
        Assert.Equal([1, 2], fight.specialDic["a"]);
        Assert.Equal([3], fight.specialDic["b"]);
        Assert.Equal((true, false), (fight.HideLeftTime, fight.HidePauseBtn));
        var plain = CustomDataFightMake.GetData(new ConfigSerDataFightMake { ID = 9002 })!;
        // An unset DefaultPara still gives an array of one element.
        Assert.Equal((1, 0), (plain.defaultArray.Length, plain.specialDic.Count));
    }

    [Fact]
    public void A_monsters_skills_are_read_once_and_faulty_entries_reported()
    {
        // Each entry is a skill and its level. The repeated skill keeps its first level, and the
        // entry without a level is left out. The second GetSkillDict returns the same dictionary,
        // so each fault is logged once.
        var copy = CustomDataCopy.GetData(new ConfigSerDataCopy { ID = 9001, SkillList = ["1001,1", "1001,2", "1002"] })!;
        Assert.Equal([KeyValuePair.Create(1001, 1)], copy.GetSkillDict());
        Assert.Same(copy.GetSkillDict(), copy.GetSkillDict());
        Assert.Collection(LoggedErrors,
            line => Assert.EndsWith("：CopyID:9001 的技能ID:1001, LV:2 重复!", line),
            line => Assert.EndsWith("：Copy的技能报错 ID 9001, 错误数据 1002", line));
    }

    /// <summary>
    /// The numbers are pairs of value and weight. With weights 50, 0 and 50 a roll up to 50 gives
    /// 10 and 51 gives 30; the weight 0 is never drawn, even at roll 0. No weight at all or an
    /// incomplete pair gives 0 and an error.
    /// </summary>
    [Theory]
    [InlineData(new[] { 10, 50, 20, 0, 30, 50 }, 0, 10)]
    [InlineData(new[] { 10, 50, 20, 0, 30, 50 }, 50, 10)]
    [InlineData(new[] { 10, 50, 20, 0, 30, 50 }, 51, 30)]
    [InlineData(new[] { 10, 0, 20, 7 }, 0, 20)]
    [InlineData(new[] { 10, 3, 20, 1 }, 99, 20)]
    [InlineData(new[] { 10, 0 }, 30, 0)]
    [InlineData(new[] { 10, 1, 20 }, 30, 0)]
    public void Monsters_are_drawn_by_their_weights(int[] pairs, int roll, int expected)
    {
        SeedForRoll(roll);
        var group = new CustomDataMonsterGroup(new ConfigSerDataMonsterGroup { MonsterID = pairs });
        Assert.Equal(expected, group.monsterIDData.RandomValue());
        Assert.Equal(expected == 0, LoggedErrors.Any());
    }

    /// <summary>
    /// From -1 to 10 at level 5 draws 5 to 10, and at level 25 only 25. An upper bound of -1 stops
    /// one below the player's level: from 3 at level 6 it draws 3 to 5.
    /// </summary>
    [Theory]
    [InlineData(-1, 10, 25, 25, 25)]
    [InlineData(-1, 10, 5, 5, 10)]
    [InlineData(-1, -1, 8, 8, 8)]
    [InlineData(3, -1, 6, 3, 5)]
    [InlineData(9, -1, 6, 6, 6)]
    [InlineData(2, 4, 50, 2, 4)]
    public void Level_bounds_below_zero_stand_for_the_players_level(int from, int to, int roleLevel, int lowest, int highest)
    {
        var levels = new CustomDataMonsterGroup(new ConfigSerDataMonsterGroup { Level = [from, to, 100] }).levelData;
        // With at most six possible levels, 300 draws all but certainly reach both ends.
        var drawn = Enumerable.Range(0, 300).Select(_ => levels.RandomValue(roleLevel)).ToList();
        Assert.Equal((lowest, highest), (drawn.Min(), drawn.Max()));
    }

    [Fact]
    public void No_area_is_drawn_again_before_all_others_were_drawn()
    {
        var group = new CustomDataMonsterGroup(new ConfigSerDataMonsterGroup { Area = [2, -1] });
        // Draw sorts its results, so the order of drawing does not matter. The second four show
        // that a new round begins once all areas were drawn.
        Assert.Equal([0, 1, 2, 3], Draw(group, 4));
        Assert.Equal([0, 1, 2, 3], Draw(group, 4));
        group = new CustomDataMonsterGroup(new ConfigSerDataMonsterGroup()) { Area = [1, 2, 4] };
        // The listed 2 and 4 come out as 1 and 3. Below, [2, 2] settles on two different areas,
        // and the next round draws the same two.
        Assert.Equal([1, 3], Draw(group, 2));
        group.Area = [2, 2];
        group.DisposeRandomArea();
        var two = Draw(group, 2);
        Assert.Equal(two.Distinct(), Draw(group, 2));
        Assert.Empty(LoggedErrors);
        Assert.Equal(-1, new CustomDataMonsterGroup(new ConfigSerDataMonsterGroup()).RandomArea(5));
        Assert.Single(LoggedErrors);

        static int[] Draw(CustomDataMonsterGroup group, int times) =>
            [.. Enumerable.Range(0, times).Select(_ => group.RandomArea(5)).Order()];
    }

    /// <summary>
    /// Tries seeds from 1 until the first number drawn is the wanted roll. That search uses the
    /// number up, so the seed is set once more. A roll that Range(0, 100) cannot return would never
    /// end the loop.
    /// </summary>
    private static void SeedForRoll(int roll)
    {
        var seed = 0;
        do RandomSource.Seed(++seed);
        while (RandomSource.Range(0, 100) != roll);
        RandomSource.Seed(seed);
    }
}
