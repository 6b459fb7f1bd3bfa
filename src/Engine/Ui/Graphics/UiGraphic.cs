using System.Numerics;

namespace Engine;

/// <summary>
/// An element that a canvas shows: derive from it, fill the mesh, and call <see cref="Redraw"/> when the mesh would change.
/// Moving the element needs neither.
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

    /// <summary>Whether the whole rectangle takes touches, however transparent it is.</summary>
    [Stored] public bool TakesTouches { get; set; } = true;

    /// <summary>
    /// Whether touches count where the rectangle would be in its own size. A button that shrinks when it is pressed would
    /// otherwise lose a touch at its edge.
    /// </summary>
    [NotForScripts] public bool TakesTouchesUnscaled { get; set; }

    /// <summary>Null for the engine's default material.</summary>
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

    /// <summary>Multiplies the colour without filling the mesh again, for temporary states such as pressed or disabled.</summary>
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

    /// <summary>The nearest canvas above, which may be part of another one; null without a canvas.</summary>
    public Canvas? Canvas => Object.GetAbove<Canvas>();

    /// <summary>The texture of the quads; null for plain colour.</summary>
    public virtual Texture? Texture => null;

    /// <summary>The scale by which the rectangle is too small or too large for touches.</summary>
    internal Vector2 TouchScale => TakesTouchesUnscaled ? new Vector2(Object.LocalScale.X, Object.LocalScale.Y) : Vector2.One;

    /// <summary>Fills the mesh with corners in the element's own space, whose origin is the pivot.</summary>
    protected abstract void FillMesh(UiMesh mesh);

    /// <summary>Has the mesh filled again before the next picture.</summary>
    public virtual void Redraw()
    {
        meshIsStale = true;
        Changed();
    }

    /// <summary>Whether a touch at a point of the screen that lies in the rectangle hits the element.</summary>
    public virtual bool IsHitBy(Vector2 screenPoint, Camera? camera) => true;

    /// <summary>The mesh as it will be drawn, including changes since the last picture.</summary>
    public UiMesh CurrentMesh()
    {
        RefreshMesh();
        return Mesh;
    }

    /// <summary>Even a hidden element has its rectangle at once, since scripts set its size next.</summary>
    protected override void OnCreate() => _ = Rect;

    protected override void OnEnable()
    {
        Rect.Follow(this);
        Engine.Canvas.HostOf(Object)?.RestructureLater();
        if (this is ISized) UiLayout.Changed(Object);
        // A control that was there first had nothing to tint, or another element.
        Get<UiControl>()?.ShowState(atOnce: true);
    }

    protected override void OnDisable()
    {
        Object.Rect?.Unfollow(this);
        Host?.RestructureLater();
        LeaveHost();
        if (this is ISized) UiLayout.Changed(Object);
    }
}
