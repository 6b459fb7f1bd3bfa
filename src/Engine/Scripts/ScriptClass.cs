namespace Engine;

/// <summary>The members of a class for scripts. Generated for every marked class.</summary>
/// <param name="Members">Called when a script first uses the class.</param>
public sealed record ScriptClass(string Name, Type Type, Func<ScriptMember[]> Members);

public enum ScriptMemberKind
{
    /// <summary>Called on an object, which precedes the arguments.</summary>
    Method,
    ClassMethod,

    /// <summary>A constant, or a value of an enumeration.</summary>
    Constant,
    Getter,
    Setter,
    ClassGetter,
    ClassSetter,
    Constructor,

    /// <summary>Called with plain values, without the stack.</summary>
    FastMethod,
    FastGetter,
    FastSetter,
    FastClassGetter,
    FastClassSetter,
}

/// <param name="Code">
/// A function pointer. It gets the script's stack and returns the number of results; a fast member's signature is <paramref
/// name="Signature"/>.
/// </param>
/// <param name="Text">The value of a text constant; other constants are numbers.</param>
public readonly record struct ScriptMember(
    ScriptMemberKind Kind, string Name, nint Code, double Value = 0, string Signature = "", string? Text = null);

/// <summary>Converts script functions to callbacks of a type, and lets scripts call such callbacks.</summary>
/// <param name="Call">Reads the arguments from the stack, from the second index on, and returns the number of results.</param>
public sealed record ScriptCallback(Type Type, Func<LuaFunction, Delegate> Make, Func<nint, Delegate, int> Call);

/// <summary>All classes and callbacks of an assembly for scripts.</summary>
public sealed record ScriptLibrary(ScriptClass[] Classes, ScriptCallback[] Callbacks);
