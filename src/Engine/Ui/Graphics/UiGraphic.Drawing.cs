using System.Numerics;

namespace Engine;

/// <summary>The data that the element's canvas stores with it.</summary>
public abstract partial class UiGraphic
{
    private bool meshIsStale = true;
    private Vector2 filledSize;
    private Vector2 filledPivot;

    internal UiMesh Mesh { get; } = new();

    /// <summary>Whether the element is visible and its mesh must be filled again.</summary>
    internal bool NeedsMesh => meshIsStale && Host is not null;

    /// <summary>The canvas whose picture holds it; null while hidden.</summary>
    internal Canvas? Host { get; set; }

    /// <summary>Whether the host's picture still lacks the latest change.</summary>
    internal bool IsChanged { get; set; }

    /// <summary>The next element of the same object that follows the rectangle.</summary>
    internal UiGraphic? NextFollower { get; set; }

    /// <summary>The element's range in the host's picture, and the number of that picture.</summary>
    internal CanvasRange Drawn;

    internal int DrawnIn { get; set; }

    /// <summary>The number of the last collection that found the element.</summary>
    internal int AdmittedTo { get; set; }

    /// <summary>Whether the element is the shape of a stencil mask.</summary>
    internal bool DrawsMask { get; set; }

    /// <summary>The effects of groups and masks above the element.</summary>
    internal CanvasSurroundings Around;

    /// <summary>Texts are sharper if their pixels match the screen's.</summary>
    internal virtual bool SnapsToPixels => false;

    /// <summary>
    /// Called when the element must be placed again in the picture; the mesh is only filled again if the size has changed, too.
    /// </summary>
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
        // Filling a text can restart the atlas, which makes its mesh stale again.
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
