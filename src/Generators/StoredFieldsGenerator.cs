using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>
/// Writes what the engine needs to know of components and stored records: their walk over the stored fields,
/// the switch from text operations to methods, and the closed list of component classes.
/// </summary>
[Generator]
public sealed class StoredFieldsGenerator : IIncrementalGenerator
{
    private const string Component = "Engine.Component";
    private const string StoredMark = "Engine.StoredAttribute";
    private const string OperationMark = "Engine.TextOperationAttribute";

    private static readonly DiagnosticDescriptor BadType = new(
        "ENG001", "Type cannot be stored", "\"{0}\" has a type that templates cannot keep", "Engine", DiagnosticSeverity.Error, true);

    private static readonly DiagnosticDescriptor NotPartial = new(
        "ENG002", "Class must be partial", "\"{0}\" has marked members and must be partial, like the classes around it", "Engine",
        DiagnosticSeverity.Error, true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var classes = context.SyntaxProvider.CreateSyntaxProvider(
            static (node, _) => node is ClassDeclarationSyntax c && (c.BaseList is not null || c.AttributeLists.Count > 0),
            static (found, cancel) => Describe((INamedTypeSymbol)found.SemanticModel.GetDeclaredSymbol(found.Node, cancel)!))
            .Where(static c => c is not null)
            .Select(static (c, _) => c!);
        context.RegisterSourceOutput(classes.Collect().Combine(context.CompilationProvider.Select(static (c, _) => c.AssemblyName ?? "")),
            static (output, found) => Write(output, found.Left, found.Right));
    }

