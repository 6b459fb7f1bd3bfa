namespace GameBase.UtilsExt;

/// <summary>Searches in the scene's tree. The result is null if nothing is found.</summary>
public static partial class EngineUtils
{
    private static readonly char[] PathSeparators = ['/', '\\'];

    /// <summary>The child at a path, created if it is missing.</summary>
    public static SceneObject RequireChildTransform(SceneObject parent, string childName)
    {
        if (parent.Find(childName) is { } child) return child;
        child = new SceneObject(childName);
        child.SetParent(parent);
        return child;
    }

    public static void ParentTo<T>(IReadOnlyList<T?>? components, SceneObject? newParent) where T : Component
    {
        if (components is null) return;
        foreach (var component in components) component?.Object.SetParent(newParent);
    }

    /// <summary>The first child whose name contains the text.</summary>
    public static SceneObject? GetChildByName(SceneObject parent, string text)
    {
        foreach (var child in parent.Children)
            if (!child.IsDestroyed && child.Name.Contains(text, StringComparison.Ordinal)) return child;
        return null;
    }

    public static SceneObject? FindParent(SceneObject current, SceneObject targetParent) =>
        current.IsInside(targetParent) ? targetParent : null;

    /// <summary>Whether the child is a descendant of the parent.</summary>
    public static bool CheckChild(SceneObject parent, SceneObject child) => child != parent && child.IsInside(parent);

    public static string GetHierarchyPath(SceneObject transform) => GetHierarchyPathFrom(transform, null);

    /// <summary>The path from below an ancestor to the object; the full path if `from` is no ancestor.</summary>
    public static string GetHierarchyPathFrom(SceneObject transform, SceneObject? from) =>
        transform.Parent is null || transform.Parent == from
            ? transform.Name
            : $"{GetHierarchyPathFrom(transform.Parent, from)}/{transform.Name}";

    /// <summary>The number of the object's ancestors.</summary>
    public static int GetHierarchyDepth(SceneObject transform) =>
        transform.Parent is null ? 0 : GetHierarchyDepth(transform.Parent) + 1;

    /// <summary>The number of objects between the two; -1 if the other is no ancestor.</summary>
    public static int GetHierarchyDepthFrom(SceneObject transform, SceneObject from) =>
        CheckChild(from, transform) ? GetHierarchyDepth(transform) - GetHierarchyDepth(from) - 1 : -1;

    /// <summary>The nearest object whose name contains the text, starting with the object itself and going up.</summary>
    public static SceneObject? GetParentTrans(SceneObject? transform, string text)
    {
        while (transform is not null && !transform.Name.Contains(text, StringComparison.Ordinal)) transform = transform.Parent;
        return transform;
    }

    /// <summary>Follows a path from any active object with the first name.</summary>
    public static SceneObject? Find(string path)
    {
        var names = path.Split(PathSeparators);
        var at = World.Find(names[0]);
        for (var i = 1; i < names.Length && at is not null; i++) at = ChildNamed(at, names[i]);
        return at;
    }

    /// <summary>
    /// Visits the start, then the children of every object for which the walker returns true, last children first.
    /// </summary>
    public static void WalkHierarchy(SceneObject start, Func<SceneObject, bool> walker)
    {
        var waiting = new Stack<SceneObject>([start]);
        while (waiting.TryPop(out var at))
        {
            if (at.IsDestroyed || !walker(at)) continue;
            foreach (var child in at.Children) waiting.Push(child);
        }
    }

    /// <summary>An object with the name, at the start or below, last children first.</summary>
    public static SceneObject? SearchHierarchy(SceneObject start, string name, bool ignoreCase = false)
    {
        var comparison = ignoreCase ? StringComparison.CurrentCultureIgnoreCase : StringComparison.CurrentCulture;
        var waiting = new Stack<SceneObject>([start]);
        while (waiting.TryPop(out var at))
        {
            if (at.IsDestroyed) continue;
            if (string.Equals(at.Name, name, comparison)) return at;
            foreach (var child in at.Children) waiting.Push(child);
        }
        return null;
    }

    /// <summary>Collects visible descendants whose names contain the text in any case, but none below a match.</summary>
    public static void FindAllChildContainsString(SceneObject parent, string text, List<SceneObject>? result)
    {
        if (result is null) return;
        foreach (var child in parent.Children)
        {
            if (IsVisibleMatch(child, text)) result.Add(child);
            else FindAllChildContainsString(child, text, result);
        }
    }

    /// <summary>The first visible descendant whose name contains the text in any case.</summary>
    public static SceneObject? FindChildContainsString(SceneObject parent, string text) =>
        FirstBelow(parent, child => IsVisibleMatch(child, text));

    /// <summary>Like `FindChildContainsString`, but the object or a descendant must have an active box collider.</summary>
    public static SceneObject? FindChildContainsStringWithBoxCollider(SceneObject parent, string text) =>
        FirstBelow(parent, child => IsVisibleMatch(child, text) && child.GetBelow<BoxCollider>() is not null);

    private static SceneObject? FirstBelow(SceneObject parent, Func<SceneObject, bool> matches)
    {
        foreach (var child in parent.Children)
            if ((matches(child) ? child : FirstBelow(child, matches)) is { } found) return found;
        return null;
    }

    private static bool IsVisibleMatch(SceneObject at, string text) =>
        at is { IsDestroyed: false, ActiveInScene: true } && at.Name.Contains(text, StringComparison.OrdinalIgnoreCase);

    private static SceneObject? ChildNamed(SceneObject parent, string name)
    {
        foreach (var child in parent.Children)
            if (!child.IsDestroyed && child.Name == name) return child;
        return null;
    }
}
