using System.Globalization;
using System.Text.RegularExpressions;
using GameData;
using Generators;
using Pack.Texts;

namespace Pack.Tables;

/// <summary>
/// The text of a design table: a line with the names of columns, then one line for each row. Tabs or at least two blanks separate
/// the cells, "-" stands for an empty cell, ";" separates the values of a list, "#" begins a comment line. A wide table can name
/// further columns in a later line that begins with the same column; the lines below it then continue the rows.
/// </summary>
internal sealed partial class TableFile(string path, TableSchema schema, List<string> faults)
{
    private readonly Dictionary<string, (ConfigBase Row, HashSet<string> Filled)> byKey = [];
    private readonly List<ConfigBase> rows = [];
    private readonly HashSet<string> firstKeys = [];

    /// <summary>The columns so far, without the keys, which every part of the table repeats.</summary>
    private readonly HashSet<string> named = [];

    private readonly List<(string Key, int Line, TableColumn Column, string Tables, string Value)> references = [];
    private readonly List<(string Key, int Line, string Column, string Text)> formulas = [];

    public Type RowClass { get; } =
        typeof(ConfigBase).Assembly.GetType("GameData.ConfigSerData" + schema.Name, throwOnError: true)!;

    public IReadOnlyList<ConfigBase> Rows => rows;

    public IEnumerable<string> Keys => byKey.Keys;

    /// <summary>The assets that the rows refer to.</summary>
    public List<NamedAsset> Assets { get; } = [];

    public void Read()
    {
        string[] header = [];
        var isFurther = false;
        var columns = Array.Empty<TableColumn?>();
        var number = 0;
        var lines = File.ReadAllLines(path);
        foreach (var line in lines)
        {
            number++;
            if (line.Trim() is not { Length: > 0 } content || content[0] == '#') continue;
            if (content.Contains('\uFFFD'))
            {
                faults.Add($"{Path.GetFileName(path)}, line {number}: the file is not in UTF-8: save it in that encoding.");
                return;
            }
            var cells = Gap().Split(content);
            if (header.Length == 0 || cells[0] == header[0])
            {
                isFurther = header.Length > 0;
                (header, columns) = (cells, ReadHead(number, cells));
                continue;
            }
            if (isFurther && !byKey.ContainsKey(KeyOf(columns, cells)))
            {
                Fault(number, schema.Keys[0], "the upper part of the table has no row with this key", KeyOf(columns, cells));
                continue;
            }
            if (cells.Length != header.Length) cells = FitCells(number, header, cells, FindSample(lines, number, columns));
            ReadRow(number, columns, cells);
        }
        if (header.Length == 0) faults.Add($"{Path.GetFileName(path)}: the first line with the names of the columns is missing.");
    }

    /// <summary>The columns that the names stand for; null for a name with a fault.</summary>
    private TableColumn?[] ReadHead(int line, string[] names)
    {
        var known = schema.Columns.Select(static column => column.Name);
        foreach (var name in names.Except(known))
            Fault(line, name, "there is no such column" + Meanings.SuggestSimilar(name, known));
        foreach (var key in schema.Keys.Except(names)) Fault(line, key, "the key column is missing");
        return Array.ConvertAll(names, name =>
        {
            if (schema.Keys.Contains(name) || named.Add(name)) return schema.Find(name);
            Fault(line, name, "the table names this column twice");
            return null;
        });
    }

    /// <summary>
    /// Checks everything that needs the other tables: references to their rows, and the attributes in formulas.
    /// </summary>
    public void CheckReferences(IReadOnlyDictionary<string, TableFile> tables)
    {
        foreach (var (key, line, column, names, value) in references.Distinct())
        {
            var targets = names.Split(" or ").Select(name => tables[name]);
            if (!targets.Any(target => target.HasRow(value, column.ItemType == "int")))
                Fault(line, column.Name, $"the table {names} has no row \"{value}\"{targets.First().MissingKeys(value)}", key);
        }
        if (formulas.Count == 0) return;
        var attributes = tables["AttributeTmp"].Rows.Cast<ConfigSerDataAttributeTmp>().Where(static row => row.StructType == 1)
            .SelectMany(static row => new[] { row.EName, row.key! }).ToHashSet(StringComparer.OrdinalIgnoreCase);
        foreach (var (key, line, column, text) in formulas)
            foreach (var fault in FormulaText.FindFaults(column, text, attributes)) Fault(line, column, fault, key);
    }

    /// <param name="byFirstKey">Whether the first of several keys is enough.</param>
    private bool HasRow(string key, bool byFirstKey) => byKey.ContainsKey(key) || byFirstKey && firstKeys.Contains(key);

    /// <summary>Tells how to name a row if the reference has only the first of several keys.</summary>
    private string MissingKeys(string key) => firstKeys.Contains(key) ? $": say {string.Join(',', schema.Keys)}" : "";

