/*
 * Checks which picture and tip are chosen for a loading screen. The tables below act as
 * configuration rows, and `Picture` fills in what a row leaves out. Each case sets the player, the
 * level and the server's time before it asks a new manager for a picture, because the choice
 * depends on all of them. The expected picture names tell which row has won.
 */
namespace Game.Tests.FightFlow;

public sealed class LoadingPicTests : Scenes.SceneTest
{
    /// <summary>Each case has its own `Ratio`: only pictures with the ratio nearest to the screen's are considered.</summary>
    internal static readonly ConfigSerDataLoadingPic[] Pictures =
    [
        Picture(1, 1, "heroes", hero: [10001]), Picture(2, 1, "all"),
        Picture(3, 2, "grown", level: [10, 20]), Picture(4, 2, "all"),
        Picture(5, 3, "summer", date: ["2026-6-1", "2026-8-31"]), Picture(6, 3, "all"),
        Picture(7, 4, "sunday", weekDay: [0]), Picture(8, 4, "all"),
        Picture(9, 5, "evening", time: ["18:00", "23:00"]), Picture(10, 5, "all"),
        Picture(11, 6, "weightless", value: 0),
        Picture(1001, 7, "review"),
    ];

    /// <summary>
    /// `LoadingPanelTests` also compares the panel's text with these values.
    /// </summary>
    internal static readonly ConfigSerDataLoadingTips[] Tips =
        [new() { key = "1", Id = 1, Value = "灯笼" }, new() { key = "2", Id = 2, Value = "石狮" }];

    /// <summary>
    /// The player, the clock and the settings are shared by all code that runs later, so they go
    /// back to neutral values here.
    /// </summary>
    public override void Dispose()
    {
        (Global.Instance.heroType, Global.Instance.level) = (0, 0);
        Clock.UtcSource = null;
        GameDefine.IsMask = false;
        BuiltIn.Reset();
        base.Dispose();
    }

    /// <summary>Rows with conditions have such a large `Value` that they win whenever their conditions are met.</summary>
    [Theory]
    [InlineData(1, 10001, 0, 12, "heroes")]
    [InlineData(1, 10002, 0, 12, "all")]
    [InlineData(1.49f, 0, 0, 12, "all")]
    [InlineData(1.5f, 10001, 15, 12, "heroes")]
    [InlineData(2, 0, 20, 12, "grown")]
    [InlineData(2, 0, 21, 12, "all")]
    [InlineData(2, 0, 0, 12, "all")]
    [InlineData(3, 0, 0, 12, "summer")]
    [InlineData(4, 0, 0, 12, "sunday")]
    [InlineData(5, 0, 0, 12, "all")]
    [InlineData(5, 0, 0, 19, "evening")]
    [InlineData(6, 0, 0, 12, "1")]
    [InlineData(9, 0, 0, 12, "1")]
    public void The_picture_fits_the_screen_the_player_and_the_time(
        float ratio, int heroType, int level, int hour, string expected)
    {
        // The choice is a weighted draw, in which a row with conditions has 1000000 against 1 for
        // "all". The fixed seed makes the result repeatable.
        RandomSource.Seed(1);
        (Global.Instance.heroType, Global.Instance.level) = (heroType, level);
        // The fifth of July 2026 is a Sunday within the summer row's dates, so only the hour has
        // to vary: 19 lies between 18:00 and 23:00, and 12 doesn't.
        SetServerTime(new DateTime(2026, 7, 5, hour, 0, 0));
        // A ratio of 1.49 or 1.5 still takes the rows with ratio 1, so a tie goes to the smaller
        // one. Level 20 meets the range from 10 to 20, and 21 doesn't. Ratios 6 and 9 end at the
        // picture "1", because neither the row with `Value` 0 nor row 1001 is chosen.
        var chosen = new LoadingPicManager().GetLoadingPicData(ratio);
        Assert.Equal("UI/Textures/Loading/pic_loading_" + expected, chosen.picPath);
        Assert.Contains(chosen.tips, Tips.Select(static tip => tip.Value));
    }

    private static void SetServerTime(DateTime time) => ServerClock.Now = TimeUtil.ConvertDateTimeInt(time);

    /// <summary>
    /// Conditions left out become empty arrays, which put no limit on the row. An explicit `value`
    /// of 0 is kept, since only null selects the default.
    /// </summary>
    private static ConfigSerDataLoadingPic Picture(int id, float ratio, string picture, int[]? hero = null, int[]? level = null,
        string[]? date = null, int[]? weekDay = null, string[]? time = null, int? value = null) => new()
        {
            key = id.ToString(),
            ID = id,
            Ratio = ratio,
            Pic = [picture],
            HeroType = hero ?? [],
            Level = level ?? [],
            Date = date ?? [],
            WeekDay = weekDay ?? [],
            Time = time ?? [],
            Tip = [],
            Value = value ?? (picture == "all" ? 1 : 1000000),
        };
}
