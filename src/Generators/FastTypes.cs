/*
 * Maps simple types to the text that an unmanaged function needs to exchange them with C: the C
 * name, the C# name, and the conversions on the way in and out. ScriptMemberWriter asks Covers
 * first, since the name lookups throw for a type outside the table. Declare, Read and PointerTypes
 * must agree on the parameters, or the generated function and its pointer no longer match.
 */
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>The simple types that fast script calls can pass, with their names in C and C#.</summary>
internal static class FastTypes
{
    /// <summary>
    /// Bool travels as a byte on the C# side, and Read and Give convert it. Text is the one entry
    /// that takes two parameters in C, so it needs IsText checks where parameters are declared.
    /// </summary>
    private static readonly Dictionary<SpecialType, (string Native, string Managed)> Names = new()
    {
        [SpecialType.System_Byte] = ("uint8_t", "byte"),
        [SpecialType.System_Int16] = ("int16_t", "short"),
        [SpecialType.System_UInt16] = ("uint16_t", "ushort"),
        [SpecialType.System_Int32] = ("int", "int"),
        [SpecialType.System_Single] = ("float", "float"),
        [SpecialType.System_Double] = ("double", "double"),
        [SpecialType.System_Boolean] = ("bool", "byte"),
        [SpecialType.System_String] = ("const char*,size_t", "byte*"),
    };

    public static bool Covers(ITypeSymbol type) => Names.ContainsKey(type.SpecialType);

    public static bool Covers(IMethodSymbol method) =>
        (method.ReturnsVoid || Covers(method.ReturnType))
        && method.Parameters.All(static p => p.RefKind != RefKind.Out && Covers(p.Type));

    public static string NativeName(ITypeSymbol type) => Names[type.SpecialType].Native;

    /// <summary>The result's type in C. A text's length is returned next to the error flag.</summary>
    public static string ResultName(ITypeSymbol type) => IsText(type) ? "const char*" : NativeName(type);

    public static string ManagedName(ITypeSymbol type) => Names[type.SpecialType].Managed;

    /// <summary>
    /// A text named a0 gives "byte* a0, nint a0Length"; Read relies on that suffix.
    /// </summary>
    public static string Declare(ITypeSymbol type, string name) =>
        IsText(type) ? $"byte* {name}, nint {name}Length" : $"{ManagedName(type)} {name}";

    public static string Read(ITypeSymbol type, string name) => type.SpecialType switch
    {
        SpecialType.System_String => $"FastCall.Read({name}, {name}Length)",
        SpecialType.System_Boolean => $"{name} != 0",
        _ => name,
    };

    public static string Give(ITypeSymbol type, string value) => type.SpecialType switch
    {
        SpecialType.System_String => $"FastCall.Give({value})",
        SpecialType.System_Boolean => $"{value} ? (byte)1 : (byte)0",
        _ => value,
    };

    /// <summary>The type arguments of a pointer to the function.</summary>
    public static string PointerTypes(bool isStatic, IReadOnlyList<ITypeSymbol> parameters, ITypeSymbol? result)
    {
        var types = isStatic ? new List<string>() : ["void*"];
        foreach (var parameter in parameters) types.Add(IsText(parameter) ? "byte*, nint" : ManagedName(parameter));
        // The result stands last, as C# function pointer types demand. An instance method that
        // takes an int and a string and returns a bool gives "void*, int, byte*, nint, byte".
        types.Add(result is null ? "void" : ManagedName(result));
        return string.Join(", ", types);
    }

    private static bool IsText(ITypeSymbol type) => type.SpecialType == SpecialType.System_String;
}
