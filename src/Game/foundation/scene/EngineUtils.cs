namespace GameBase.UtilsExt;

/// <summary>Operations on scene objects that the engine does not offer itself.</summary>
public static partial class EngineUtils
{
    /// <summary>The layers' bits together. A name that no layer has counts as the last layer.</summary>
    public static int GetLayerMask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names) mask |= 1 << GameLayer.GetLayer(name);
        return mask;
    }

    public static void SetLayer(SceneObject transform, int layer, bool recursive) =>
        GameLayer.SetLayer(transform, layer, recursive);

    public static void SetLayerRecursively(SceneObject transform, int layer) =>
        GameLayer.SetLayer(transform, layer, recursive: true);

    /// <summary>Sets the drawing order of what the object shows.</summary>
    public static void SetRenderOrder(SceneObject transform, int order, bool recursive)
    {
        transform.Get<Drawable>()?.SortingOrder = order;
        if (!recursive) return;
        foreach (var child in transform.Children) SetRenderOrder(child, order, recursive: true);
    }

    public static void SetSceneObjectActive(SceneObject? transform, bool active) => transform?.Active = active;

    /// <summary>Destroys what the variable holds and empties it.</summary>
    public static void DestroyObject<T>(ref T? target) where T : Destroyable
    {
        DestroyObject(target);
        target = null;
    }

    public static void DestroyObject(Destroyable? target)
    {
        switch (target)
        {
            case SceneObject sceneObject: sceneObject.Destroy(); break;
            case Component component: component.Destroy(); break;
            case Asset asset: asset.Destroy(); break;
        }
    }

    /// <summary>The powers of two that add up to the number, smallest first.</summary>
    public static List<int> DecimalNumDecompse(int number)
    {
        var powers = new List<int>();
        for (var bit = 0; bit < 32; bit++)
            if ((number & 1 << bit) != 0) powers.Add(1 << bit);
        return powers;
    }

    /// <summary>Names a file of the installed program by its place among the assets.</summary>
    public static string RelateToAssetsPath(string path)
    {
        var folder = Path.TrimEndingDirectorySeparator(AppFolders.Package);
        return path.StartsWith(folder, StringComparison.Ordinal) ? $"Assets{path[folder.Length..]}" : path;
    }
}
