namespace Engine;

/// <summary>
/// Draws something of the scene with materials. The shared ones may serve others too; own copies are made when first asked for.
/// </summary>
public abstract partial class SceneRenderer : Drawable
{
    private readonly List<Material> copies = [];

    /// <summary>
    /// One for each sub-mesh; those without one stay unseen. Writing to such a material changes all its users. A list that is set
    /// is copied, so its owner may fill it anew.
    /// </summary>
    [Stored] public List<Material?> SharedMaterials { get; set => field = [.. value]; } = [];

    public Material? SharedMaterial
    {
        get => SharedMaterials.Count > 0 ? SharedMaterials[0].IfExists() : null;
        set
        {
            if (SharedMaterials.Count == 0) SharedMaterials.Add(value);
            else SharedMaterials[0] = value;
        }
    }

    /// <summary>The first material as this renderer's own copy; null when there is none.</summary>
    public Material? Material
    {
        get => OwnMaterial(0);
        set => SharedMaterial = value;
    }

    /// <summary>The material of a sub-mesh as this renderer's own copy.</summary>
    public Material? OwnMaterial(int part)
    {
        if (part >= SharedMaterials.Count || SharedMaterials[part].IfExists() is not { } material) return null;
        if (copies.Contains(material)) return material;
        var copy = new Material(material);
        copies.RemoveAll(c => !SharedMaterials.Contains(c));
        copies.Add(copy);
        SharedMaterials[part] = copy;
        return copy;
    }

    internal Material? MaterialOf(int part) => part < SharedMaterials.Count ? SharedMaterials[part].IfExists() : null;
}
