using System.Numerics;

namespace Engine;

/// <summary>Finds the receivers of events and calls them.</summary>
public static partial class UiEvents
{
    private static readonly List<Canvas> Touchable = [];

    /// <summary>The topmost object that takes touches at a point of the screen.</summary>
    public static SceneObject? FindAt(Vector2 screenPoint) => FirstHit(screenPoint)?.Object;

    /// <summary>Calls every running component of the object that implements T; false if there is none.</summary>
    /// <param name="hiddenToo">Whether hidden components are called, too, even if they were destroyed in this frame.</param>
    public static bool Send<T, TEvent>(SceneObject? target, TEvent e, Action<T, TEvent> call, bool hiddenToo = false)
        where T : class
    {
        if (target is null || !(hiddenToo || (target.Exists() && target.ActiveInScene && Handles<T>(target)))) return false;
        target.ForEachComponent((e, call, hiddenToo), static (component, sent) =>
        {
            if (component is not T handler || !(component.IsRunning || sent.hiddenToo)) return;
            try
            {
                sent.call(handler, sent.e);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        });
        return true;
    }

    /// <summary>
    /// Calls the nearest object, starting here and going up, with a component that implements T, and returns the object.
    /// </summary>
    public static SceneObject? SendUp<T, TEvent>(SceneObject? from, TEvent e, Action<T, TEvent> call) where T : class
    {
        var target = HandlerOf<T>(from);
        Send(target, e, call);
        return target;
    }

    private static SceneObject? HandlerOf<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            if (Handles<T>(at)) return at;
        return null;
    }

    private static bool Handles<T>(SceneObject at) where T : class
    {
        foreach (var component in at.Components)
            if (component is T && component.IsRunning && (component as ISelectiveHandler)?.Wants(typeof(T)) != false) return true;
        return false;
    }

    private static UiGraphic? FirstHit(Vector2 screenPoint)
    {
        SortCanvases();
        foreach (var canvas in Touchable)
            if (canvas.FirstHit(screenPoint) is { } hit) return hit;
        return null;
    }

    /// <summary>
    /// Sorts canvases so that the last drawn comes first: by the camera's order, the canvas's own, and the hierarchy.
    /// </summary>
    private static void SortCanvases()
    {
        Touchable.Clear();
        foreach (var drawable in Drawable.Running)
        {
            if (drawable is not Canvas { DrawsItself: true } canvas) continue;
            var at = Touchable.Count;
            while (at > 0 && IsAbove(canvas, Touchable[at - 1])) at--;
            Touchable.Insert(at, canvas);
        }
    }

    private static bool IsAbove(Canvas a, Canvas b)
    {
        var (cameraA, cameraB) = (a.ViewCamera?.Order ?? 0, b.ViewCamera?.Order ?? 0);
        if (cameraA != cameraB) return cameraA > cameraB;
        return a.SortingOrder != b.SortingOrder ? a.SortingOrder > b.SortingOrder : a.Object.ComesAfter(b.Object);
    }
}
