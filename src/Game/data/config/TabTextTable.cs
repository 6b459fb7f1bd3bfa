/*
 * Turns tab-separated text into rows of a `ConfigBase` class. `Read` loads the file and passes it
 * to `Parse`, which takes the names and rules from the first two lines, builds each row's key and
 * lets `Fill` set the fields. `Fill` matches columns by name, and `Convert` turns a cell into the
 * type that `TypeOf` found in the column's rule.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace GameData;

/// <summary>
/// Reads a table from a loose text file in a developer's client: a line with names, one with rules, a comment, then the rows,
/// with cells separated by tabs. Faults are logged, and the other rows and cells are still read.
/// </summary>
internal static partial class TabTextTable
{
    private const int FirstRow = 3;
    private const string LineBreakMark = "---格式化替换---";

    public static ConfigRows<T> Read<T>(string name) where T : ConfigBase, new()
    {
        var path = $"{ConfigImporter.ConfigDirPath}/{name}.txt";
        if (File.Exists(path)) return Parse<T>(name, File.ReadAllText(path));
        EngineLog.Error($"Can't find config: {name}");
        return new ConfigRows<T>(0);
    }

    public static ConfigRows<T> Parse<T>(string name, string text) where T : ConfigBase, new()
    {
        // A line break inside quotes would split a row in two, so such a quoted span is replaced
        // whole by the mark, text included. Other spans keep their quotes until `Fill` removes
        // them.
        var lines = Quoted().Replace(text, static span => span.Value.Contains('\n') ? LineBreakMark : span.Value)
            .Split('\n').Select(static line => line.TrimEnd('\r')).ToArray();
        var rows = new ConfigRows<T>(lines.Length);
        if (lines.Length <= FirstRow) return rows;
        var names = Array.ConvertAll(lines[0].Split('\t'), static cell => cell.Trim());
        var rules = lines[1].Split('\t');
        var keyColumns = Enumerable.Range(0, rules.Length).Where(i => rules[i].Contains('k')).ToArray();
        var types = Array.ConvertAll(rules, TypeOf);
        var saidDuplicate = false;
        for (var line = FirstRow; line < lines.Length; line++)
        {
            if (lines[line].Length == 0) continue;
            var cells = lines[line].Split('\t');
            if (keyColumns.Any(column => column >= cells.Length))
            {
                EngineLog.Error($"获取key失败: {name} {line}行");
                continue;
            }
            // Key cells 5 and 2 give "5,2". Commas left by empty last parts are cut off, so 5 and
            // an empty cell give "5".
            var key = string.Join(',', keyColumns.Select(column => cells[column])).TrimEnd(',');
            var row = new T { key = keyColumns.Length == 0 ? cells[0] : key };
            Fill(row, name, line, names, types, cells);
            // Only the first repeated key of a table is logged; `saidDuplicate` keeps later ones
            // quiet.
            if (rows.TryKeep(row) || saidDuplicate) continue;
            saidDuplicate = true;
            EngineLog.Error($"配置表ID重复，请修改: {name}.{row.key}");
        }
        return rows;
    }

    private static void Fill(ConfigBase row, string table, int line, string[] names, string[] types, string[] cells)
    {
        var columns = row.Kind.Columns;
        for (var i = 0; i < columns.Length && i < cells.Length; i++)
        {
            // `Parse` has already set the key, which may join several cells.
            if (columns[i].Name == nameof(ConfigBase.key)) continue;
            var column = Array.IndexOf(names, columns[i].Name);
            if (column < 0)
            {
                EngineLog.Error($"配置找不到字段: {table}.{columns[i].Name}");
                continue;
            }
            if (column >= cells.Length) continue;
            var type = column < types.Length ? types[column] : "text";
            var value = Convert(table, type, cells[column].Trim().Replace("\"", ""));
            // The rule in the file must agree with the type in the class; otherwise the value is
            // dropped and the field stays as it was.
            if (type != columns[i].Type)
                EngineLog.Error($"配置对应代码类型错误,请重新生成代码: ConfigSerData line:{line} {table}.{columns[i].Name}");
            else if (value is int whole) row.Set(i, whole);
            else if (value is float number) row.Set(i, number);
            else row.Set(i, value);
        }
    }

    private static string TypeOf(string rule)
    {
        // Only the part before the first underscore names the type, so "int[]_k" gives "int[]",
        // while `Parse` looks for the 'k' in the whole rule.
        rule = rule.Split('_')[0];
        var item = rule.Contains("int") ? "int" : rule.Contains("float") ? "float" : "text";
        return rule.Contains("[]") ? item + "[]" : item;
    }

    /// <summary>
    /// A text of -1 stands for an empty one. Unreadable parts of a number list become 0 without a
    /// log entry, unlike single numbers.
    /// </summary>
    private static object Convert(string table, string type, string cell) => type switch
    {
        "int" => ParseOr(cell, "Parse int failed：", table, int.TryParse, 0),
        "float" => ParseOr(cell, "Parse float failed：", table, float.TryParse, 0f),
        "int[]" => List(cell, static part => int.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0),
        "float[]" => List(cell, static part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0),
        "text[]" => List(cell, static part => part),
        _ => cell == "-1" ? "" : cell,
    };

    private delegate bool Parser<T>(string text, IFormatProvider format, out T value);

    private static T ParseOr<T>(string cell, string error, string table, Parser<T> parse, T missing)
    {
        if (cell.Length == 0) return missing;
        if (parse(cell, CultureInfo.InvariantCulture, out var value)) return value;
        EngineLog.Error($"{error}{table}.{cell}");
        return missing;
    }

    /// <summary>
    /// Equal cell texts share one cached array for an element type, so a change to one row's array
    /// would show in other rows too.
    /// </summary>
    private static T[] List<T>(string cell, Converter<string, T> read) => cell.Length == 0
        ? ShardArray<T>.Empty
        : ContentCache<T>.Cache.GetOrAdd(cell, static (text, read) => Array.ConvertAll(text.Split(';'), read), read);

    [GeneratedRegex("\"[^\"]*\"")]
    private static partial Regex Quoted();
}
