/*
 * Turns the command line into one immutable record. Read starts from defaults and replaces one
 * value for each pair of name and value, so a later pair wins over an earlier one of the same
 * name.
 */
using System.Globalization;

namespace Client;

/// <summary>The program's command-line options.</summary>
internal sealed record Options(
    string PackageFolder, string PersistentFolder, string? LogFile, string? ShotFolder, string? TimesFile, float Seconds,
    string Account)
{
    public const string Usage =
        "Usage: Client [--package DIR] [--data DIR] [--log FILE] [--shots DIR | --times FILE] [--seconds N] [--account NAME]";

    /// <summary>For pictures or measuring, without a player.</summary>
    public bool PlaysByItself => ShotFolder is not null || TimesFile is not null;

    /// <summary>Reads the arguments; null if they are invalid.</summary>
    public static Options? Read(string[] args)
    {
        // Unless told not to look, this gives an empty text for a folder that doesn't exist yet.
        var home = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        var data = Path.Combine(home, "qingshi");
        // Zero seconds still gives one picture, since ShotTaker raises the count to at least 1.
        var options = new Options(Path.Combine(AppContext.BaseDirectory, "package"), data, null, null, null, 0, "阿青");
        // Stops before a last argument without a partner, which the parity check below then
        // rejects: with three arguments only i = 0 runs, and 3 % 2 is 1, so the result is null.
        for (var i = 0; i + 1 < args.Length; i += 2)
        {
            var value = args[i + 1];
            // Path.GetFullPath throws on an empty text, so it must not get that far.
            if (value.Length == 0) return null;
            switch (args[i])
            {
                case "--package": options = options with { PackageFolder = Path.GetFullPath(value) }; break;
                case "--data": options = options with { PersistentFolder = Path.GetFullPath(value) }; break;
                case "--log": options = options with { LogFile = Path.GetFullPath(value) }; break;
                case "--shots": options = options with { ShotFolder = Path.GetFullPath(value) }; break;
                case "--times": options = options with { TimesFile = Path.GetFullPath(value) }; break;
                case "--account": options = options with { Account = value }; break;
                // A text that is no number fails this guard and ends in the default case, like an
                // unknown name.
                case "--seconds" when float.TryParse(value, CultureInfo.InvariantCulture, out var seconds):
                    options = options with { Seconds = seconds };
                    break;
                default: return null;
            }
        }
        return args.Length % 2 == 0 ? options : null;
    }
}
