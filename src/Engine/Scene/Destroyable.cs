using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// An object that the engine can destroy while other code refers to it: scene objects, components, assets. Equality is that of
/// references, so destroyed objects can still be used as dictionary keys.
/// </summary>
[ForScripts]
public abstract class Destroyable
{
    private static int lastId;

    /// <summary>Whether anything was destroyed since `World.ThingsDestroyed` was last raised.</summary>
    internal static bool AnyWasDestroyed { get; set; }

    /// <summary>Unique within the process.</summary>
    [FastForScripts] public int Id { get; } = ++lastId;

    /// <summary>True from the call of `Destroy` on, even while the object is still in the hierarchy.</summary>
    [FastForScripts]
    public bool IsDestroyed
    {
        get;
        internal set
        {
            field = value;
            AnyWasDestroyed = true;
        }
    }
}

public static class DestroyableExtensions
{
    /// <summary>Whether the reference isn't null and the object not destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this Destroyable? thing) => thing is { IsDestroyed: false };

    /// <summary>The object, or null if it is destroyed, for use with ?. and ??.</summary>
    public static T? IfExists<T>(this T? thing) where T : Destroyable => thing is { IsDestroyed: false } ? thing : null;
}
