namespace Engine;

/// <summary>
/// Makes a class with its public members, or an enumeration, available to scripts. The binding is generated. The build fails for
/// members that can't be used by scripts (with type parameters or spans) unless they are marked <see
/// cref="NotForScriptsAttribute"/>.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Assembly,
    Inherited = false, AllowMultiple = true)]
public sealed class ForScriptsAttribute : Attribute
{
    public ForScriptsAttribute() { }

    /// <summary>On an assembly: marks a class from an assembly that doesn't know this attribute.</summary>
    public ForScriptsAttribute(Type marked) => Marked = marked;

    public Type? Marked { get; }

    /// <summary>The name for scripts, if it differs from the class's own.</summary>
    public string? Name { get; init; }

    /// <summary>
    /// The names of the members for scripts, separated by blanks; all members if it is null. Constructors are always included.
    /// </summary>
    public string? Only { get; init; }
}

/// <summary>Hides a public member of a class from scripts.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field
    | AttributeTargets.Constructor | AttributeTargets.Event)]
public sealed class NotForScriptsAttribute : Attribute;

/// <summary>
/// For small members that scripts call often. They take and return only numbers, booleans and texts, and must not call back into
/// a script.
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class FastForScriptsAttribute : Attribute;

/// <summary>For a list parameter that a member fills or changes: the changes are copied to the script's table.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class ChangedForScriptsAttribute : Attribute;
