using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>What all generators ask of the classes that they read.</summary>
internal static class Symbols
{
    /// <summary>The name by which generated code finds the type from anywhere.</summary>
    public static string NameOf(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    public static bool Has(ISymbol symbol, string attribute) => MarksOf(symbol, attribute).Any();

    public static IEnumerable<AttributeData> MarksOf(ISymbol symbol, string attribute) =>
        symbol.GetAttributes().Where(a => a.AttributeClass?.ToDisplayString() == attribute);

    /// <summary>Whether the type is that class or below it.</summary>
    public static bool Inherits(ITypeSymbol? type, string baseName)
    {
        for (var at = type?.WithNullableAnnotation(NullableAnnotation.None); at is not null; at = at.BaseType)
            if (at.ToDisplayString() == baseName) return true;
        return false;
    }

    /// <summary>Whether generated code can name the class and make an object of it.</summary>
    public static bool CanBeMade(INamedTypeSymbol type)
    {
        for (var at = type; at is not null; at = at.ContainingType)
        {
            if (at.DeclaredAccessibility
                is Accessibility.Private or Accessibility.Protected or Accessibility.ProtectedAndInternal) return false;
        }
        return !type.IsAbstract && !type.IsGenericType && type.InstanceConstructors.Any(static c =>
            c.Parameters.Length == 0 && c.DeclaredAccessibility == Accessibility.Public);
    }
}
