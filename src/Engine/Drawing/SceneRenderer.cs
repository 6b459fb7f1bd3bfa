namespace Engine;

/// <summary>
/// Draws an object of the scene with materials. `SharedMaterials` may have other users; own copies are created when they are
/// requested.
/// </summary>
public abstract partial class SceneRenderer : Drawable
{
    /// <summary>
    /// A material for each sub-mesh; null isn't drawn. Changing such a material affects all its users. A list that is set is
    /// copied.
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

    /// <summary>This renderer's own copy of the first material; null without one.</summary>
    public Material? Material
    {
        get => OwnMaterial(0);
        set => SharedMaterial = value;
    }

    /// <summary>This renderer's own copy of a sub-mesh's material.</summary>
    public Material? OwnMaterial(int part)
    {
        if (MaterialOf(part) is not { } material || material.Owner == this) return MaterialOf(part);
        return SharedMaterials[part] = new Material(material) { Owner = this };
    }

    /// <summary>A copied renderer starts with the original's own materials, which the original may change.</summary>
    protected override void OnCreate()
    {
        for (var i = 0; i < SharedMaterials.Count; i++)
            if (MaterialOf(i) is { Owner: not null }) OwnMaterial(i);
    }

    internal Material? MaterialOf(int part) => part < SharedMaterials.Count ? SharedMaterials[part].IfExists() : null;
}
