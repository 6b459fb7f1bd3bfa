namespace Lui;

public class LGridViewCell : LTableViewCell
{
    /// <summary>The index of the cell's row.</summary>
    public int row;
}
