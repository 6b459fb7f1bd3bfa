namespace Lui;

/// <summary>A small cell of a page.</summary>
public class LGridPageViewCell : LTableViewCell;

/// <summary>A page with all its small cells, also those past the end.</summary>
public sealed class LGridPageViewPage : LTableViewCell
{
    public LGridPageViewPage() => node = new SceneObject("Page");

    public List<LGridPageViewCell> gridCells { get; } = [];
}
