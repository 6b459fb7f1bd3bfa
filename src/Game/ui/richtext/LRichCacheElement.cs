namespace Lui;

/// <summary>An object of a rich text, which is reused with each layout, and its components.</summary>
internal sealed class LRichCacheElement(SceneObject node)
{
    public bool isUse;

    public SceneObject node { get; } = node;

    public UiText? Label { get; init; }

    public UiOutline? Outline { get; set; }

    public UiImage? Picture { get; init; }

    public SceneObject? RedPoint { get; init; }

    public LMovieClip? Clip { get; init; }

    /// <summary>The first part of a button's data.</summary>
    public string ButtonData { get; set; } = "";

    /// <summary>The label's underline, which moves with it.</summary>
    public LRichCacheElement? Line { get; set; }

    public void PlaceAt(Vector2 position)
    {
        node.LocalPosition = new Vector3(position, 0);
        Line?.PlaceAt(position);
    }
}
