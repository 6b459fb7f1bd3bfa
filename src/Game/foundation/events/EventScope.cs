namespace GameEvent;

/// <summary>
/// The event listeners of one owner, removed with one call. The bus still calls a listener that was removed while the event was being
/// sent; this class holds that call back, since the owner's data is gone by then.
/// </summary>
public sealed class EventScope
{
    private readonly List<Action> removals = [];

    /// <summary>How often all was let go.</summary>
    private int cleared;

    public void Listen(string type, EventCallback listener)
    {
        var since = cleared;
        EventCallback hear = () =>
        {
            if (since == cleared) listener();
        };
        CoreDispatcher.AddEventListener(type, hear);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, hear));
    }

    public void Listen<T1>(string type, EventCallback<T1> listener)
    {
        var since = cleared;
        EventCallback<T1> hear = a =>
        {
            if (since == cleared) listener(a);
        };
        CoreDispatcher.AddEventListener(type, hear);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, hear));
    }

    public void Listen<T1, T2>(string type, EventCallback<T1, T2> listener)
    {
        var since = cleared;
        EventCallback<T1, T2> hear = (a, b) =>
        {
            if (since == cleared) listener(a, b);
        };
        CoreDispatcher.AddEventListener(type, hear);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, hear));
    }

    public void Listen<T1, T2, T3>(string type, EventCallback<T1, T2, T3> listener)
    {
        var since = cleared;
        EventCallback<T1, T2, T3> hear = (a, b, c) =>
        {
            if (since == cleared) listener(a, b, c);
        };
        CoreDispatcher.AddEventListener(type, hear);
        removals.Add(() => CoreDispatcher.RemoveEventListener(type, hear));
    }

    public void Clear()
    {
        cleared++;
        foreach (var remove in removals) remove();
        removals.Clear();
    }
}
