using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Helpers with which all generators read classes.</summary>
internal static class Symbols
{
    /// <summary>The type's full name, valid anywhere in generated code.</summary>
    public static string NameOf(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    public static bool Has(ISymbol symbol, string attribute) => MarksOf(symbol, attribute).Any();

    public static IEnumerable<AttributeData> MarksOf(ISymbol symbol, string attribute) =>
        symbol.GetAttributes().Where(a => a.AttributeClass?.ToDisplayString() == attribute);

    /// <summary>Whether the type is the class or derived from it.</summary>
    public static bool Inherits(ITypeSymbol? type, string baseName)
    {
        for (var at = type?.WithNullableAnnotation(NullableAnnotation.None); at is not null; at = at.BaseType)
            if (at.ToDisplayString() == baseName) return true;
        return false;
    }

    /// <summary>Whether generated code can name the class and create an object of it.</summary>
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
