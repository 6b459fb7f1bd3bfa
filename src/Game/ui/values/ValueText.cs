using System.Globalization;

namespace com.game.uiBase;

/// <summary>The numbers on sliders: whole ones with all digits, others without the rounding errors of their steps.</summary>
internal static class ValueText
{
    /// <summary>Adding zero removes the sign of a negative zero.</summary>
    public static string Of(float value) => (value + 0f).ToString(value % 1 == 0 ? "F0" : "G7", CultureInfo.InvariantCulture);
}
