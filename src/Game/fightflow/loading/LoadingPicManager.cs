/// <summary>Chooses picture and tip of the loading panel by the screen's shape, the player's data and the date.</summary>
public sealed class LoadingPicManager : Singleton<LoadingPicManager>
{
    /// <summary>Rows from this id on are for the version for reviewers, rows below it for all others.</summary>
    public const int FirstMaskId = 1000;

    private readonly ConfigSerCsv<ConfigSerDataLoadingPic> _configLoadingPics = new("LoadingPic", true);
    private readonly ConfigSerCsv<ConfigSerDataLoadingTips> _configLoadingTips = new("LoadingTips", true);

    /// <summary>The rows, grouped by ratio.</summary>
    private readonly ConfigSerDataLoadingPic[][] variousCfg;

    public LoadingPicManager() => variousCfg =
        [.. _configLoadingPics.All(static row => Serves(row.ID)).GroupBy(static row => row.Ratio)
            .Select(static rows => rows.ToArray())];

    public static bool Serves(int id) => GameDefine.IsMask ? id > FirstMaskId : id < FirstMaskId;

    public static string PathOf(string picture) => "UI/Textures/Loading/pic_loading_" + picture;

    /// <param name="ratio">The panel's width divided by its height.</param>
    public LoadingPicData GetLoadingPicData(float ratio)
    {
        var nearest = variousCfg.MinBy(rows => Math.Abs(rows[0].Ratio - ratio)) ?? [];
        if (Choose(Array.FindAll(nearest, Fits)) is not { } row)
            return new LoadingPicData(LoadingManager.LoadingBgPath, AnyTip(), ratio);
        return new LoadingPicData(
            row.Pic is { Length: > 0 } pictures ? PathOf(OneOf(pictures)) : LoadingManager.LoadingBgPath,
            row.Tip is { Length: > 0 } tips ? TipOf(OneOf(tips)) : AnyTip(),
            row.Ratio);
    }

    private static T OneOf<T>(T[] all) => all[RandomSource.Range(0, all.Length)];

    /// <summary>Whether a row fits the player and the date. An empty column fits all.</summary>
    private static bool Fits(ConfigSerDataLoadingPic row)
    {
        var player = Global.Instance;
        return (row.HeroType is null or [] || (player.heroType > 0 && row.HeroType.Contains(player.heroType)))
            && (row.Level is not [var lowest, var highest, ..]
                || (player.level > 0 && player.level >= lowest && player.level <= highest))
            && TimeUtil.IsNowInDateByStrArr(row.Date)
            && TimeUtil.IsNowInWeekday(row.WeekDay)
            && TimeUtil.IsNowInTimeByStrArr(row.Time);
    }

    private static ConfigSerDataLoadingPic? Choose(ConfigSerDataLoadingPic[] rows)
    {
        var sum = rows.Sum(static row => row.Value);
        if (sum < 1) return null;
        var drawn = RandomSource.Range(1, sum + 1);
        return Array.Find(rows, row => (drawn -= row.Value) <= 0);
    }

    private string TipOf(int id) => _configLoadingTips[id]?.Value ?? "";

    private string AnyTip() =>
        _configLoadingTips.GetDataByIndex(RandomSource.Range(0, _configLoadingTips.GetCount()))?.Value ?? "";
}
