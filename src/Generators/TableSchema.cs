/*
 * Reads the design schema, a text with one table or column per line, into table and column
 * records. Parse tells the two apart by indentation: a line that starts at the margin opens a
 * table, and an indented one adds a column to the last table. AddTable and AddColumn check a line
 * by itself and return a fault text or null. Keys and references to tables are checked only after
 * the last line, since they may name something that is declared further down.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>A design table from the schema. The pack tool compiles this file, too.</summary>
internal sealed record TableSchema(string Name, string[] Keys, bool IsForScripts, List<TableColumn> Columns)
{
    private static readonly string[] Types = { "int", "float", "text", "int[]", "float[]", "text[]" };

    /// <param name="faults">Gets the faults, by line. After a fault, reading continues.</param>
    public static List<TableSchema> Parse(string text, List<(int Line, string What)> faults)
    {
        var tables = new List<TableSchema>();
        // Holds the line number of each table at the same index as in tables, for the key check
        // below.
        var heads = new List<int>();
        var targets = new List<(int Line, string Table)>();
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var words = line.Split(new[] { ' ', '\t', '\r' }, StringSplitOptions.RemoveEmptyEntries);
            // Carriage returns count as separators, so a blank line with Windows line ends yields
            // no words. A comment takes a whole line and may be indented.
            if (words.Length == 0 || words[0][0] == '#') continue;
            var problem = char.IsWhiteSpace(line[0]) ? AddColumn(tables.LastOrDefault(), words) : AddTable(tables, words);
            if (problem != null) faults.Add((number, problem));
            // The count grows only when AddTable accepted the line, which keeps both lists in
            // step.
            if (heads.Count < tables.Count) heads.Add(number);
            if (words.Length > 3 && words[2] == "->") targets.Add((number, words[3]));
        }
        foreach (var (table, line) in tables.Zip(heads, (table, line) => (table, line)))
            faults.AddRange(table.Keys.Where(key => table.Find(key) is null)
                .Select(key => (line, $"the table {table.Name} has no column \"{key}\", which should be its key")));
        // These faults follow those from the loop, so the list isn't sorted by line.
        faults.AddRange(targets.Where(target => !tables.Exists(table => table.Name == target.Table))
            .Select(target => (target.Line, $"there is no table \"{target.Table}\"")));
        // The result lacks rejected tables and columns, so it is complete only if no faults were
        // added.
        return tables;
    }

    public TableColumn? Find(string column) => Columns.Find(known => known.Name == column);

    /// <summary>Adds a table; returns the fault, or null.</summary>
    private static string? AddTable(List<TableSchema> tables, string[] words)
    {
        if (words.Length < 3 || words[1] != "by") return $"a table begins with its name and key, as in \"{words[0]} by ID\"";
        if (!Word.CanBeName(words[0])) return $"\"{words[0]}\" cannot be a table's name";
        if (tables.Exists(known => known.Name == words[0])) return $"there is a table \"{words[0]}\" already";
        // More than four words are required so that a key remains: "Monster by ID for scripts" has
        // five, and leaves ID.
        var isForScripts = words.Length > 4 && words[words.Length - 2] == "for" && words[words.Length - 1] == "scripts";
        // Skips the name and "by", and leaves out the two closing words if present: "Monster by ID
        // Level for scripts" has six words, so two keys are taken.
        var keys = words.Skip(2).Take(words.Length - (isForScripts ? 4 : 2)).ToArray();
        tables.Add(new TableSchema(words[0], keys, isForScripts, new List<TableColumn>()));
        return null;
    }

    private static string? AddColumn(TableSchema? table, string[] words)
    {
        var stride = 1;
        if (table is null) return "a column needs a table above it, as in \"Monster by ID\"";
        if (!Word.CanBeName(words[0])) return $"\"{words[0]}\" cannot be a column's name";
        // The length is tested first, because a line with only a name has no second word.
        if (words.Length == 1 || !Types.Contains(words[1]))
            return $"the column \"{words[0]}\" needs one of the types {string.Join(", ", Types)}";
        // Accepts two, four or six words. "Drops int[] -> Item every 2" has six and sets the
        // stride to 2; with fewer words TryParse isn't reached and the stride stays 1.
        if (words.Length > 2 && (words.Length is not (4 or 6) || words[2] != "->")
            || words.Length == 6 && (words[4] != "every" || !int.TryParse(words[5], out stride) || stride < 1))
            return "after its type a column may name a table, as in \"-> Monster\" or \"-> Monster every 2\"";
        if (table.Find(words[0]) != null) return $"the table {table.Name} has a column \"{words[0]}\" already";
        // The target is kept as a name only; Parse checks later that such a table exists.
        table.Columns.Add(new TableColumn(words[0], words[1], words.Length > 2 ? words[3] : null, stride));
        return null;
    }
}

/// <summary>A column, with the table that its values refer to, and the number of values in a list that belong together.</summary>
internal sealed record TableColumn(string Name, string Type, string? Target, int Stride)
{
    public bool IsList => Type.EndsWith("[]");

    /// <summary>
    /// Cuts off the two brackets, so "int[]" gives "int".
    /// </summary>
    public string ItemType => IsList ? Type.Substring(0, Type.Length - 2) : Type;
}
