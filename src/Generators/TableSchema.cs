using System;
using System.Collections.Generic;
using System.Linq;

namespace Generators;

/// <summary>A design table as the schema describes it. The pack tool reads the same text with the same code.</summary>
internal sealed record TableSchema(string Name, string[] Keys, bool IsForScripts, List<TableColumn> Columns)
{
    private static readonly string[] s_types = { "int", "float", "text", "int[]", "float[]", "text[]" };

    public static List<TableSchema> Parse(string text)
    {
        var tables = new List<TableSchema>();
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            var words = line.Split(new[] { ' ', '\t', '\r' }, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0][0] == '#') continue;
            if (!char.IsWhiteSpace(line[0]) && words.Length > 2 && words[1] == "by")
            {
                var isForScripts = line.TrimEnd().EndsWith(" for scripts", StringComparison.Ordinal);
                var keys = words.Skip(2).Take(words.Length - (isForScripts ? 4 : 2)).ToArray();
                tables.Add(new TableSchema(words[0], keys, isForScripts, new List<TableColumn>()));
            }
            else if (tables.Count > 0 && words.Length is 2 or 4 or 6 && s_types.Contains(words[1]))
                tables[tables.Count - 1].Columns.Add(ParseColumn(words));
            else
                throw new FormatException($"Line {number} of the table schema cannot be read: {line.Trim()}");
        }
        return tables;
    }

    private static TableColumn ParseColumn(string[] words) => new(
        words[0], words[1], words.Length > 2 ? words[3] : null, words.Length > 4 ? int.Parse(words[5]) : 1);
}

/// <summary>A column, the table that its values are keys of, and how many values of a list belong together.</summary>
internal sealed record TableColumn(string Name, string Type, string? Target, int Stride)
{
    public bool IsList => Type.EndsWith("[]");

    public string ItemType => IsList ? Type.Substring(0, Type.Length - 2) : Type;
}
