namespace Engine;

/// <summary>
/// Lets layout groups and fitters work on what changed, once a frame or when asked. It begins at the topmost group that the
/// change can concern.
/// </summary>
[ForScripts]
public static class UiLayout
{
    private const int MostRounds = 8;

    private static readonly List<UiRect> Stale = [];
    private static SceneObject? inWork;

    static UiLayout() => World.HierarchyMoved += Moved;

    /// <summary>Arranges at once an element and what lies below it.</summary>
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

    /// <summary>How large an element wants to be; nothing where no component says.</summary>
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

    /// <summary>How long an element will be that no group sizes: as its own fitter wants it, or as it is.</summary>
    internal static float LengthOf(UiRect rect, int axis)
    {
        if (!rect.HasArranger) return rect.Size[axis];
        foreach (var component in rect.Object.Components)
            if (component is UiArranger { IsRunning: true } arranger && arranger.LengthAlong(axis) is { } length) return length;
        return rect.Size[axis];
    }

    /// <summary>
    /// Tells that an element's wishes or size changed, or that a child came, went or changed places: the groups that it concerns work
    /// again in this frame. Elements with sizes of their own call it; the engine's do by themselves.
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
        // Changed sizes can concern groups further down, which then join the end of the list.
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
        // Fitters come first: groups place the children in the size that results.
        Run(at, axis, groups: false);
        Run(at, axis, groups: true);
        // Below a group that was switched off in this frame others may still wait for their turn.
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
