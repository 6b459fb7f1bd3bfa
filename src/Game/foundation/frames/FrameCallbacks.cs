/// <summary>
/// Callbacks in order, each only once. One that is added during a pass is still called in it, and a removed one isn't called any
/// more.
/// </summary>
internal sealed class FrameCallbacks
{
    // A removed callback leaves a gap, so that the positions of the others stay valid.
    private readonly List<GlobalTimer.UPDATE?> callbacks = [];
    private readonly Dictionary<GlobalTimer.UPDATE, int> places = [];

    // Callbacks that were removed after their call in this pass. If they are added again, they wait for the next pass.
    private readonly HashSet<GlobalTimer.UPDATE> done = [];
    private int next;

    public void Add(GlobalTimer.UPDATE callback)
    {
        if (places.TryAdd(callback, callbacks.Count)) callbacks.Add(callback);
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
