using System.Globalization;

namespace GameBase.UtilsExt;

/// <summary>Colours of item qualities and of texts with mark-up.</summary>
[ForScripts]
public sealed class ColorUtils
{
    private static readonly Lazy<ColorUtils> Shared = new(() => new ColorUtils());

    private static readonly Color[] QualityColors =
    [
        Color.White,
        new(0.0314f, 0.557f, 1),
        new(0.639f, 0.318f, 1),
        new(0.968f, 0.835f, 0.306f),
        new(0.584f, 0.917f, 0.4f),
        new(0.914f, 0.218f, 0.192f),
    ];

    private readonly Dictionary<int, string> m_dicStrColor = new()
    {
        [0] = "#FF0000",
        [1] = "#FFFFFF",
        [2] = "#95EA66",
        [3] = "#088EFF",
        [4] = "#A351FF",
        [5] = "#F7D54E",
        [6] = "#E93631",
        [7] = "#FFFF00",
        [8] = "#E46D0A",
        [9] = "#00FF00",
        [10] = "#00FFFF",
        [11] = "#FF00FF",
        [12] = "#FF0000",
        [13] = "#D9D919",
    };

    public static ColorUtils Instance => Shared.Value;

    public static ColorUtils GetInstance() => Instance;

    /// <summary>Qualities are 1 to 6; others are white.</summary>
    public Color GetQualityColor(int quality) => quality is >= 1 and <= 6 ? QualityColors[quality - 1] : Color.White;

    /// <summary>"#" and two hexadecimal digits each for red, green, blue and alpha.</summary>
    public string ColorToString(Color color) =>
        string.Create(CultureInfo.InvariantCulture,
            $"#{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}{(int)(color.A * 255):X2}");

    /// <summary>Converts "#L" with a colour's number, and "#R", to rich text.</summary>
    public string GetColorString(string srcStr)
    {
        // In descending order, so that 12 isn't read as 1 and a 2.
        for (var number = m_dicStrColor.Count - 1; number >= 0; number--)
        {
            srcStr = srcStr.Replace($"#L{number}", $"<color={m_dicStrColor[number]}>");
        }
        return srcStr.Replace("#R", "</color>");
    }

    public string GetStringWithColor(string str, string colorStr) => $"<color={colorStr}>{str}</color>";
}
