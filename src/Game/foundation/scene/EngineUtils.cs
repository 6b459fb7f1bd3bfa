namespace GameBase.UtilsExt;

/// <summary>Operations on scene objects that the engine doesn't have.</summary>
public static partial class EngineUtils
{
    /// <summary>The combined bits of the layers. An unknown name counts as the last layer.</summary>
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

    public static void SetRenderOrder(SceneObject transform, int order, bool recursive)
    {
        transform.Get<Drawable>()?.SortingOrder = order;
        if (!recursive) return;
        foreach (var child in transform.Children) SetRenderOrder(child, order, recursive: true);
    }

    public static void SetSceneObjectActive(SceneObject? transform, bool active) => transform?.Active = active;

    /// <summary>Destroys the object in a variable and sets the variable to null.</summary>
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

    /// <summary>The powers of two whose sum is the number, smallest first.</summary>
    public static List<int> DecimalNumDecompse(int number)
    {
        var powers = new List<int>();
        for (var bit = 0; bit < 32; bit++)
            if ((number & 1 << bit) != 0) powers.Add(1 << bit);
        return powers;
    }

    /// <summary>The path of a file of the installed program, relative to the assets.</summary>
    public static string RelateToAssetsPath(string path)
    {
        var folder = Path.TrimEndingDirectorySeparator(AppFolders.Package);
        return path.StartsWith(folder, StringComparison.Ordinal) ? $"Assets{path[folder.Length..]}" : path;
    }
}
