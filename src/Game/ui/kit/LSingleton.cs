namespace Lui;

/// <summary>Components with a single instance, found by their class names.</summary>
public sealed class LSingleton : Component
{
    private const string m_Name = "Singleton";

    private static readonly Dictionary<string, Component> m_SingletonMap = [];
    private static readonly bool resets = GameReset.Join(static () => (m_Container, IsDestroying) = (null, false));

    private static SceneObject? m_Container;

    /// <summary>Whether the instances were destroyed once; it never becomes false again.</summary>
    public static bool IsDestroying { get; private set; }

    /// <summary>The instance, created if it is missing; null for an unknown class name.</summary>
    public static Component? getInstance(string Name)
    {
        if (!m_Container.Exists())
        {
            m_SingletonMap.Clear();
            m_Container = new SceneObject(m_Name);
            m_Container.Add<LSingleton>();
        }
        if (m_SingletonMap.TryGetValue(Name, out var known) && known.Exists()) return known;
        if (ComponentKind.Find(Name) is { } kind) return m_SingletonMap[Name] = m_Container.Add(kind);
        EngineLog.Warning($"Singleton Type ERROR! ({Name})");
        return null;
    }

    public static bool IsCreatedInstance(string Name) => m_Container.Exists() && m_SingletonMap.ContainsKey(Name);

    public static void RemoveInstance(string Name)
    {
        if (!m_Container.Exists() || !m_SingletonMap.Remove(Name, out var component)) return;
        component.Destroy();
        EngineLog.Warning($"Singleton REMOVE! ({Name})");
    }

    protected override void OnDestroy()
    {
        IsDestroying = true;
        // A new container may exist already.
        if (m_Container != Object) return;
        Object.Destroy();
        m_SingletonMap.Clear();
        m_Container = null;
    }
}
