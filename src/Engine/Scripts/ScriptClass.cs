namespace Engine;

/// <summary>What scripts may do with one class. The generator writes one for every class with the mark.</summary>
/// <param name="Members">Asked when a script first meets the class.</param>
public sealed record ScriptClass(string Name, Type Type, Func<ScriptMember[]> Members);

public enum ScriptMemberKind
{
    /// <summary>Called on an object, which comes before the arguments.</summary>
    Method,
    ClassMethod,

    /// <summary>A value that never changes, or one of an enumeration.</summary>
    Constant,
    Getter,
    Setter,
    ClassGetter,
    ClassSetter,
    Constructor,

    /// <summary>Called with plain numbers, past the stack.</summary>
    FastMethod,
    FastGetter,
    FastSetter,
    FastClassGetter,
    FastClassSetter,
}

/// <param name="Code">
/// A function pointer. It takes the script's stack and gives the number of results; that of a fast member takes what
/// <paramref name="Signature"/> says.
/// </param>
/// <param name="Text">A constant that is a text; others are numbers.</param>
public readonly record struct ScriptMember(
    ScriptMemberKind Kind, string Name, nint Code, double Value = 0, string Signature = "", string? Text = null);

/// <summary>How script functions become callbacks of one type, and how scripts call such callbacks.</summary>
/// <param name="Call">Takes its arguments from the stack, from the second place on, and gives the number of results.</param>
public sealed record ScriptCallback(Type Type, Func<LuaFunction, Delegate> Make, Func<nint, Delegate, int> Call);

/// <summary>Everything of one assembly that scripts may use.</summary>
public sealed record ScriptLibrary(ScriptClass[] Classes, ScriptCallback[] Callbacks);
