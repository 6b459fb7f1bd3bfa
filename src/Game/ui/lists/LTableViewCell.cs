namespace Lui;

/// <summary>A cell of a list, which is reused for other indices.</summary>
[ForScripts]
public class LTableViewCell
{
    /// <summary>The index that the cell shows; -1 while it is free.</summary>
    public int idx;

    private SceneObject? _node;

    /// <summary>The cell's object. Its pivot is the lower left corner.</summary>
    public SceneObject? node
    {
        get => _node;
        set
        {
            _node = value;
            if (value is null) return;
            var rect = value.GetOrAdd<UiRect>();
            (rect.Pivot, rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        }
    }

    public void reset() => idx = LScrollView.INVALID_INDEX;
}
