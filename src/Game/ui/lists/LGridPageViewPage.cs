namespace Lui;

/// <summary>A small cell on a page.</summary>
public class LGridPageViewCell : LTableViewCell;

/// <summary>A page with all its small cells, including those after the last index.</summary>
public sealed class LGridPageViewPage : LTableViewCell
{
    public LGridPageViewPage() => node = new SceneObject("Page");

    public List<LGridPageViewCell> gridCells { get; } = [];
}
