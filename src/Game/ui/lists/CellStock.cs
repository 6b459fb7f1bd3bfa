namespace Lui;

/// <summary>
/// The cells of a list: the visible ones by index, and the free ones, which are hidden unless they are reused in the same step.
/// A touched cell keeps its index, also out of view, so that no touch passes to another row.
/// </summary>
/// <param name="newestFirst">Whether the newest free cell is reused first; otherwise the oldest.</param>
/// <param name="range">The first and the last visible index, and the number of indices. Cells beyond that number stay.</param>
/// <param name="show">Shows an index by <see cref="Show"/>.</param>
/// <param name="place">Moves a cell to the position of its index.</param>
internal sealed class CellStock<T>(
    bool newestFirst, Func<(int First, int Last, int Count)> range, Action<int> show, Action<T, int> place)
    where T : LTableViewCell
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

    /// <summary>The number of indices when all cells were freed last.</summary>
    private int filledCount;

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
            cell.reset();
            free.Add(cell);
            return cell;
        }
        cell.idx = index;
        cell.node!.GetOrAdd<WidgetPart>();
        place(cell, index);
        var before = Shown.Count;
        while (before > 0 && Shown[before - 1].idx > index) before--;
        Shown.Insert(before, cell);
        indices.Add(index);
        return cell;
    }

    /// <summary>Frees all cells, so that new data is requested for every index.</summary>
    /// <param name="count">The new number of indices.</param>
    public void FreeAll(SceneObject? container, int count)
    {
        if (fillings == 0 && container.Exists()) WidgetPart.DestroyBelow(container);
        free.AddRange(Shown);
        Shown.Clear();
        indices.Clear();
        // With fewer indices, each may stand for something else, and a button that is held must not go on.
        foreach (var cell in free)
            if (cell.idx >= count || (count < filledCount && UiEvents.IsHeld(cell.node!))) cell.reset();
        filledCount = count;
        isStale = true;
        fillings++;
    }

    /// <summary>Leaves out cells that a script has destroyed.</summary>
    public void PlaceShown()
    {
        foreach (var cell in Shown)
            if (cell.node.Exists()) place(cell, cell.idx);
    }

    /// <summary>Hides the free cells. Touched ones move to the place of their index instead, which is out of view.</summary>
    public void HideFree()
    {
        for (var i = 0; i < free.Count; i++)
        {
            var cell = free[i];
            if (cell.idx >= 0 && cell.node.Exists() && UiEvents.IsTouched(cell.node))
            {
                place(cell, cell.idx);
                continue;
            }
            cell.node?.Active = false;
            // Hiding a cell may end an input in it, and a listener to that end may fill the list again.
            if (i < free.Count && free[i] == cell) cell.reset();
        }
    }

    public void DestroyShown() => Destroy(Shown);

    public void DestroyFree() => Destroy(free);

    private void FreeAt(int place)
    {
        var cell = Shown[place];
        Shown.RemoveAt(place);
        indices.Remove(cell.idx);
        free.Add(cell);
    }

    /// <summary>The free cell that has just shown the index, or else the next unused one. Null if a new one is needed.</summary>
    private T? Take(int index)
    {
        free.RemoveAll(static cell => !cell.node.Exists());
        var at = -1;
        for (var i = 0; i < free.Count && (at < 0 || free[at].idx != index); i++)
            if (free[i].idx == index || ((at < 0 || newestFirst) && !UiEvents.IsInUse(free[i].node!))) at = i;
        if (at < 0) return null;
        var cell = free[at];
        free.RemoveAt(at);
        cell.reset();
        return cell;
    }

    private bool Withdraw(SceneObject? node) => free.RemoveAll(cell => cell.node == node) > 0;

    private static void Destroy(List<T> cells)
    {
        foreach (var cell in cells) cell.node?.Destroy();
        cells.Clear();
    }
}
