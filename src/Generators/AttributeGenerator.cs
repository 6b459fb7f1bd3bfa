/*
 * Turns a text table into C# source at compile time, with an enumeration and a part of the class
 * FightAttr. Initialize picks the table by its file name and registers Write, which builds the
 * whole source as one string. The generated properties call GetSimple and SetSimple with the
 * attribute's number, so FightAttr must offer both.
 */
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>
/// Generates the attributes' enumeration and the members of the class that holds their values, from the table of fighters'
/// attributes.
/// </summary>
[Generator(LanguageNames.CSharp)]
public sealed class AttributeGenerator : IIncrementalGenerator
{
    private const string TableName = "Attributes.txt";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // The text becomes a string so that the pipeline can compare it by value and skip Write
        // while the table is unchanged. An unreadable file counts as an empty table.
        var tables = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(file.Path) == TableName)
            .Select((file, cancellation) => file.GetText(cancellation)?.ToString() ?? "");
        context.RegisterSourceOutput(tables, static (output, table) =>
            output.AddSource("FightAttr.Attributes.g.cs", SourceText.From(Write(table), Encoding.UTF8)));
    }

    private static string Write(string table)
    {
        // A row is split at single blanks and needs at least a number and a name, since both are
        // used unchecked.
        var rows = table.Split('\n')
            .Where(line => line.Length > 0 && line[0] != '#')
            .Select(line => line.Trim().Split(' '))
            .ToArray();
        var ids = rows.Select(row => $"    {row[1]} = {row[0]},");
        // Only the presence of a third word counts: "7 Speed x" gives an enumeration member and a
        // property, "7 Speed" only the member.
        var members = rows.Where(row => row.Length > 2).Select(row =>
            $"    public int {row[1]} {{ get => GetSimple({row[0]}); set => SetSimple({row[0]}, value); }}");
        return $$"""
            namespace MORV.EntityExt;

            /// <summary>The attributes of fighters by the numbers of tables and server.</summary>
            public enum FightAttrId
            {
            {{string.Join("\n", ids)}}
            }

            public sealed partial class FightAttr
            {
            {{string.Join("\n", members)}}
            }

            """;
    }
}
