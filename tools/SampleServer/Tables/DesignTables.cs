namespace SampleServer;

/// <summary>The design tables as their authors wrote them. The client gets the same ones packed; nothing here is shared with its reader.</summary>
internal sealed class DesignTables(string folder)
{
    private readonly Dictionary<string, DesignRow[]> tables = [];

    /// <summary>All rows of a table, in the order of the file.</summary>
    public DesignRow[] this[string name] =>
        tables.TryGetValue(name, out var rows) ? rows : tables[name] = Read(File.ReadLines(Path.Combine(folder, name + ".txt")));

    public DesignRow? Find(string name, int id) => Array.Find(this[name], row => row.Key == id);

    /// <summary>A wide table goes on below itself: another line of names that begins like the first, then the same rows again.</summary>
    internal static DesignRow[] Read(IEnumerable<string> lines)
    {
        var rows = new List<DesignRow>();
        string[] first = [], names = [], keys = [];
        foreach (var line in lines.Where(static line => line.Trim() is not ("" or ['#', ..])))
        {
            var cells = line.Split(["\t", "  "], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (first.Length == 0) first = names = cells;
            else if (cells[0] == first[0]) (names, keys) = (cells, [.. cells.Intersect(first)]);
            else if (keys.Length == 0) rows.Add(new DesignRow(names.Zip(cells)));
            else rows.Find(row => keys.All(key => row[key] == cells[Array.IndexOf(names, key)]))?.Add(names.Zip(cells));
        }
        return [.. rows];
    }
}
