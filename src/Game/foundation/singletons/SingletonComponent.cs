namespace GameBase.SingletonExt;

/// <summary>
/// A component of which the world has one. Adding it to an object creates it; asking for the instance doesn't.
/// </summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    private static T? uniqueInstance;

    /// <summary>Whether the component stands in the world.</summary>
    public static bool Exists => uniqueInstance.Exists();

    /// <summary>The component for code that runs only while it exists; null otherwise.</summary>
    public static T Instance => uniqueInstance.IfExists()!;

    /// <summary>The component, or null while there is none.</summary>
    public static T? GetInstance() => uniqueInstance.IfExists();

    /// <summary>Overriding steps call this one first.</summary>
    protected override void OnCreate()
    {
        if (Exists && uniqueInstance != this)
            throw new InvalidOperationException($"Cannot have two instances of a SingletonComponent : {typeof(T).FullName}.");
        uniqueInstance = (T)this;
    }

    /// <summary>Overriding steps call this one first.</summary>
    protected override void OnDestroy()
    {
        if (uniqueInstance == this) uniqueInstance = null;
    }

    /// <summary>The component of that kind on the same object, added when it is missing.</summary>
    protected S AddComponent<S>() where S : Component, new() => Object.GetOrAdd<S>();
}
