using System;
using System.Collections.Generic;

namespace Generators;

/// <summary>A simple type of a message's field.</summary>
/// <param name="Type">The name in C#.</param>
/// <param name="Form">The name of its `FieldForm`.</param>
/// <param name="Accepts">Whether a text is a valid initial value.</param>
internal sealed record FieldType(string Type, string Form, Func<string, bool> Accepts)
{
    /// <summary>By the names in the catalogue.</summary>
    public static readonly IReadOnlyDictionary<string, FieldType> All = new Dictionary<string, FieldType>
    {
        ["bool"] = new("bool", "Bool", text => text is "true" or "false"),
        ["uint8"] = new("byte", "UInt8", text => byte.TryParse(text, out _)),
        ["int16"] = new("short", "Int16", text => short.TryParse(text, out _)),
        ["int32"] = new("int", "Int32", text => int.TryParse(text, out _)),
        ["int64"] = new("long", "Int64", text => long.TryParse(text, out _)),
        ["float32"] = new("float", "Float32", text => int.TryParse(text, out _)),
        ["string"] = new("string", "String", text => false),
    };
}
