namespace Lui;

/// <summary>The layers of windows, from the lowest up.</summary>
public enum WindowHierarchy
{
    Normal,
    Message,
    Suspend,
}

/// <summary>What becomes of a window that was closed.</summary>
public enum WindowDispose
{
    /// <summary>It stays for the next time.</summary>
    Cache,
    /// <summary>It stays for a moment.</summary>
    Delay,
    Normal,
}

/// <summary>On the root of every window.</summary>
public partial class LWindowBase : Component
{
    [Stored] public WindowDispose disposeType = WindowDispose.Delay;

    /// <summary>The layer that it was opened on.</summary>
    public WindowHierarchy hierarchy;

    public virtual void open(IReadOnlyList<object?> list) { }

    public virtual void close() { }
}
