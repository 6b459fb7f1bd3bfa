using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using static Generators.Symbols;

namespace Generators;

/// <summary>The types that scripts can use, and the calls that convert them.</summary>
internal static class ScriptTypes
{
    private static readonly HashSet<string> Lists = new()
    {
        "List", "IList", "IReadOnlyList", "ICollection", "IReadOnlyCollection", "IEnumerable",
    };

    /// <summary>The reason why scripts can't use a type; null if they can.</summary>
    public static string? FindObstacle(ITypeSymbol type) => type switch
    {
        _ when IsTextSpan(type) => null,
        { TypeKind: TypeKind.Error } => $"there is no type {type.Name}",
        { IsRefLikeType: true } or { TypeKind: TypeKind.Pointer or TypeKind.FunctionPointer }
            or { SpecialType: SpecialType.System_IntPtr or SpecialType.System_UIntPtr or SpecialType.System_Decimal }
            => $"scripts have nothing like {type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)}",
        ITypeParameterSymbol => $"{type.Name} stands for any type",
        IArrayTypeSymbol { Rank: > 1 } => "a script's table has one dimension",
        IArrayTypeSymbol array => FindObstacle(array.ElementType),
        INamedTypeSymbol { TypeKind: TypeKind.Delegate, DelegateInvokeMethod: { } invoke } => FindObstacle(invoke)
            ?? (invoke.Parameters.Any(static p => p.RefKind is RefKind.Out or RefKind.Ref)
                ? "a script's function cannot change its arguments" : null),
        INamedTypeSymbol named => named.TypeArguments.Select(FindObstacle).FirstOrDefault(static why => why is not null),
        _ => $"scripts cannot use {type}",
    };

    public static string? FindObstacle(IMethodSymbol method) =>
        method.IsGenericMethod ? "it has type parameters"
        : method.ReturnsByRef || method.ReturnsByRefReadonly ? "it gives a reference"
        : method.ReturnsVoid ? FindParameterObstacle(method)
        : FindObstacle(method.ReturnType) ?? FindParameterObstacle(method);

    /// <summary>The parameters that scripts pass. Values of `out` and `ref` parameters are returned as further results.</summary>
    public static List<IParameterSymbol> Inputs(IMethodSymbol method) =>
        method.Parameters.Where(static p => p.RefKind != RefKind.Out).ToList();

    /// <summary>Whether a member is hidden from scripts, also by the base member that it overrides.</summary>
    public static bool IsLeftOut(ISymbol? member) => member is not null
        && (Has(member, "Engine.NotForScriptsAttribute")
            || IsLeftOut(
                (member as IMethodSymbol)?.OverriddenMethod ?? (ISymbol?)(member as IPropertySymbol)?.OverriddenProperty));

    /// <summary>Tests whether the value at a stack index fits the type, to choose between overloads.</summary>
    /// <param name="cutsFractions">Whether a fraction fits a whole number, too.</param>
    public static string Test(ITypeSymbol type, int place, bool cutsFractions) =>
        IsText(type) ? $"LuaStack.Is<string>(L, {place})"
        : InNullable(type) is { } inner ? $"(LuaStack.IsNone(L, {place}) || {Test(inner, place, cutsFractions)})"
        : cutsFractions && type.SpecialType == SpecialType.System_Int32 ? $"LuaStack.Is<double>(L, {place})"
        : $"LuaStack.Is<{NameOf(type)}>(L, {place})";

    /// <summary>Reads the value at a stack index.</summary>
    public static string Read(ITypeSymbol type, string place) =>
        IsText(type) ? $"LuaStack.ReadText(L, {place})"
        : type.SpecialType == SpecialType.System_Object ? $"LuaStack.ReadAny(L, {place})"
        : InNullable(type) is { } inner ? $"LuaStack.IsNone(L, {place}) ? default({NameOf(type)}) : {Read(inner, place)}"
        : type is IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Byte } ? $"LuaStack.ReadBytes(L, {place})"
        : type is IArrayTypeSymbol array ? ReadItems("Array", array.ElementType, place)
        : ItemOfList(type) is { } item ? ReadItems("List", item, place, ", " + NameOf(type))
        : $"LuaStack.Read<{NameOf(type)}>(L, {place})";

    public static string Read(IParameterSymbol parameter, int place, bool demands = true)
    {
        if (parameter.IsParams && parameter.Type is IArrayTypeSymbol rest)
            return ReadItems("Rest", rest.ElementType, place.ToString());
        var read = Read(parameter.Type, place.ToString());
        return parameter.HasExplicitDefaultValue ? $"LuaStack.IsNone(L, {place}) ? {Default(parameter)} : {read}"
            : demands ? AddNullCheck(parameter.Type, read, place) : read;
    }

    /// <summary>Adds a check to values whose type doesn't allow null.</summary>
    public static string AddNullCheck(ITypeSymbol type, string read, int place) =>
        type is { IsReferenceType: true, NullableAnnotation: NullableAnnotation.NotAnnotated }
        && type.SpecialType != SpecialType.System_Object
            ? $"LuaStack.Need(L, {place}, {read})" : read;

    /// <summary>Whether the generic call can read the type without further code.</summary>
    public static bool IsPlain(ITypeSymbol type) =>
        type is not IArrayTypeSymbol && ItemOfList(type) is null && InNullable(type) is null;

    public static string Push(ITypeSymbol type, string value) => $"LuaStack.Push{(IsList(type) ? "Array" : "")}(L, {value})";

    /// <summary>Like `Push`, for the value of a field or property.</summary>
    public static string PushKept(ITypeSymbol type, string value) => $"LuaStack.Push{(IsList(type) ? "Kept" : "")}(L, {value})";

    private static string ReadItems(string kind, ITypeSymbol item, string place, string list = "") =>
        $"LuaStack.Read{kind}<{NameOf(item)}{list}>(L, {place}{(IsPlain(item) ? "" : $", static (L, i) => {Read(item, "i")}")})";

    /// <summary>Byte arrays are passed as text.</summary>
    private static bool IsList(ITypeSymbol type) =>
        type is IArrayTypeSymbol { ElementType.SpecialType: not SpecialType.System_Byte };

    private static string? FindParameterObstacle(IMethodSymbol method) =>
        method.Parameters.Select(static p => FindObstacle(p.Type)).FirstOrDefault(static why => why is not null);

    /// <summary>Members that only read a text may take a span.</summary>
    private static bool IsText(ITypeSymbol type) => type.SpecialType == SpecialType.System_String || IsTextSpan(type);

    private static bool IsTextSpan(ITypeSymbol type) =>
        type is INamedTypeSymbol { Name: "ReadOnlySpan" } span && span.TypeArguments[0].SpecialType == SpecialType.System_Char;

    private static ITypeSymbol? InNullable(ITypeSymbol type) =>
        type is INamedTypeSymbol { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T } nullable
            ? nullable.TypeArguments[0] : null;

    /// <summary>The element type of a list, for which scripts can pass a table; null for other types.</summary>
    private static ITypeSymbol? ItemOfList(ITypeSymbol type) =>
        type is INamedTypeSymbol { TypeArguments.Length: 1 } list && Lists.Contains(list.Name) ? list.TypeArguments[0] : null;

    private static string Default(IParameterSymbol parameter) => parameter.ExplicitDefaultValue is { } value
        ? $"({NameOf(parameter.Type)})({SymbolDisplay.FormatPrimitive(value, quoteStrings: true, useHexadecimalNumbers: false)})"
        : $"default({NameOf(parameter.Type)})";
}
