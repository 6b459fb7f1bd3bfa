/// <summary>
/// The actions of one phase, by owner. Additions and removals take effect between passes, so that a running pass doesn't change.
/// </summary>
internal sealed class FrameActions
{
    // The order of calls is that of this dictionary: a new action comes last, or in the place that was freed last.
    private readonly Dictionary<ITimer, Action> live = [];
    private readonly Dictionary<ITimer, Action> added = [];
    private readonly List<ITimer> removed = [];

    public int Count => live.Count + added.Count;

    public void Add(ITimer owner, Action action)
    {
        if (live.ContainsKey(owner) && !removed.Contains(owner)) return;
        added.TryAdd(owner, action);
    }

    public void Remove(ITimer owner)
    {
        added.Remove(owner);
        if (live.ContainsKey(owner) && !removed.Contains(owner)) removed.Add(owner);
    }

    /// <summary>
    /// Calls every action. An exception goes to the handler, and the pass continues; without a handler it ends the pass.
    /// </summary>
    public void Run(Action<Exception>? handleError)
    {
        if (Count == 0) return;
        ApplyRemovals();
        foreach (var (owner, action) in added) live.Add(owner, action);
        added.Clear();
        foreach (var action in live.Values)
        {
            try
            {
                action();
            }
            catch (Exception exception) when (handleError is not null)
            {
                handleError(exception);
            }
        }
        ApplyRemovals();
    }

    private void ApplyRemovals()
    {
        foreach (var owner in removed) live.Remove(owner);
        removed.Clear();
    }
}
