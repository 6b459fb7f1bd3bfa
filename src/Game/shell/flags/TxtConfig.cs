using System.Globalization;

/// <summary>
/// Reads the files with start-up flags: each line has a key and a value, separated by an equals sign or by blanks.
/// </summary>
public sealed class TxtConfig : IDisposable
{
    private readonly Dictionary<string, string> values = [];
    private string? text;

    public void Load(string? loaded) => text = loaded;

    /// <summary>Reads the loaded text; false if there is none. Throws for a repeated key.</summary>
    public bool Analyze()
    {
        if (text is null) return false;
        values.Clear();
        foreach (var line in text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries);
            // The value may contain equals signs, as addresses with a query do.
            if (parts.Length >= 2) values.Add(parts[0], string.Join('=', parts[1..]));
        }
        return true;
    }

    public string GetString(string name, string missing) => values.GetValueOrDefault(name, missing);

    public int GetInt(string name, int missing) =>
        values.TryGetValue(name, out var value) ? int.Parse(value, CultureInfo.InvariantCulture) : missing;

    public override string ToString() => "\n" + string.Concat(values.Select(static v => $"{v.Key} = {v.Value}\n"));

    public void Dispose()
    {
        values.Clear();
        text = null;
    }
}
