using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All objects of the process, and the order of a frame. It works the same with and without a window.</summary>
[ForScripts]
public static class World
{
    private const int MostFixedStepsInFrame = 8;
    private const float LongestStep = 0.1f;

    private static readonly StepList[] Steps =
        [new(Phase.Start), new(Phase.Fixed), new(Phase.Step), new(Phase.Late), new(Phase.ToolGui)];

    private static readonly List<Destroyable> ToDestroy = [];
    private static readonly List<(SceneObject Target, double Due)> ToDestroyLater = [];
    private static double fixedTime;

    /// <summary>
    /// Raised at the end of a frame in which something was destroyed, so that dictionaries with objects as keys can remove it.
    /// </summary>
    [NotForScripts] public static event Action? ThingsDestroyed;

    /// <summary>
    /// Raised in every frame after all movements, including cameras: elements that follow objects on the screen are placed here.
    /// </summary>
    [NotForScripts] public static event Action? ThingsMoved;

    public static float FixedStepTime
    {
        get;
        set => field = value > 0 ? value : throw new ArgumentOutOfRangeException(
            nameof(value), value, "The duration of a fixed step must be greater than 0.");
    } = 0.02f;

    [NotForScripts]
    public static ReadOnlySpan<SceneObject> Roots => CollectionsMarshal.AsSpan(RootList);

    internal static List<SceneObject> RootList { get; } = [];

    /// <summary>
    /// Raised when an object has moved within the hierarchy, after which orders that depend on it must be updated.
    /// </summary>
    internal static event Action<SceneObject>? HierarchyMoved;

    /// <summary>Runs a frame except for its drawing.</summary>
    [NotForScripts]
    public static void Step(float seconds)
    {
        Clock.BeginFrame(seconds);
        Input.Step();
        Steps[(int)Phase.Start].Run();
        StepFixed();
        Contacts.Report();
        UiEvents.StepAll();
        Steps[(int)Phase.Step].Run();
        ScheduledCalls.Step();
        Tween.StepAll();
        Routines.Step(frameEnd: false);
        Animator.StepAll();
        NavAgent.StepAll();
        Steps[(int)Phase.Late].Run();
        FinishDestruction();
        Listeners.Call(ThingsMoved);
        SoundSource.StepAll();
        ParticleEmitter.StepAll();
        TrailRenderer.StepAll();
        UiFrame.StepAll();
        Preferences.Step();
    }

    /// <summary>
    /// Like `Step`, but runs a long frame as several steps: in a single one, fast objects would pass others without a contact.
    /// </summary>
    [NotForScripts]
    public static void StepInParts(float seconds)
    {
        var parts = Math.Max((int)MathF.Ceiling(seconds / LongestStep), 1);
        for (var i = 0; i < parts; i++)
        {
            if (i > 0) ToolGui.RunPass();
            Step(seconds / parts);
        }
    }

    /// <summary>Runs the end of the frame, after its drawing, if there is a window.</summary>
    [NotForScripts]
    public static void EndFrame() => Routines.Step(frameEnd: true);

    /// <summary>Runs a frame without a window.</summary>
    [NotForScripts]
    public static void StepUnseen(float seconds = 1 / 60f)
    {
        Step(seconds);
        ToolGui.RunPass();
        EndFrame();
    }

    /// <summary>
    /// The first active object at a path such as "Town/Gate" or "/Town/Gate"; a single name is searched at any depth.
    /// </summary>
    public static SceneObject? Find(string path)
    {
        var names = path.TrimStart('/');
        var cut = names.IndexOf('/');
        var first = cut < 0 ? names : names[..cut];
        var rest = cut < 0 ? "" : names[(cut + 1)..];
        foreach (var root in RootList)
            if (FindActive(root, first, rest, path.StartsWith('/')) is { } found) return found;
        return null;
    }

    public static SceneObject? FindWithTag(string tag)
    {
        foreach (var root in RootList)
            if (FindTag(root, tag, null) is { } found) return found;
        return null;
    }

    public static List<SceneObject> FindAllWithTag(string tag)
    {
        var all = new List<SceneObject>();
        foreach (var root in RootList) FindTag(root, tag, all);
        return all;
    }

    /// <summary>All components of a type on active objects, or also on hidden ones, in no particular order.</summary>
    [NotForScripts]
    public static List<T> FindAll<T>(bool hiddenToo = false) where T : class
    {
        var all = new List<T>();
        foreach (var root in RootList) root.GetAllBelow(all, hiddenToo);
        return all;
    }

