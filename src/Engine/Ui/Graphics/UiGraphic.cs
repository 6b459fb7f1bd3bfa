using System.Numerics;

namespace Engine;

/// <summary>
/// Something that a canvas shows: derive from it, fill the mesh, and call <see cref="Redraw"/> when the mesh would come out
/// otherwise. Moving it costs neither.
/// </summary>
[ForScripts]
public abstract partial class UiGraphic : Component
{
    private Color color = Color.White;
    private Color tint = Color.White;
    private Material? material;

    [Stored]
    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;
            color = value;
            Redraw();
        }
    }

    /// <summary>Whether it stops touches: everything in its rectangle does, however transparent.</summary>
    [Stored] public bool TakesTouches { get; set; } = true;

    /// <summary>Null for the engine's own.</summary>
    [Stored]
    public Material? Material
    {
        get => material;
        set
        {
            if (material == value) return;
            material = value;
            Redraw();
        }
    }

    /// <summary>Multiplies the colour without building the mesh anew: for passing states such as pressed or disabled.</summary>
    public Color Tint
    {
        get => tint;
        set
        {
            if (tint == value) return;
            tint = value;
            Changed();
        }
    }

    public UiRect Rect => Object.Rect ?? Object.Add<UiRect>();

    /// <summary>The nearest canvas above, itself perhaps part of another one; null outside of any.</summary>
    public Canvas? Canvas => Object.GetAbove<Canvas>();

    /// <summary>What its quads show; null for plain colour.</summary>
    public virtual Texture? Texture => null;

    /// <summary>Where the mesh comes from: corners in the element's own space, whose origin is the pivot.</summary>
    protected abstract void FillMesh(UiMesh mesh);

    /// <summary>Has the mesh filled again before the next picture.</summary>
    public virtual void Redraw()
    {
        meshIsStale = true;
        Changed();
    }

    /// <summary>Whether a touch at a point of the screen, already known to lie in the rectangle, means this element.</summary>
    public virtual bool IsHitBy(Vector2 screenPoint, Camera? camera) => true;

    /// <summary>The mesh as it will be drawn, changes since the last picture included.</summary>
    public UiMesh CurrentMesh()
    {
        RefreshMesh();
        return Mesh;
    }

    protected override void OnEnable()
    {
        Rect.Follow(this);
        Engine.Canvas.HostOf(Object)?.RestructureLater();
        if (this is ISized) UiLayout.Changed(Object);
    }

    protected override void OnDisable()
    {
        Object.Rect?.Unfollow(this);
        Host?.RestructureLater();
        LeaveHost();
        if (this is ISized) UiLayout.Changed(Object);
    }
}
