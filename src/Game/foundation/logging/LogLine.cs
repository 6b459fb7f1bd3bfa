using System.Globalization;

/// <summary>What the loggers' lines have in common.</summary>
internal static class LogLine
{
    /// <summary>The player's local date and time as every line shows it, whatever the device's culture.</summary>
    public static string Now => Clock.UtcNow.ToLocalTime().ToString("yyyy/M/d H:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Any value as a text, numbers the same in every culture.</summary>
    public static string TextOf(object? value) => string.Create(NumberText.Provider, $"{value}");

    /// <summary>Wraps a text in the colour mark-up of log viewers.</summary>
    public static string Coloured(string colour, string text) => $"<color={colour}>{text}</color>";
}
