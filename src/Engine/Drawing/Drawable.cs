namespace Engine;

/// <summary>Something that cameras see. Within one camera scene renderers and canvases share one sorting order.</summary>
public abstract partial class Drawable : Component
{
    internal static readonly List<Drawable> Running = [];

    /// <summary>Lower orders draw first; equal ones follow the material's queue, then the hierarchy.</summary>
    [Stored] public int SortingOrder { get; set; }

    /// <summary>The box that holds it in the world; what lies outside a camera's view is not drawn.</summary>
    public abstract Bounds WorldBounds { get; }

    protected override void OnEnable() => Running.Add(this);

    protected override void OnDisable() => Running.Remove(this);
}
