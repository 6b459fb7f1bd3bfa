namespace Lui;

public class LGridViewCell : LTableViewCell
{
    /// <summary>The row that it lies in.</summary>
    public int row;
}
