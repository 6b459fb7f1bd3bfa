namespace Engine;

/// <summary>
/// Scripts may use the class with all public members that it declares, or the enumeration with all its values. The binding is
/// generated from this mark. The build fails on a member that it cannot carry (type parameters, spans), unless that is marked
/// <see cref="NotForScriptsAttribute"/>.
/// </summary>
[AttributeUsage(
    AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Assembly,
    Inherited = false, AllowMultiple = true)]
public sealed class ForScriptsAttribute : Attribute
{
    public ForScriptsAttribute() { }

    /// <summary>On an assembly: marks a class that lies where this mark is not known.</summary>
    public ForScriptsAttribute(Type marked) => Marked = marked;

    public Type? Marked { get; }

    /// <summary>What the scripts call it, where that is not its own name.</summary>
    public string? Name { get; init; }

    /// <summary>The names of the members that scripts may use beside the constructors, where that is not all of them.</summary>
    public string? Only { get; init; }
}

/// <summary>A public member of a class for scripts that is not for them.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property | AttributeTargets.Field | AttributeTargets.Constructor | AttributeTargets.Event)]
public sealed class NotForScriptsAttribute : Attribute;

/// <summary>
/// A small member that scripts call often: it takes and gives plain numbers, switches and texts, and never calls back into a
/// script.
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class FastForScriptsAttribute : Attribute;

/// <summary>On a list that a member fills or changes: the script finds the changes in the table that it gave.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class ChangedForScriptsAttribute : Attribute;
