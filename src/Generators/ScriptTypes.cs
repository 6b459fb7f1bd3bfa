using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using static Generators.Symbols;

namespace Generators;

/// <summary>Which types the binding can carry, and the calls that carry them.</summary>
internal static class ScriptTypes
{
    /// <summary>The type that tells whether a script's value fits.</summary>
    public static string TestedName(ITypeSymbol type) => IsText(type) ? "string" : NameOf(type);

    public static bool CanPass(ITypeSymbol type) => type switch
    {
        _ when IsTextSpan(type) => true,
        { IsRefLikeType: true } => false,
        IArrayTypeSymbol { Rank: 1 } array => CanPass(array.ElementType),
        INamedTypeSymbol { IsGenericType: true } named =>
            named.OriginalDefinition.SpecialType != SpecialType.System_Nullable_T && named.TypeArguments.All(CanPass),
        INamedTypeSymbol => type.SpecialType != SpecialType.System_Void,
        _ => false,
    };

    public static bool CanPass(IMethodSymbol method) =>
        !method.IsGenericMethod && !method.ReturnsByRef && !method.ReturnsByRefReadonly
        && (method.ReturnsVoid || CanPass(method.ReturnType))
        && method.Parameters.All(static p => p.RefKind is RefKind.None or RefKind.In or RefKind.Out && CanPass(p.Type));

    /// <summary>Scripts give these; what a method hands out beside its result comes back to them as further results.</summary>
    public static List<IParameterSymbol> Inputs(IMethodSymbol method) =>
        method.Parameters.Where(static p => p.RefKind != RefKind.Out).ToList();

    /// <summary>What a base class keeps from scripts, no override brings back.</summary>
    public static bool IsLeftOut(ISymbol? member) => member is not null
        && (Has(member, "Engine.NotForScriptsAttribute")
            || IsLeftOut((member as IMethodSymbol)?.OverriddenMethod ?? (ISymbol?)(member as IPropertySymbol)?.OverriddenProperty));

    /// <summary>Reads the value at a place of the stack.</summary>
    public static string Read(ITypeSymbol type, int place) => type switch
    {
        _ when IsText(type) => $"LuaStack.ReadText(L, {place})",
        IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Byte } => $"LuaStack.ReadBytes(L, {place})",
        IArrayTypeSymbol array => $"LuaStack.ReadArray<{NameOf(array.ElementType)}>(L, {place})",
        INamedTypeSymbol { Name: "List", TypeArguments.Length: 1 } list =>
            $"LuaStack.ReadList<{NameOf(list.TypeArguments[0])}>(L, {place})",
        { SpecialType: SpecialType.System_Object } => $"LuaStack.ReadAny(L, {place})",
        _ => $"LuaStack.Read<{NameOf(type)}>(L, {place})",
    };

    public static string Read(IParameterSymbol parameter, int place)
    {
        if (parameter.IsParams && parameter.Type is IArrayTypeSymbol rest)
            return $"LuaStack.ReadRest<{NameOf(rest.ElementType)}>(L, {place})";
        var read = Read(parameter.Type, place);
        return parameter.HasExplicitDefaultValue ? $"LuaStack.IsNone(L, {place}) ? {Default(parameter)} : {read}" : read;
    }

    public static string Push(ITypeSymbol type, string value) =>
        type is IArrayTypeSymbol { ElementType.SpecialType: not SpecialType.System_Byte }
            ? $"LuaStack.PushArray(L, {value})" : $"LuaStack.Push(L, {value})";

    /// <summary>Members that only look at a text may take a span of it.</summary>
    public static bool IsText(ITypeSymbol type) => type.SpecialType == SpecialType.System_String || IsTextSpan(type);

    private static bool IsTextSpan(ITypeSymbol type) =>
        type is INamedTypeSymbol { Name: "ReadOnlySpan" } span && span.TypeArguments[0].SpecialType == SpecialType.System_Char;

    private static string Default(IParameterSymbol parameter) => parameter.ExplicitDefaultValue is { } value
        ? $"({NameOf(parameter.Type)})({SymbolDisplay.FormatPrimitive(value, quoteStrings: true, useHexadecimalNumbers: false)})"
        : $"default({NameOf(parameter.Type)})";
}
