namespace GameBase.UtilsExt;

/// <summary>Finds components on objects, their children and their parents.</summary>
public static partial class EngineUtils
{
    /// <summary>The object's component of a class.</summary>
    public static Component? Get(this SceneObject sceneObject, Type type)
    {
        foreach (var component in sceneObject.Components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    public static T RequireComponent<T>(SceneObject sceneObject) where T : Component, new() => sceneObject.GetOrAdd<T>();

    public static T RequireComponent<T>(SceneObject sceneObject, out bool isNew) where T : Component, new()
    {
        var found = sceneObject.Get<T>();
        isNew = found is null;
        return found ?? sceneObject.Add<T>();
    }

    /// <summary>The first component of a class on the object or its descendants, down to a number of levels.</summary>
    public static Component? _GetComponentInChildren(SceneObject transform, Type type, int depth)
    {
        if (transform.Get(type) is { } own) return own;
        if (depth <= 0) return null;
        foreach (var child in transform.Children)
            if (_GetComponentInChildren(child, type, depth - 1) is { } found) return found;
        return null;
    }

    /// <summary>The first component of a class on the object or its descendants; a negative depth has no limit.</summary>
    public static T? GetComponentInChildren<T>(SceneObject transform, int depth = -1) where T : Component =>
        (T?)_GetComponentInChildren(transform, typeof(T), Levels(depth));

    /// <summary>Adds one component of a class for each object that has one, down to a number of levels.</summary>
    public static List<Component> _GetComponentsInChildren(SceneObject transform, Type type, int depth, List<Component> list)
    {
        if (transform.Get(type) is { } own) list.Add(own);
        if (depth <= 0) return list;
        foreach (var child in transform.Children) _GetComponentsInChildren(child, type, depth - 1, list);
        return list;
    }

    /// <summary>One component of a class for each object that has one; a negative depth has no limit.</summary>
    public static T[] GetComponentsInChildren<T>(SceneObject transform, int depth = -1) where T : Component =>
        [.. _GetComponentsInChildren(transform, typeof(T), Levels(depth), []).Cast<T>()];

    /// <summary>All components of a class on the object and its descendants, except those of filtered objects.</summary>
    public static List<T> GetComponentsInChildren<T>(SceneObject sceneObject, Func<SceneObject, bool>? filter) where T : Component
    {
        var found = sceneObject.GetAllBelow<T>(hiddenToo: true);
        if (filter is not null) found.RemoveAll(component => filter(component.Object));
        return found;
    }

    public static T? GetComponentInChildren_IgnoreActiveStatus<T>(SceneObject? transform) where T : Component =>
        transform?.GetBelow<T>(hiddenToo: true);

    /// <summary>The nearest component of a class on the object or its ancestors, except the root.</summary>
    public static T? GetNearestComponentFromParents<T>(SceneObject? sceneObject) where T : Component =>
        GetAllComponentsFromParents<T>(sceneObject)?.FirstOrDefault();

    /// <summary>All components of a class on the object and its ancestors, except the root.</summary>
    public static List<T>? GetAllComponentsFromParents<T>(SceneObject? sceneObject) where T : Component
    {
        if (sceneObject is null) return null;
        var found = new List<T>();
        for (var at = sceneObject; at.Parent is not null; at = at.Parent)
            foreach (var component in at.Components)
                if (component is T wanted && !component.IsDestroyed) found.Add(wanted);
        return found;
    }

    private static int Levels(int depth) => depth < 0 ? int.MaxValue : depth;
}
