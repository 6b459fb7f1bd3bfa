namespace Lui;

/// <summary>
/// The cells of a list: the visible ones by index, and the free ones. There are never more cells than were visible at once. Free
/// cells are hidden unless they are reused in the same step.
/// </summary>
/// <param name="newestFirst">Whether the newest free cell is reused first; otherwise the oldest.</param>
/// <param name="range">The first and the last visible index, and the number of indices. Cells beyond that number stay.</param>
/// <param name="show">Shows an index by <see cref="Show"/>.</param>
/// <param name="place">Moves a cell to the position of its index.</param>
internal sealed class CellStock<T>(
    bool newestFirst, Func<(int First, int Last, int Count)> range, Action<int> show, Action<T, int> place) where T : LTableViewCell
{
    /// <summary>A source that fills the list anew each time must not hold the frame for ever.</summary>
    private const int MostRounds = 1000;

    private readonly List<T> free = [];
    private readonly HashSet<int> indices = [];
    private bool isUpdating;

    /// <summary>Whether the list was scrolled or filled anew since the running update began.</summary>
    private bool isStale;

    /// <summary>Counts how often all cells were freed.</summary>
    private int fillings;

    public List<T> Shown { get; } = [];

    public T? Find(int index)
    {
        foreach (var cell in Shown)
            if (cell.idx == index) return cell;
        return null;
    }

    /// <summary>
    /// Frees the cells outside the visible range and shows those that are missing in it. If the source scrolls or fills the list
    /// meanwhile, the running update continues with the new range.
    /// </summary>
    public void Update()
    {
        isStale = true;
        if (isUpdating) return;
        isUpdating = true;
        try
        {
            for (var round = 0; isStale && round < MostRounds; round++)
            {
                isStale = false;
                var (first, last, count) = range();
                while (Shown.Count > 0 && Shown[0].idx < first) FreeAt(0);
                while (Shown.Count > 0 && Shown[^1].idx > last && Shown[^1].idx < count) FreeAt(Shown.Count - 1);
                for (var i = first; i <= last && !isStale; i++)
                    if (!indices.Contains(i)) show(i);
            }
        }
        finally
        {
            isUpdating = false;
        }
        HideFree();
    }

    /// <summary>Lets the source fill a free cell or create one, and shows the returned cell.</summary>
    public T Show(int index, Func<T?, int, T?>? source)
    {
        var (offered, cell, filling) = (Take(index), default(T), fillings);
        // Touches on the cell and what is being written in it belong to its former index.
        if (offered is not null && offered.FilledIndex != index) UiEvents.Abandon(offered.node!);
        if (filling != fillings)
        {
            // A listener to their end has filled the list anew, and the index may be gone.
            free.Add(offered!);
            return offered!;
        }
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
        if (filling != fillings)
        {
            // The source has filled the list anew: the index is requested again if it is still visible.
            Free(cell);
            return cell;
        }
        cell.idx = cell.FilledIndex = index;
        cell.node!.GetOrAdd<WidgetPart>();
        place(cell, index);
        var before = Shown.Count;
        while (before > 0 && Shown[before - 1].idx > index) before--;
        Shown.Insert(before, cell);
        indices.Add(index);
        return cell;
    }

    /// <summary>Frees all cells, so that new data is requested for every index.</summary>
    public void FreeAll(SceneObject? container)
    {
        if (fillings == 0 && container.Exists()) WidgetPart.DestroyBelow(container);
        foreach (var cell in Shown) Free(cell);
        Shown.Clear();
        indices.Clear();
        isStale = true;
        fillings++;
    }

    public void HideFree()
    {
        // Hiding a cell may end an input in it, and a listener to that end may fill the list again.
        for (var i = 0; i < free.Count; i++) free[i].node?.Active = false;
    }

    public void DestroyShown() => Destroy(Shown);

    public void DestroyFree() => Destroy(free);

    private void FreeAt(int place)
    {
        var cell = Shown[place];
        Shown.RemoveAt(place);
        indices.Remove(cell.idx);
        Free(cell);
    }

    private void Free(T cell)
    {
        free.Add(cell);
        cell.reset();
    }

    /// <summary>
    /// The free cell that showed the index last, so that touches on it continue when the list is filled anew, or else the next
    /// one. Null if a new one is needed.
    /// </summary>
    private T? Take(int index)
    {
        free.RemoveAll(static cell => !cell.node.Exists());
        if (free.Count == 0) return null;
        var at = newestFirst ? free.Count - 1 : 0;
        for (var i = 0; i < free.Count; i++)
            if (free[i].FilledIndex == index) at = i;
        var cell = free[at];
        free.RemoveAt(at);
        return cell;
    }

    private bool Withdraw(SceneObject? node) => free.RemoveAll(cell => cell.node == node) > 0;

    private static void Destroy(List<T> cells)
    {
        foreach (var cell in cells) cell.node?.Destroy();
        cells.Clear();
    }
}
