namespace Engine;

/// <summary>The part of a canvas's picture that belongs to an element.</summary>
internal struct CanvasRange
{
    public int FirstVertex, VertexCount, FirstIndex, IndexCount;
    public Texture? Texture;
    public Material? Material;
    /// <summary>The area that the element covers at most.</summary>
    public UiArea Area;
    /// <summary>The area that masks leave visible; it can change without a change of the element.</summary>
    public UiArea Clip;
}

/// <summary>The effects of groups and masks above an element.</summary>
internal struct CanvasSurroundings
{
    public float Alpha;
    public UiRectMask? Clip;
    public bool CanvasTakesTouches;
    public bool GroupTakesTouches;
    public bool IgnoresReversed;
    public bool IsPixelPerfect;

    public readonly UiArea ClipArea => Clip?.Area ?? UiArea.Everywhere;

    public readonly bool TakesTouches => CanvasTakesTouches && GroupTakesTouches;
}
