/// <summary>
/// Callbacks in order, each only once. One that is added during a pass is still called in it, and a removed one isn't called any
/// more.
/// </summary>
internal sealed class FrameCallbacks
{
    // A removed callback leaves a gap, so that the positions of the others stay valid.
    private readonly List<GlobalTimer.UPDATE?> callbacks = [];
    private readonly Dictionary<GlobalTimer.UPDATE, int> places = [];

    // Callbacks that aren't called in this pass any more, even if they are in the list: those that wait for the next pass, and
    // those that were removed after their call.
    private readonly HashSet<GlobalTimer.UPDATE> done = [];
    private int next;

    /// <param name="waits">Whether a callback that is added during a pass waits for the next one.</param>
    public void Add(GlobalTimer.UPDATE callback, bool waits)
    {
        if (!places.TryAdd(callback, callbacks.Count)) return;
        callbacks.Add(callback);
        if (waits && next > 0) done.Add(callback);
    }

    public void Remove(GlobalTimer.UPDATE callback)
    {
        if (!places.Remove(callback, out var place)) return;
        callbacks[place] = null;
        if (place < next) done.Add(callback);
    }

    public void Run(float dt)
    {
        CloseGaps();
        while (next < callbacks.Count)
        {
            if (callbacks[next++] is not { } callback || (done.Count > 0 && done.Contains(callback))) continue;
            try
            {
                callback(dt);
            }
            catch (Exception exception)
            {
                EngineLog.Error(exception.ToString());
            }
        }
        next = 0;
        done.Clear();
    }

    private void CloseGaps()
    {
        if (callbacks.Count <= places.Count * 2) return;
        callbacks.RemoveAll(static callback => callback is null);
        for (var i = 0; i < callbacks.Count; i++) places[callbacks[i]!] = i;
    }
}
