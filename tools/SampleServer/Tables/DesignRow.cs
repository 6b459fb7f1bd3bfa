using System.Globalization;

namespace SampleServer;

/// <summary>
/// One row of a design table: texts by the names of their columns. A missing cell reads as "", 0 or an empty list.
/// </summary>
internal sealed class DesignRow
{
    private readonly Dictionary<string, string> cells = [];

    public DesignRow(IEnumerable<(string Name, string Cell)> named)
    {
        Add(named);
        Key = int.TryParse(cells.Values.FirstOrDefault(), CultureInfo.InvariantCulture, out var key) ? key : 0;
    }

    /// <summary>The number in the first column.</summary>
    public int Key { get; }

    public string this[string column] => cells.GetValueOrDefault(column, "");

    public int Int(string column) => Ints(column) is [var first, ..] ? first : 0;

    public int[] Ints(string column) =>
        [.. Values(column).Select(static value => int.Parse(value, CultureInfo.InvariantCulture))];

    public float[] Floats(string column) =>
        [.. Values(column).Select(static value => float.Parse(value, CultureInfo.InvariantCulture))];

    internal void Add(IEnumerable<(string Name, string Cell)> named)
    {
        foreach (var (name, cell) in named) cells[name] = cell == "-" ? "" : cell;
    }

    private string[] Values(string column) => this[column].Split([';', ','], StringSplitOptions.RemoveEmptyEntries);
}
