namespace Engine;

/// <summary>The part of a canvas's picture that shows one element.</summary>
internal struct CanvasRange
{
    public int FirstVertex, VertexCount, FirstIndex, IndexCount;
    public Texture? Texture;
    public Material? Material;
    /// <summary>What it covers at most.</summary>
    public UiArea Area;
    /// <summary>Where masks cut it off: those farther up can change without the element's knowing.</summary>
    public UiArea Clip;
}

/// <summary>What the elements above one do to it.</summary>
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
