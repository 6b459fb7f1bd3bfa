using Engine;

/// <summary>Callbacks in order, each once. Those added in a pass are called in it; those removed no more, and nobody is skipped.</summary>
internal sealed class FrameCallbacks
{
    private readonly List<GlobalTimer.UPDATE> callbacks = [];

    // Called in this pass and taken off since: whoever starts itself again in its own call waits for the next pass.
    private readonly List<GlobalTimer.UPDATE> done = [];
    private int next;

    public void Add(GlobalTimer.UPDATE callback)
    {
        if (!callbacks.Contains(callback)) callbacks.Add(callback);
    }

    public void Remove(GlobalTimer.UPDATE callback)
    {
        var at = callbacks.IndexOf(callback);
        if (at < 0) return;
        callbacks.RemoveAt(at);
        if (at >= next) return;
        next--;
        done.Add(callback);
    }

    public void Run(float dt)
    {
        next = 0;
        while (next < callbacks.Count)
        {
            var callback = callbacks[next++];
            if (done.Contains(callback)) continue;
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
}
