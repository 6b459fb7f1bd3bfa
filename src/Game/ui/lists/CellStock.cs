namespace Lui;

/// <summary>
/// The cells of a list: those shown, in the order of their indices, and the free ones. Only as many exist as were ever seen at once.
/// Free cells are hidden unless they are taken again in the same step.
/// </summary>
/// <param name="newestFirst">Which free cell is used again first.</param>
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

    /// <summary>Has the source fill a free cell, or make one, and shows what it returns.</summary>
    /// <param name="place">Puts the cell where its index belongs.</param>
    public T Show(int index, Func<T?, int, T?>? source, Action<T, int> place)
    {
        var offered = Take();
        if (source?.Invoke(offered, index) is not { } cell)
        {
            if (offered is not null) free.Add(offered);
            throw new InvalidOperationException("cell can not be NULL");
        }
        if (cell != offered)
        {
            // The source may return another cell than the offered one, even one from the free list. The offered one stays free.
            if (offered is not null) free.Add(offered);
            Withdraw(cell.node);
        }
        cell.idx = index;
        cell.node!.Active = true;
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

    /// <summary>For new data: every index is asked for anew.</summary>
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
        foreach (var cell in free) cell.node?.Active = false;
    }

    public void DestroyShown() => Destroy(Shown);

    public void DestroyFree() => Destroy(free);

    /// <summary>The free cell whose turn it is; null when a new one is needed.</summary>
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

    private void Withdraw(SceneObject? node) => free.RemoveAll(cell => cell.node == node);

    private static void Destroy(List<T> cells)
    {
        foreach (var cell in cells) cell.node?.Destroy();
        cells.Clear();
    }
}
