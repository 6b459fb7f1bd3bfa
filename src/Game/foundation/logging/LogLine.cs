using System.Globalization;

/// <summary>Helpers for the loggers' lines.</summary>
internal static class LogLine
{
    /// <summary>The player's local date and time, in the same format in every culture.</summary>
    public static string Now => Clock.UtcNow.ToLocalTime().ToString("yyyy/M/d H:mm:ss", CultureInfo.InvariantCulture);

    /// <summary>Any value as text, with numbers in the same format in every culture.</summary>
    public static string TextOf(object? value) => string.Create(NumberText.Provider, $"{value}");

    /// <summary>Adds the colour mark-up of log viewers to a text.</summary>
    public static string Coloured(string colour, string text) => $"<color={colour}>{text}</color>";
}
