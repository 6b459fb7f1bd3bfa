using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// What the engine can destroy while others still hold it: objects, components, assets.
/// Equality stays that of the reference, so a destroyed thing still works as a map key.
/// </summary>
[ForScripts]
public abstract class Destroyable
{
    private static int lastId;

    /// <summary>Whether something was destroyed since the world last told of it.</summary>
    internal static bool SomeWereDestroyed { get; set; }

    /// <summary>Unique for the life of the process.</summary>
    [FastForScripts] public int Id { get; } = ++lastId;

    /// <summary>True from the call that destroys it on, even while the hierarchy still holds it.</summary>
    [FastForScripts]
    public bool IsDestroyed
    {
        get;
        internal set
        {
            field = value;
            SomeWereDestroyed = true;
        }
    }
}

public static class DestroyableExtensions
{
    /// <summary>Whether there is such a thing and it was not destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Destroyable? thing) => thing is { IsDestroyed: false };

    /// <summary>The thing, or null when it was destroyed: for chains of ?. and ??.</summary>
    public static T? IfExists<T>(this T? thing) where T : Destroyable => thing is { IsDestroyed: false } ? thing : null;
}