    private static ClassModel? Describe(INamedTypeSymbol type)
    {
        var isComponent = Inherits(type, Component);
        var isRecord = !isComponent && Has(type, StoredMark);
        var isAsset = Inherits(type, "Engine.Asset") && (isRecord || type.AllInterfaces.Any(i => i.ToDisplayString() == "Engine.IStored"));
        if (!isComponent && !isRecord && !isAsset) return null;
        var body = new StringBuilder();
        var bad = ImmutableArray.CreateBuilder<string>();
        foreach (var member in type.GetMembers().Where(m => Has(m, StoredMark)))
        {
            var memberType = (member as IFieldSymbol)?.Type ?? ((IPropertySymbol)member).Type;
            var name = char.ToUpperInvariant(member.Name.TrimStart('_')[0]) + member.Name.TrimStart('_').Substring(1);
            var visit = Visit("fields", $"\"{name}\"", member is IFieldSymbol ? "this." + member.Name : "value", memberType);
            if (visit is null) bad.Add(type.Name + "." + member.Name);
            else if (member is IFieldSymbol) body.Append("        ").Append(visit).Append(";\n");
            else body.Append($"        {{ var value = this.{member.Name}; {visit}; if (fields.Sets) this.{member.Name} = value; }}\n");
        }
        var operations = new StringBuilder();
        foreach (var method in type.GetMembers().OfType<IMethodSymbol>().Where(m => Has(m, OperationMark)))
            operations.Append($"            case \"{method.Name}\": {method.Name}({(method.Parameters.Length > 0 ? "text" : "")}); break;\n");

        var listed = (isComponent || isAsset) && !type.IsAbstract && !type.IsGenericType && IsReachable(type)
            && type.InstanceConstructors.Any(c => c.Parameters.Length == 0 && c.DeclaredAccessibility == Accessibility.Public);
        var storedBase = isRecord && Has(type.BaseType!, StoredMark);
        var isPartial = true;
        var opening = new StringBuilder();
        var closing = "";
        for (var at = type; at is not null; at = at.ContainingType)
        {
            isPartial &= at.DeclaringSyntaxReferences.All(r =>
                ((TypeDeclarationSyntax)r.GetSyntax()).Modifiers.Any(m => m.ValueText == "partial"));
            var arguments = at.IsGenericType ? "<" + string.Join(", ", at.TypeParameters.Select(p => p.Name)) + ">" : "";
            var interfaces = at.Equals(type, SymbolEqualityComparer.Default) && isRecord && !storedBase ? " : Engine.IStored" : "";
            opening.Insert(0, $"partial {(at.IsRecord ? "record" : "class")} {at.Name}{arguments}{interfaces}\n{{\n");
            closing += "}\n";
        }
        return new ClassModel(
            type.ContainingNamespace.IsGlobalNamespace ? "" : type.ContainingNamespace.ToDisplayString(),
            type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat),
            type.Name, opening.ToString(), closing, body.ToString(), operations.ToString(),
            isRecord, isAsset, storedBase, type.IsSealed, listed, isPartial, string.Join(", ", bad));
    }

    private static void Write(SourceProductionContext output, ImmutableArray<ClassModel> classes, string assembly)
    {
        var text = new StringBuilder("// <auto-generated/>\n#nullable disable\n#pragma warning disable\n");
        var list = new StringBuilder();
        var assets = new StringBuilder();
        foreach (var c in classes.Distinct())
        {
            if (c.BadMembers.Length > 0) output.ReportDiagnostic(Diagnostic.Create(BadType, null, c.BadMembers));
            if (c.IsListed && c.IsAsset) assets.Append($"        new Engine.AssetKind(\"{c.Name}\", typeof({c.FullName}), static () => new {c.FullName}()),\n");
            else if (c.IsListed) list.Append($"        new Engine.ComponentKind(\"{c.Name}\", typeof({c.FullName}), static () => new {c.FullName}()),\n");
            if (!c.IsRecord && c.Body.Length == 0 && c.Operations.Length == 0) continue;
            if (!c.IsPartial)
            {
                output.ReportDiagnostic(Diagnostic.Create(NotPartial, null, c.Name));
                continue;
            }
            if (c.Namespace.Length > 0) text.Append("namespace ").Append(c.Namespace).Append("\n{\n");
            text.Append(c.Opening);
            if (c.IsRecord || c.Body.Length > 0)
            {
                var isOverride = !c.IsRecord || c.HasStoredBase;
                text.Append("    public ").Append(isOverride ? "override " : c.IsSealed ? "" : "virtual ")
                    .Append("void VisitStored(Engine.StoredVisitor fields)\n    {\n");
                if (isOverride) text.Append("        base.VisitStored(fields);\n");
                text.Append(c.Body).Append("    }\n");
            }
            if (c.Operations.Length > 0)
            {
                text.Append("    protected").Append(assembly == "Engine" ? " internal" : "")
                    .Append(" override void ReceiveText(string operation, string text)\n    {\n        switch (operation)\n        {\n")
                    .Append(c.Operations)
                    .Append("            default: base.ReceiveText(operation, text); break;\n        }\n    }\n");
            }
            text.Append(c.Closing);
            if (c.Namespace.Length > 0) text.Append("}\n");
        }
        WriteList(text, assembly, "Component", list);
        WriteList(text, assembly, "Asset", assets);
        output.AddSource("StoredFields.g.cs", text.ToString());
    }

    private static void WriteList(StringBuilder text, string assembly, string kind, StringBuilder entries)
    {
        if (entries.Length == 0) return;
        text.Append($"namespace Engine.Generated\n{{\n    /// <summary>Every {kind.ToLowerInvariant()} class of this assembly that can be made by name.</summary>\n")
            .Append($"    public static class {assembly.Replace(".", "")}{kind}s\n    {{\n")
            .Append($"        public static Engine.{kind}Kind[] All => new Engine.{kind}Kind[]\n        {{\n").Append(entries)
            .Append("        };\n    }\n}\n");
    }

    private static string? Visit(string fields, string name, string target, ITypeSymbol type)
    {
        if (type is IArrayTypeSymbol { Rank: 1, ElementType.IsUnmanagedType: true }) return $"{fields}.Block({name}, ref {target})";
        if (type is IArrayTypeSymbol { Rank: 1 } array) return VisitItems("Array", array.ElementType);
        if (type is INamedTypeSymbol { Name: "List", TypeArguments.Length: 1 } list) return VisitItems("List", list.TypeArguments[0]);
        if (type.SpecialType == SpecialType.System_String) return $"{fields}.Text({name}, ref {target})";
        if (type.IsUnmanagedType) return $"{fields}.Value({name}, ref {target})";
        if (Inherits(type, "Engine.Destroyable")) return $"{fields}.Link({name}, ref {target})";
        return Has(type, StoredMark) ? $"{fields}.Record({name}, ref {target})" : null;

        string? VisitItems(string kind, ITypeSymbol item) => Visit("f", "\"\"", "item", item) is { } each
            ? $"{fields}.{kind}({name}, ref {target}, static (Engine.StoredVisitor f, ref "
                + $"{item.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat)} item) => {each})"
            : null;
    }

    private static bool IsReachable(INamedTypeSymbol type)
    {
        for (var at = type; at is not null; at = at.ContainingType)
            if (at.DeclaredAccessibility is not (Accessibility.Public or Accessibility.Internal or Accessibility.ProtectedOrInternal)) return false;
        return true;
    }

    private static bool Inherits(ITypeSymbol type, string baseName)
    {
        for (var at = type.BaseType; at is not null; at = at.BaseType)
            if (at.ToDisplayString() == baseName) return true;
        return type.ToDisplayString() == baseName;
    }

    private static bool Has(ISymbol symbol, string attribute) =>
        symbol.GetAttributes().Any(a => a.AttributeClass?.ToDisplayString() == attribute);

    private sealed record ClassModel(
        string Namespace, string FullName, string Name, string Opening, string Closing, string Body, string Operations,
        bool IsRecord, bool IsAsset, bool HasStoredBase, bool IsSealed, bool IsListed, bool IsPartial, string BadMembers);
}
