using System.Globalization;

/// <summary>Values of the new players' guide that the core needs.</summary>
public sealed class GuideManager : Singleton<GuideManager>
{
    private const int RockBossRow = 105;

    /// <summary>The scene in which the guide tells of the stone lion's warnings.</summary>
    public int RockBossTrg { get; } =
        int.TryParse(GetGuide(RockBossRow)?.TrgValue, NumberStyles.Integer, CultureInfo.InvariantCulture, out var scene)
            ? scene : 0;

    public static ConfigSerDataGuide? GetGuide(int gid) => ConfigHelper<ConfigSerDataGuide>.Default[gid];
}
