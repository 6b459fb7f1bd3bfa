/*
 * Derives a factor between 0.7 and 1 from the screen's width divided by its height and multiplies
 * camera distances by it; nothing is cached, so each call uses the current screen size.
 */
using System.Globalization;

/// <summary>Moves the camera closer on very wide screens, which would otherwise show too much at the sides.</summary>
public static class ScreenAdaptHelper
{
    private const float DESIGN_RATIO = 1.7786666f;
    private const float ULTRA_WIDE_THRESHOLD = 2;
    private const float MIN_SCALE_FACTOR = 0.7f;

    public static float AdaptDistance(float originalDistance) => originalDistance * GetDistanceScaleFactor();

    public static float GetDistanceScaleFactor() => CalculateScaleFactor(Screen.Width / Screen.Height);

    /// <summary>Values for adjusting the camera.</summary>
    public static string GetDebugInfo()
    {
        var (width, height) = (Screen.Width, Screen.Height);
        return string.Format(CultureInfo.InvariantCulture, "[ScreenAdapt] 分辨率:{0}x{1}, 比例:{2:F3}, 设计比例:{3:F3}, 缩放因子:{4:F3}",
            width, height, width / height, DESIGN_RATIO, GetDistanceScaleFactor());
    }

    public static float CalculateScaleFactor(float currentRatio)
    {
        if (!float.IsFinite(currentRatio) || currentRatio <= 0)
        {
            EngineLog.Warning("[ScreenAdaptHelper] 无法识别的屏幕比例，使用默认距离");
            return 1;
        }
        // The factor jumps at the threshold: a ratio of 2 still gives 1, one just above it about
        // 0.889. A ratio of 2.4 gives about 0.741, and from about 2.54 on the minimum holds.
        return currentRatio <= ULTRA_WIDE_THRESHOLD ? 1 : Math.Clamp(DESIGN_RATIO / currentRatio, MIN_SCALE_FACTOR, 1);
    }
}
