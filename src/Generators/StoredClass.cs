/*
 * Condenses a class symbol into ready-made C# fragments and flags. Read decides whether the class
 * matters at all, then has its helpers write one visit per stored member, one switch case per text
 * operation, and the partial declarations that wrap them. The fragments only compile where the
 * names they use exist: a visitor called fields, and a string called text for operations with a
 * parameter. A member whose type can't be stored doesn't stop the reading; its name ends up in
 * BadMembers.
 */
using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using static Generators.Symbols;

namespace Generators;

/// <summary>
/// The data of a component, asset or stored record that the generator needs. Only texts, so that equal data compares as equal.
/// </summary>
internal sealed record StoredClass(
    string Namespace, string FullName, string Name, string Opening, string Closing, string Fields, string Operations,
    bool IsRecord, bool IsAsset, bool HasStoredBase, bool IsSealed, bool IsListed, bool IsPartial, string BadMembers)
{
    private const string StoredMark = "Engine.StoredAttribute";
    private const string OperationMark = "Engine.TextOperationAttribute";

    /// <summary>Null for all other classes.</summary>
    public static StoredClass? Read(INamedTypeSymbol type)
    {
        // The three kinds overlap only in part: a component is never a record, even if it is
        // marked, while an asset can also be a record. An asset without the mark counts only if it
        // implements Engine.IStored, perhaps through a base class.
        var isComponent = Inherits(type, "Engine.Component");
        var isRecord = !isComponent && Has(type, StoredMark);
        var isAsset = Inherits(type, "Engine.Asset")
            && (isRecord || type.AllInterfaces.Any(static i => i.ToDisplayString() == "Engine.IStored"));
        if (!isComponent && !isRecord && !isAsset) return null;

        var bad = new List<string>();
        var fields = ReadFields(type, bad);
        // Attributes are read from the symbol itself, so a mark on the base class doesn't make
        // this class a record. Only a record whose direct base is unmarked gets the interface in
        // its declaration; the others have it from that base.
        var hasStoredBase = isRecord && Has(type.BaseType!, StoredMark);
        var (opening, closing, isPartial) = ReadFrame(type, isRecord && !hasStoredBase ? " : Engine.IStored" : "");
        // ReadFields has to run before this, because it fills the list that is joined into
        // BadMembers here.
        return new StoredClass(
            type.ContainingNamespace.IsGlobalNamespace ? "" : type.ContainingNamespace.ToDisplayString(),
            NameOf(type), type.Name,
            opening, closing, fields, ReadOperations(type), isRecord, isAsset, hasStoredBase, type.IsSealed,
            IsListed: (isComponent || isAsset) && CanBeMade(type), isPartial, string.Join(", ", bad));
    }

    /// <summary>
    /// Generates a visit for each field. Properties are read into a variable first, and written back if the visit changes it.
    /// </summary>
    private static string ReadFields(INamedTypeSymbol type, List<string> bad)
    {
        var fields = new StringBuilder();
        // GetMembers returns only what the class itself declares, so inherited stored members
        // don't appear in the text.
        foreach (var member in type.GetMembers().Where(static m => Has(m, StoredMark)))
        {
            var plain = member.Name.TrimStart('_');
            // The stored name drops leading underscores and starts with a capital: _hitPoints
            // becomes "HitPoints", with the quotes as part of the text. Renaming a member
            // therefore changes its stored name.
            var name = $"\"{char.ToUpperInvariant(plain[0])}{plain.Substring(1)}\"";
            var place = "this." + member.Name;
            // A field is passed by reference directly. C# allows no reference to a property, so
            // its visit works on the local variable value instead.
            var visit = member is IFieldSymbol field ? Visit("fields", name, place, field.Type)
                : Visit("fields", name, "value", ((IPropertySymbol)member).Type);
            if (visit is null) bad.Add(type.Name + "." + member.Name);
            else if (member is IFieldSymbol) fields.Append($"        {visit};\n");
            else fields.Append($"        {{ var value = {place}; {visit}; if (fields.Sets) {place} = value; }}\n");
        }
        return fields.ToString();
    }

    private static string ReadOperations(INamedTypeSymbol type)
    {
        var operations = new StringBuilder();
        foreach (var method in type.GetMembers().OfType<IMethodSymbol>().Where(static m => Has(m, OperationMark)))
        {
            // A method with a parameter receives the operation's text: Rename(string) gives case
            // "Rename": Rename(text); break; while a method without one is called with empty
            // brackets.
            var argument = method.Parameters.Length > 0 ? "text" : "";
            operations.Append($"            case \"{method.Name}\": {method.Name}({argument}); break;\n");
        }
        return operations.ToString();
    }

    /// <summary>The declaration that the generated part repeats, with those of the enclosing classes.</summary>
    private static (string Opening, string Closing, bool IsPartial) ReadFrame(INamedTypeSymbol type, string interfaces)
    {
        var (opening, closing, isPartial) = ("", "", true);
        for (var at = type; at is not null; at = at.ContainingType)
        {
            // One declaration without the modifier, of the class or of a class around it, makes
            // the result false, since the generated part reopens them all.
            isPartial &= at.DeclaringSyntaxReferences.All(static r =>
                ((TypeDeclarationSyntax)r.GetSyntax()).Modifiers.Any(static m => m.ValueText == "partial"));
            var kind = at.IsRecord ? "record" : "class";
            var arguments = at.IsGenericType ? "<" + string.Join(", ", at.TypeParameters.Select(static p => p.Name)) + ">" : "";
            // The loop runs from the inside out, so each outer declaration goes before the text so
            // far. For Inner within Outer, the result opens Outer first and then Inner.
            opening = $"partial {kind} {at.Name}{arguments}{interfaces}\n{{\n{opening}";
            closing += "}\n";
            // Only the innermost class, handled in the first round, may get the interface.
            interfaces = "";
        }
        return (opening, closing, isPartial);
    }

    /// <summary>The call that passes a field to the visitor; null if templates can't store its type.</summary>
    private static string? Visit(string fields, string name, string target, ITypeSymbol type)
    {
        // The first match wins, so the order matters: int[] becomes a Block although it would also
        // fit Array, and a marked class derived from Engine.Destroyable becomes a Link, not a
        // Record. An array with several dimensions matches nothing and gives null.
        var operation = type switch
        {
            IArrayTypeSymbol { Rank: 1, ElementType.IsUnmanagedType: true } => "Block",
            IArrayTypeSymbol { Rank: 1 } => "Array",
            INamedTypeSymbol { Name: "List", TypeArguments.Length: 1 } => "List",
            { SpecialType: SpecialType.System_String } => "Text",
            { IsUnmanagedType: true } => "Value",
            _ when Inherits(type, "Engine.Destroyable") => "Link",
            _ when Has(type, StoredMark) => "Record",
            _ => null,
        };
        if (operation is null) return null;
        if (operation is not ("Array" or "List")) return $"{fields}.{operation}({name}, ref {target})";
        var item = (type as IArrayTypeSymbol)?.ElementType ?? ((INamedTypeSymbol)type).TypeArguments[0];
        var itemName = NameOf(item);
        // The item's visit comes from the same method, so lists can nest, and an item type that
        // can't be stored makes the whole field null. For a List of strings named _names, the
        // result is fields.List("Names", ref this._names, static (Engine.StoredVisitor f, ref
        // string item) => f.Text("", ref item)).
        return Visit("f", "\"\"", "item", item) is { } each
            ? $"{fields}.{operation}({name}, ref {target}, static (Engine.StoredVisitor f, ref {itemName} item) => {each})"
            : null;
    }
}
