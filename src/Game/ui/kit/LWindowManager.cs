using System.Globalization;

namespace Lui;

/// <summary>
/// Opens windows from built-in templates on three layers of the scene's "Canvas", and keeps closed ones for some time.
/// </summary>
public sealed partial class LWindowManager : Component
{
    /// <summary>The templates' path, with "{0}" for the window's name.</summary>
    [Stored] public string loadPath = "Prefabs/{0}";

    /// <summary>Seconds between two checks for windows to destroy.</summary>
    [Stored] private float recycleDuration = 2;

    /// <summary>Seconds after its opening for which a closed window is kept.</summary>
    [Stored] private float disposeDuration = 1;

    private readonly Dictionary<WindowHierarchy, List<LWindowBase>> runningWindows = [];
    private readonly Dictionary<WindowHierarchy, SceneObject> hierarchys = [];
    private readonly Dictionary<string, LWindowBase> cacheWindows = [];
    private readonly Dictionary<string, (LWindowBase Window, double OpenedAt)> delayDisposeWindows = [];
    private SceneObject? canvas;

    public bool isRunning(string name) => seekWindow(name) is not null;

    /// <summary>A kept window or a new one; null if the template is missing.</summary>
    public LWindowBase? loadWindow(string name)
    {
        if (cacheWindows.TryGetValue(name, out var cached) && cached.Exists()) return cached;
        if (delayDisposeWindows.TryGetValue(name, out var delayed) && delayed.Window.Exists()) return delayed.Window;
        if (BuiltIn.Load<Template>(string.Format(CultureInfo.InvariantCulture, loadPath, name)) is not { } template) return null;
        var window = template.Copy();
        window.Name = name;
        if (canvas?.Rect is { } around) window.GetOrAdd<UiRect>().Size = around.Size;
        if (window.Get<LWindowBase>() is { } own) return own;
        if (ComponentKind.Find(name) is { } kind && window.Add(kind) is LWindowBase added) return added;
        window.Destroy();
        return null;
    }

    /// <summary>Opens a window, unless it is open already.</summary>
    public void runWindow(string name, WindowHierarchy e, IReadOnlyList<object?> list)
    {
        if (isRunning(name) || loadWindow(name) is not { } window) return;
        window.hierarchy = e;
        window.Object.SetParent(hierarchys.GetValueOrDefault(e), keepWorldPose: false);
        window.Object.Active = true;
        runningWindows[e].Add(window);
        if (window.disposeType == WindowDispose.Cache) cacheWindows[name] = window;
        else if (window.disposeType == WindowDispose.Delay) delayDisposeWindows[name] = (window, Clock.RealTime);
        // Called last, since it may close the window again.
        window.open(list);
    }

    /// <summary>Finds an open window; null if it isn't open.</summary>
    public LWindowBase? seekWindow(string name)
    {
        foreach (var windows in runningWindows.Values)
        {
            // Windows that other code destroyed no longer count as open.
            windows.RemoveAll(static window => window.IsDestroyed);
            if (windows.Find(window => window.Object.Name == name) is { } found) return found;
        }
        return null;
    }

    public void popWindow(string name) => popWindow(seekWindow(name));

    public void popWindow(LWindowBase? win)
    {
        if (win is null) return;
        runningWindows[win.hierarchy].Remove(win);
        if (win.IsDestroyed) return;
        win.close();
        // The window may have opened itself again.
        if (runningWindows[win.hierarchy].Contains(win)) return;
        if (win.disposeType == WindowDispose.Normal)
        {
            cacheWindows.Remove(win.Object.Name);
            delayDisposeWindows.Remove(win.Object.Name);
            DestroyWindow(win);
            return;
        }
        // A kept window is a child of the manager, and is destroyed with it.
        win.Object.SetParent(Object, keepWorldPose: false);
        win.Object.Active = false;
    }

    public void popAllWindow(WindowHierarchy e)
    {
        while (runningWindows[e] is [var first, ..]) popWindow(first);
    }

    public void popAllWindow()
    {
        foreach (var layer in runningWindows.Keys) popAllWindow(layer);
    }

    /// <summary>Closes a window and forgets it, so that a new one is opened next time. The old one stays hidden.</summary>
    public void removeCachedWindow(string name)
    {
        popWindow(seekWindow(name));
        cacheWindows.Remove(name);
    }

    public void removeAllCachedWindow()
    {
        foreach (var window in cacheWindows.Values.ToArray()) popWindow(window);
        cacheWindows.Clear();
    }

    public void checkRecycle()
    {
        foreach (var (name, (window, openedAt)) in delayDisposeWindows)
        {
            if (isRunning(name) || Clock.RealTime - openedAt < disposeDuration) continue;
            delayDisposeWindows.Remove(name);
            if (window.Exists()) DestroyWindow(window);
        }
    }

    protected override void OnCreate()
    {
        canvas = World.Find("Canvas");
        if (canvas is null) EngineLog.Info("can't find [Canvas]");
        foreach (var layer in Enum.GetValues<WindowHierarchy>())
        {
            runningWindows[layer] = [];
            if (canvas is null) continue;
            var made = hierarchys[layer] = new SceneObject($"Layer_{layer}", canvas);
            var rect = made.Add<UiRect>();
            rect.Pivot = Vector2.Zero;
            rect.Fill();
        }
        CallEvery(0, recycleDuration, checkRecycle);
    }

    private static void DestroyWindow(LWindowBase window)
    {
        EngineLog.Info($"Destroy Window [{window.Object.Name}]");
        window.Object.Destroy();
    }
}
