/*
 * Turns each additional file that Initialize picks by name into C# source. Generate has
 * CatalogueReader parse the text, reports the faults, then adds one source for each module and one
 * for the whole catalogue. These sources share the partial class MessageCatalogue: the members
 * that Catalogue writes call the numbered methods that Module writes, so both templates must agree
 * on those names.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>Generates the message classes, their field lists and the registry's rows from the message catalogue.</summary>
[Generator(LanguageNames.CSharp)]
public sealed class MessageGenerator : IIncrementalGenerator
{
    private const string TableName = "Catalogue.txt";

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // The pair holds two strings and so compares by value, which lets the compiler skip
        // Generate while path and text stay the same. A file without readable text counts as
        // empty.
        var tables = context.AdditionalTextsProvider
            .Where(file => Path.GetFileName(file.Path) == TableName)
            .Select((file, cancellation) => (file.Path, file.GetText(cancellation)?.ToString() ?? ""));
        context.RegisterSourceOutput(tables, Generate);
    }

    private static void Generate(SourceProductionContext context, (string Path, string Text) table)
    {
        var catalogue = new CatalogueReader(table.Text);
        // Faults don't stop the generation: whatever modules the reader gives are still written.
        TextFault.ReportTo(context, table.Path, catalogue.Faults);
        var modules = catalogue.Modules;
        foreach (var module in modules)
        {
            Add(context, "Module" + module.Number, Module(module));
        }

        Add(context, "MessageCatalogue", Catalogue(modules));
    }

    /// <summary>
    /// Generated sources don't take on the project's nullable setting, so each one switches it on
    /// for its annotations. The encoding is needed because AddSource refuses a SourceText without
    /// one.
    /// </summary>
    private static void Add(SourceProductionContext context, string name, string code) =>
        context.AddSource(name + ".g.cs", SourceText.From("#nullable enable\nnamespace Client;\n\n" + code, Encoding.UTF8));

    private static string Module(CatalogueModule module)
    {
        var code = new StringBuilder();
        foreach (var type in module.Classes)
        {
            AppendClass(code, type);
        }

        // The first use of a class costs time. With one method for each module, only the modules in use pay it.
        code.Append($$"""
            public static partial class MessageCatalogue
            {
                private static MessageClass? Tos{{module.Number}}(int id) => id switch
                {
            {{Lines(module.Messages, message => ClassOfId(message.Id, message.Tos))}}
                    _ => null,
                };

                private static MessageClass? Toc{{module.Number}}(int id) => id switch
                {
            {{Lines(module.Messages, message => ClassOfId(message.Id, message.Toc))}}
                    _ => null,
                };

                private static MessageClass[] Classes{{module.Number}}() =>
                [
            {{Lines(module.Classes, type => type.Name + ".Class,")}}
                ];
            }

            """);
        return code.ToString();
    }

    /// <summary>
    /// An empty string makes Lines drop the row, so an id without a class in this direction falls
    /// to the null case. Id 2101 with a class Foo gives "2101 =&gt; Foo.Class,".
    /// </summary>
    private static string ClassOfId(int id, CatalogueClass? type) => type == null ? "" : $"{id} => {type.Name}.Class,";

    private static void AppendClass(StringBuilder code, CatalogueClass type)
    {
        // This decides both the base class and, further down, the __ID override, which can't
        // compile without that base.
        var isMessage = type.OwnId != null;
        code.Append($$"""
            public sealed class {{type.Name}} : {{(isMessage ? "BaseToSC, " : "")}}IWireObject
            {
                public static readonly MessageClass Class = new(
                    "{{type.Name}}", {{type.WireId}},
                    static () => new {{type.Name}}(), static length => new {{type.Name}}[length], Describe);


            """);
        // These must stay fields rather than properties, because Describe passes each one by
        // reference.
        foreach (var field in type.Fields)
        {
            code.Append($"    public {Declaration(field)};\n");
        }

        if (isMessage)
        {
            code.Append($"\n    public override int __ID => {type.OwnId};\n");
        }

        code.Append($$"""

                MessageClass IWireObject.Class => Class;

                private static MessageField[] Describe()
                {
                    var sample = new {{type.Name}}();
                    return
                    [
            {{Lines(type.Fields, Description)}}
                    ];
                }
            }


            """);
    }

    /// <summary>The declaration of a field. Its name is escaped, since it may be a keyword such as "event".</summary>
    private static string Declaration(CatalogueField field)
    {
        var type = field.IsRecord ? field.Element : FieldType.All[field.Element].Type;
        return (field.IsArray, field.IsRecord, field.Element) switch
        {
            (true, _, _) => $"{type}[]? @{field.Name}",
            (_, true, _) => $"{type}? @{field.Name}",
            (_, _, "string") => $"{type} @{field.Name} = \"\"",
            _ => $"{type} @{field.Name}" + (field.Initial == null ? "" : " = " + field.Initial),
        };
    }

    private static string Description(CatalogueField field)
    {
        // The form names the element only; that a field is an array shows just in the type of the
        // reference.
        var form = field.IsRecord ? "Record" : FieldType.All[field.Element].Form;
        var record = field.IsRecord ? $", {field.Element}.Class" : "";
        return $"    MessageField.At(sample, ref sample.@{field.Name}, \"{field.Name}\", FieldForm.{form}{record}),";
    }

    private static string Catalogue(List<CatalogueModule> modules)
    {
        // Ids, Traits and Stems follow this order, so one index finds the same message in each.
        // Ids must fit a short, or the generated list won't compile. The generated lookups divide
        // by 100, so id 2101 goes to Tos21 and a module's ids must lie within its own hundred.
        var messages = modules.SelectMany(module => module.Messages).ToList();
        return $$"""
            public static partial class MessageCatalogue
            {
                internal static MessageClass? Tos(int id) => (id / 100) switch
                {
            {{Lines(modules, module => $"{module.Number} => Tos{module.Number}(id),")}}
                    _ => null,
                };

                internal static MessageClass? Toc(int id) => (id / 100) switch
                {
            {{Lines(modules, module => $"{module.Number} => Toc{module.Number}(id),")}}
                    _ => null,
                };

                /// <summary>Every class there is, those that never travel included.</summary>
                public static MessageClass[] AllClasses() =>
                [
            {{Lines(modules, module => $".. Classes{module.Number}(),")}}
                ];

                private static ReadOnlySpan<short> Ids => [{{string.Join(", ", messages.Select(message => message.Id))}}];

                private static ReadOnlySpan<byte> Traits => [{{string.Join(", ", messages.Select(Traits))}}];

                private const string Stems = "{{string.Join(" ", messages.Select(message => message.Stem))}}";
            }

            """;
    }

    /// <summary>
    /// Each fact has its own bit: a message with both classes that the core doesn't handle gives 1
    /// + 2 = 3.
    /// </summary>
    private static int Traits(CatalogueMessage message) =>
        (message.Tos != null ? 1 : 0) | (message.Toc != null ? 2 : 0) | (message.IsHandledByCore ? 4 : 0);

    /// <summary>
    /// Templates don't indent the further lines of an inserted text, so each line brings its own
    /// eight spaces. Empty texts are dropped so that they leave no blank lines.
    /// </summary>
    private static string Lines<T>(IEnumerable<T> items, Func<T, string> line) =>
        string.Join("\n", items.Select(line).Where(text => text.Length > 0).Select(text => "        " + text));
}
