namespace Lui;

/// <summary>The layers of windows, from the lowest to the highest.</summary>
public enum WindowHierarchy
{
    Normal,
    Message,
    Suspend,
}

/// <summary>What happens to a window when it is closed.</summary>
public enum WindowDispose
{
    /// <summary>The window is kept for the next time.</summary>
    Cache,

    /// <summary>The window is kept for a short time.</summary>
    Delay,
    Normal,
}

/// <summary>The component on the root of every window.</summary>
public partial class LWindowBase : Component
{
    [Stored] public WindowDispose disposeType = WindowDispose.Delay;

    /// <summary>The layer on which the window was opened.</summary>
    public WindowHierarchy hierarchy;

    public virtual void open(IReadOnlyList<object?> list) { }

    public virtual void close() { }
}
