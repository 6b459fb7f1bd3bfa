namespace GameEvent;

/// <summary>All that one owner listens to on the bus, so that he can let go of it at once.</summary>
public sealed class EventScope
{
    private readonly List<Action> removals = [];

    public void Listen(string type, EventCallback listener)
    {
        CoreDispatcher.AddEventListener(type, listener);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, listener));
    }

    public void Listen<T1>(string type, EventCallback<T1> listener)
    {
        CoreDispatcher.AddEventListener(type, listener);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, listener));
    }

    public void Listen<T1, T2>(string type, EventCallback<T1, T2> listener)
    {
        CoreDispatcher.AddEventListener(type, listener);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, listener));
    }

    public void Listen<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener)
    {
        CoreDispatcher.AddEventListener(type, listener);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, listener));
    }

    public void Clear()
    {
        foreach (var remove in removals) remove();
        removals.Clear();
    }
}
