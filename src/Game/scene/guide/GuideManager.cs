using System.Globalization;

/// <summary>What the guide for new players waits for.</summary>
public sealed class GuideManager : Singleton<GuideManager>
{
    private const int RockBossRow = 105;

    /// <summary>The scene in which the guide tells of the stone lion's warnings.</summary>
    public int RockBossTrg { get; } =
        int.TryParse(GetGuide(RockBossRow)?.TrgValue, NumberStyles.Integer, CultureInfo.InvariantCulture, out var scene) ? scene : 0;

    public static ConfigSerDataGuide? GetGuide(int gid) => ConfigHelper<ConfigSerDataGuide>.Default[gid];
}