    private string KeyOf(TableColumn?[] columns, string[] cells) => string.Join(',', schema.Keys.Select(name =>
    {
        var cell = cells.ElementAtOrDefault(Math.Max(Array.FindIndex(columns, column => column?.Name == name), 0)) ?? "-";
        // The client looks up numbers in the form in which it writes them itself.
        return int.TryParse(cell, CultureInfo.InvariantCulture, out var number)
            ? number.ToString(CultureInfo.InvariantCulture) : cell;
    }));

    private void ReadRow(int line, TableColumn?[] columns, string[] cells)
    {
        var key = KeyOf(columns, cells);
        if (!byKey.TryGetValue(key, out var known))
        {
            if (key.Split(',').Contains("-"))
            {
                Fault(line, schema.Keys[0], "the key of the row is missing", key);
                return;
            }
            byKey[key] = known = ((ConfigBase)Activator.CreateInstance(RowClass)!, []);
            known.Row.key = key;
            rows.Add(known.Row);
            firstKeys.Add(key.Split(',')[0]);
        }
        for (var i = 0; i < cells.Length; i++)
        {
            if (columns[i] is not { } column) continue;
            if (!known.Filled.Add(column.Name) && !schema.Keys.Contains(column.Name))
            {
                Fault(line, column.Name, "an earlier line with the same key already has a value here", key);
                return;
            }
            if (cells[i] != "-") Set(known.Row, line, column, cells[i]);
        }
    }

    private void Set(ConfigBase row, int line, TableColumn column, string cell)
    {
        var place = schema.Columns.IndexOf(column);
        var before = faults.Count;
        string[] parts = column.IsList ? cell.Split(';') : [cell];
        switch (column.ItemType)
        {
            case "int":
                var whole = Array.ConvertAll(parts, part => Number<int>(row, line, column, part));
                if (column.IsList) row.Set(place, whole);
                else row.Set(place, whole[0]);
                break;
            case "float":
                var numbers = Array.ConvertAll(parts, part => Number<float>(row, line, column, part));
                if (column.IsList) row.Set(place, numbers);
                else row.Set(place, numbers[0]);
                break;
            default:
                row.Set(place, column.IsList ? parts : cell);
                break;
        }
        if (faults.Count > before) return;
        if (FindFault(column, parts) is { } fault) Fault(line, column.Name, fault, row.key);
        else NoteReferences(row.key!, line, column, cell, parts);
    }

    /// <summary>Why the client could not use the values of a cell; null if it can.</summary>
    private string? FindFault(TableColumn column, string[] values)
    {
        if (column is { ItemType: "float", IsList: true } && column.Name.Contains("Pos") && values.Length % 3 != 0)
            return $"a place has three numbers, not {values.Length}";
        if (column.Name is "BodySize" or "BoxSize" && values.Length != 3) return $"a size has three numbers, not {values.Length}";
        // One such text would stop the client from choosing among all rows.
        if ((schema.Name, column.Name) is ("LoadingPic", "Date" or "Time") or ("Billboard", "FromTo")
            && Array.Find(values, static value => !DateTime.TryParse(value, CultureInfo.InvariantCulture, out _)) is { } wrong)
            return $"\"{wrong}\" is no date or time";
        return SkillText.FindFault(schema.Name, column.Name, values) ?? CameraText.FindFault(schema.Name, column.Name, values);
    }

    /// <summary>Notes the assets, rows and attributes that a cell names, until all tables are read.</summary>
    private void NoteReferences(string key, int line, TableColumn column, string cell, string[] parts)
    {
        Assets.AddRange(NamedAsset.In(schema.Name, column.Name, parts, PlaceOf(line, column.Name, key)));
        if (FormulaText.IsIn(schema.Name, column.Name)) formulas.Add((key, line, column.Name, cell));
        foreach (var (targets, value) in RowReferences.In(schema.Name, column.Name, parts))
            if (value is not ("" or "0" or "-1")) references.Add((key, line, column, targets, value));
        if (column.Target is null) return;
        // Some columns of texts contain lists, too.
        var values = cell.Split(';');
        if (values.Length % column.Stride != 0)
            Fault(line, column.Name, $"the number of values must be a multiple of {column.Stride}, not {values.Length}", key);
        for (var i = 0; i < values.Length; i += column.Stride)
            if (values[i] is not ("" or "0" or "-1")) references.Add((key, line, column, column.Target, values[i]));
    }

    private T Number<T>(ConfigBase row, int line, TableColumn column, string text) where T : struct, ISpanParsable<T>
    {
        // The parser would accept a comma as a thousands separator.
        if (!text.Contains(',') && T.TryParse(text, CultureInfo.InvariantCulture, out var value)) return value;
        var wanted = typeof(T) == typeof(int) ? "whole number" : "number";
        Fault(line, column.Name, $"this must be a {wanted}, not \"{text}\"", row.key);
        return default;
    }

    private void Fault(int line, string column, string what, string? key = null) =>
        faults.Add($"{PlaceOf(line, column, key)}: {what}.");

    private string PlaceOf(int line, string column, string? key) =>
        $"{Path.GetFileName(path)}, line {line}{(key is null ? "" : $", row {key}")}, column {column}";

    [GeneratedRegex(@"\t\s*|\s{2,}")]
    private static partial Regex Gap();
}
