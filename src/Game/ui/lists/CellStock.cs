namespace Lui;

/// <summary>
/// The cells of a list: the visible ones by index, and the free ones. There are never more cells than were visible at once. Free
/// cells are hidden unless they are reused in the same step.
/// </summary>
/// <param name="newestFirst">Whether the newest free cell is reused first; otherwise the oldest.</param>
internal sealed class CellStock<T>(bool newestFirst) where T : LTableViewCell
{
    private readonly List<T> free = [];
    private readonly HashSet<int> indices = [];

    public List<T> Shown { get; } = [];

    public bool Shows(int index) => indices.Contains(index);

    public T? Find(int index)
    {
        foreach (var cell in Shown)
            if (cell.idx == index) return cell;
        return null;
    }

    /// <summary>Lets the source fill a free cell or create one, and shows the returned cell.</summary>
    /// <param name="place">Moves the cell to the position of its index.</param>
    public T Show(int index, Func<T?, int, T?>? source, Action<T, int> place)
    {
        var (offered, cell) = (Take(), default(T));
        // Shown before it is filled, since the source may hide it.
        offered?.node!.Active = true;
        try
        {
            cell = source?.Invoke(offered, index);
        }
        finally
        {
            // The source may fail, or return another cell than the offered one.
            if (cell != offered && offered is not null)
            {
                offered.node?.Active = false;
                free.Add(offered);
            }
            if (cell is null) HideFree();
        }
        if (cell is null) throw new InvalidOperationException("cell can not be NULL");
        // It may even return another one of the free cells.
        if (cell != offered && Withdraw(cell.node)) cell.node!.Active = true;
        cell.idx = index;
        place(cell, index);
        var before = Shown.Count;
        while (before > 0 && Shown[before - 1].idx > index) before--;
        Shown.Insert(before, cell);
        indices.Add(index);
        return cell;
    }

    public void FreeAt(int place)
    {
        var cell = Shown[place];
        Shown.RemoveAt(place);
        indices.Remove(cell.idx);
        free.Add(cell);
        cell.reset();
    }

    /// <summary>Frees all cells, so that new data is requested for every index.</summary>
    public void FreeAll()
    {
        foreach (var cell in Shown)
        {
            free.Add(cell);
            cell.reset();
        }
        Shown.Clear();
        indices.Clear();
    }

    public void HideFree()
    {
        // Hiding a cell may end an input in it, whose listener may fill the list again.
        for (var i = 0; i < free.Count; i++) free[i].node?.Active = false;
    }

    public void DestroyShown() => Destroy(Shown);

    public void DestroyFree() => Destroy(free);

    /// <summary>The next free cell; null if a new one is needed.</summary>
    private T? Take()
    {
        while (free.Count > 0)
        {
            var at = newestFirst ? free.Count - 1 : 0;
            var cell = free[at];
            free.RemoveAt(at);
            if (cell.node.Exists()) return cell;
        }
        return null;
    }

    private bool Withdraw(SceneObject? node) => free.RemoveAll(cell => cell.node == node) > 0;

    private static void Destroy(List<T> cells)
    {
        foreach (var cell in cells) cell.node?.Destroy();
        cells.Clear();
    }
}
