namespace Lui;

/// <summary>A place in a list for whatever one index shows, used again for others.</summary>
[ForScripts]
public class LTableViewCell
{
    /// <summary>The index that it shows; -1 while it is free.</summary>
    public int idx;

    private SceneObject? _node;

    /// <summary>What shows. It hangs on its lower left corner.</summary>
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
