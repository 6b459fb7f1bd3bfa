namespace GameBase.SingletonExt;

/// <summary>
/// A component with a single instance in the world. It is created by adding it to an object, not by asking for the instance.
/// </summary>
public abstract class SingletonComponent<T> : Component where T : SingletonComponent<T>
{
    private static T? uniqueInstance;

    public static bool Exists => uniqueInstance.Exists();

    /// <summary>The component, for code that only runs while it exists; null otherwise.</summary>
    public static T Instance => uniqueInstance.IfExists()!;

    /// <summary>The component; null if there is none.</summary>
    public static T? GetInstance() => uniqueInstance.IfExists();

    /// <summary>Overriding methods must call this one first.</summary>
    protected override void OnCreate()
    {
        if (Exists && uniqueInstance != this)
            throw new InvalidOperationException($"Cannot have two instances of a SingletonComponent : {typeof(T).FullName}.");
        uniqueInstance = (T)this;
    }

    /// <summary>Overriding methods must call this one first.</summary>
    protected override void OnDestroy()
    {
        if (uniqueInstance == this) uniqueInstance = null;
    }

    /// <summary>The component of a class on the same object, added if it is missing.</summary>
    protected S AddComponent<S>() where S : Component, new() => Object.GetOrAdd<S>();
}