    /// <summary>Destroys every root object that doesn't survive scene changes, before it returns.</summary>
    [NotForScripts]
    public static void ClearScene()
    {
        foreach (var root in RootList.ToArray())
            if (!root.SurvivesSceneChange) root.DestroyNow();
        Clock.BeginScene();
    }

    /// <summary>Resets the world and its clocks, for tests.</summary>
    [NotForScripts]
    public static void Reset()
    {
        while (RootList.Count > 0) RootList[^1].DestroyNow();
        ToDestroy.Clear();
        ToDestroyLater.Clear();
        foreach (var list in Steps) list.Clear();
        Routines.Clear();
        ScheduledCalls.Clear();
        Scenes.Reset();
        Input.Reset();
        ShaderGlobals.Reset();
        Tween.Reset();
        Collisions.Reset();
        SoundMixer.Reset();
        UiFrame.Reset();
        fixedTime = 0;
        Clock.Reset();
    }

    internal static void RunToolGui() => Steps[(int)Phase.ToolGui].Run();

    internal static void AddRoot(SceneObject root) => RootList.Add(root);

    internal static void RemoveRoot(SceneObject root) => RootList.Remove(root);

    internal static void HierarchyChanged(SceneObject moved) => HierarchyMoved?.Invoke(moved);

    internal static void Join(Component component)
    {
        if (component.HasStarted) JoinSteps(component);
        else Steps[(int)Phase.Start].Add(component);
    }

    internal static void JoinSteps(Component component)
    {
        var has = component.Kind.HasStep;
        for (var phase = Phase.Fixed; phase <= Phase.ToolGui; phase++)
            if (has[(int)phase]) Steps[(int)phase].Add(component);
    }

    internal static void Leave(Component component)
    {
        for (var phase = Phase.Start; phase <= Phase.ToolGui; phase++) Steps[(int)phase].Remove(component);
    }

    internal static void DestroyAtFrameEnd(Destroyable thing) => ToDestroy.Add(thing);

    internal static void DestroyLater(SceneObject target, float delay) => ToDestroyLater.Add((target, Clock.ScaledTime + delay));

    private static void StepFixed()
    {
        fixedTime = Math.Min(fixedTime + Clock.FrameTime, FixedStepTime * MostFixedStepsInFrame);
        while (fixedTime >= FixedStepTime)
        {
            fixedTime -= FixedStepTime;
            Steps[(int)Phase.Fixed].Run();
        }
    }

    private static void FinishDestruction()
    {
        for (var i = ToDestroyLater.Count - 1; i >= 0; i--)
        {
            if (ToDestroyLater[i].Due > Clock.ScaledTime) continue;
            ToDestroyLater[i].Target.Destroy();
            ToDestroyLater.RemoveAt(i);
        }
        if (ToDestroy.Count > 0) UiEvents.EndDragsOfDestroyed();
        // Destroying an object may destroy others, which are removed in the same frame, too.
        for (var i = 0; i < ToDestroy.Count; i++)
        {
            if (ToDestroy[i] is SceneObject target) target.DestroyNow();
            else ((Component)ToDestroy[i]).DestroyNow();
        }
        ToDestroy.Clear();
        if (!Destroyable.AnyWasDestroyed) return;
        Destroyable.AnyWasDestroyed = false;
        Listeners.Call(ThingsDestroyed);
    }

    private static SceneObject? FindActive(SceneObject at, string first, string rest, bool onlyHere)
    {
        if (!at.ActiveInScene || at.IsDestroyed) return null;
        if (at.Name == first && FindActiveBelow(at, rest) is { } found) return found;
        if (onlyHere) return null;
        foreach (var child in at.Children)
            if (FindActive(child, first, rest, false) is { } below) return below;
        return null;
    }

    /// <summary>Searches all matches, since hidden objects can have the same names.</summary>
    private static SceneObject? FindActiveBelow(SceneObject at, ReadOnlySpan<char> path)
    {
        path = path.Trim('/');
        if (path.IsEmpty) return at;
        var cut = path.IndexOf('/');
        var name = cut < 0 ? path : path[..cut];
        foreach (var child in at.Children)
        {
            if (!child.ActiveInScene || child.IsDestroyed || !name.SequenceEqual(child.Name)) continue;
            if (FindActiveBelow(child, path[name.Length..]) is { } found) return found;
        }
        return null;
    }

    private static SceneObject? FindTag(SceneObject at, string tag, List<SceneObject>? all)
    {
        if (!at.ActiveInScene || at.IsDestroyed) return null;
        if (at.Tag == tag)
        {
            if (all is null) return at;
            all.Add(at);
        }
        foreach (var child in at.Children)
            if (FindTag(child, tag, all) is { } found) return found;
        return null;
    }
}
