using System.Globalization;

/// <summary>The start-up flag files: a key and a value a line, with an equals sign or blanks between.</summary>
public sealed class TxtConfig : IDisposable
{
    private readonly Dictionary<string, string> values = [];
    private string? text;

    public void Load(string? loaded) => text = loaded;

    /// <summary>False when nothing was loaded. A key given twice is an error.</summary>
    public bool Analyze()
    {
        if (text is null) return false;
        values.Clear();
        foreach (var line in text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = line.Split([' ', '='], StringSplitOptions.RemoveEmptyEntries);
            // A value may hold the sign itself, as addresses with a query do.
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
