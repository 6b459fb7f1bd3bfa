using System.Numerics;

namespace Engine;

/// <summary>What the canvas that draws it keeps with each element.</summary>
public abstract partial class UiGraphic
{
    private bool meshIsStale = true;
    private Vector2 filledSize;
    private Vector2 filledPivot;

    internal UiMesh Mesh { get; } = new();

    /// <summary>Whether it shows and must fill its mesh again first.</summary>
    internal bool NeedsMesh => meshIsStale && Host is not null;

    /// <summary>The canvas whose picture holds it; null while hidden.</summary>
    internal Canvas? Host { get; set; }

    /// <summary>Whether the host has yet to hear of its latest change.</summary>
    internal bool IsChanged { get; set; }

    /// <summary>Another element of the same object that follows the rectangle.</summary>
    internal UiGraphic? NextFollower { get; set; }

    /// <summary>Its place in the host's picture, and which picture that was.</summary>
    internal CanvasRange Drawn;

    internal int DrawnIn { get; set; }

    /// <summary>The latest collection of elements that found it.</summary>
    internal int AdmittedTo { get; set; }

    /// <summary>Whether it is the shape of a stencil mask.</summary>
    internal bool DrawsMask { get; set; }

    /// <summary>What its surroundings do to it.</summary>
    internal CanvasSurroundings Around;

    /// <summary>Texts look best when their pixels meet the screen's.</summary>
    internal virtual bool SnapsToPixels => false;

    /// <summary>Its picture must be placed anew, with the same mesh unless the size changed too.</summary>
    internal void Changed()
    {
        if (IsChanged || Host is null) return;
        IsChanged = true;
        Host.HasChanged(this);
    }

    internal void LeaveHost()
    {
        Host = null;
        IsChanged = false;
        DrawnIn = 0;
    }

    internal void RefreshMesh()
    {
        var rect = Rect;
        if (filledSize != rect.Size || filledPivot != rect.Pivot) meshIsStale = true;
        (filledSize, filledPivot) = (rect.Size, rect.Pivot);
        // A text that makes the atlas start again becomes stale by its own filling.
        for (var attempt = 0; meshIsStale && attempt < 3; attempt++) RefillMesh();
    }

    private void RefillMesh()
    {
        meshIsStale = false;
        Mesh.Clear();
        try
        {
            FillMesh(Mesh);
            foreach (var component in Object.Components)
                if (component is UiMeshEffect { IsRunning: true } effect) effect.Modify(this, Mesh);
        }
        catch (Exception exception)
        {
            Mesh.Clear();
            EngineLog.Exception(exception);
        }
        Mesh.MeasureBounds();
    }
}
