namespace Engine;

/// <summary>
/// Runs layout groups and fitters after changes, once a frame or when called. It starts at the topmost group that the change can
/// affect.
/// </summary>
[ForScripts]
public static class UiLayout
{
    private const int MostRounds = 8;

    private static readonly List<UiRect> Stale = [];
    private static SceneObject? inWork;

    static UiLayout() => World.HierarchyMoved += Moved;

    /// <summary>Arranges an element and everything below it now.</summary>
    public static void LayOutNow(UiRect rect)
    {
        LayOut(rect.Object);
        for (var round = 0; round < MostRounds; round++)
        {
            var isDone = true;
            for (var i = 0; i < Stale.Count; i++)
            {
                if (!Stale[i].AwaitsLayout || !Stale[i].Object.IsInside(rect.Object)) continue;
                Stale[i].AwaitsLayout = isDone = false;
                LayOut(Stale[i].Object);
            }
            if (isDone) return;
        }
    }

    /// <summary>The size that an element asks for; unset values if no component sets it.</summary>
    public static AxisSizes SizesOf(SceneObject of, int axis)
    {
        var (found, priority) = (new AxisSizes(), int.MinValue);
        foreach (var component in of.Components)
        {
            if (component is not ISized sized || !component.IsRunning) continue;
            var sizes = sized.SizesAlong(axis);
            found = sized.SizePriority > priority ? sizes.Or(found)
                : sized.SizePriority < priority ? found.Or(sizes) : found.Max(sizes);
            priority = Math.Max(priority, sized.SizePriority);
        }
        return found;
    }

    /// <summary>The length of an element without a group: as its own fitter sets it, or its present one.</summary>
    internal static float LengthOf(UiRect rect, int axis)
    {
        if (!rect.HasArranger) return rect.Size[axis];
        foreach (var component in rect.Object.Components)
            if (component is UiArranger { IsRunning: true } arranger && arranger.LengthAlong(axis) is { } length) return length;
        return rect.Size[axis];
    }

    /// <summary>
    /// Called when the size that an element asks for has changed, or when a child was added, removed or moved: the affected
    /// groups run again in this frame. Own classes with a size must call it; the engine's classes do.
    /// </summary>
    public static void Changed(SceneObject? at)
    {
        if (at is null || at.IsStored) return;
        var top = HasArranger(at, onlyGroups: false) ? at : null;
        for (var up = at.Parent; up is not null && HasArranger(up, onlyGroups: true); up = up.Parent) top = up;
        if (top is null || top == inWork || top.Rect is not { AwaitsLayout: false } rect) return;
        rect.AwaitsLayout = true;
        Stale.Add(rect);
    }

    internal static void StepAll()
    {
        // New sizes can affect groups further down, which are then added to the end of the list.
        for (var (i, most) = (0, Stale.Count * MostRounds); i < Stale.Count && i < most; i++)
        {
            if (!Stale[i].AwaitsLayout) continue;
            Stale[i].AwaitsLayout = false;
            LayOut(Stale[i].Object);
        }
        foreach (var rect in Stale) rect.AwaitsLayout = false;
        Stale.Clear();
    }

    internal static void Reset() => Stale.Clear();

    private static void Moved(SceneObject moved)
    {
        if (moved.Rect is not { } rect) return;
        if (rect.ArrangedBy.Exists() && rect.ArrangedBy.Object != moved.Parent) Changed(rect.ArrangedBy.Object);
        Changed(moved);
    }

    private static bool HasArranger(SceneObject at, bool onlyGroups)
    {
        foreach (var component in at.Components)
            if (component is UiArranger { IsRunning: true } arranger && (arranger.PlacesChildren || !onlyGroups)) return true;
        return false;
    }

    private static void LayOut(SceneObject top)
    {
        if (!top.Exists() || !top.ActiveInScene) return;
        inWork = top;
        Arrange(top, 0);
        Arrange(top, 1);
        inWork = null;
    }

    private static void Arrange(SceneObject at, int axis)
    {
        // Fitters run first, since groups place the children within the resulting size.
        Run(at, axis, groups: false);
        Run(at, axis, groups: true);
        // Groups below one that was disabled in this frame may still have to run.
        if (at.Rect is not { HasArranger: true }) return;
        foreach (var child in at.Children)
            if (child.ActiveInScene) Arrange(child, axis);
    }

    private static void Run(SceneObject at, int axis, bool groups)
    {
        for (var i = 0; i < at.Components.Length; i++)
        {
            if (at.Components[i] is not UiArranger { IsRunning: true } arranger) continue;
            if (arranger.PlacesChildren != groups) continue;
            try
            {
                arranger.Arrange(axis);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
