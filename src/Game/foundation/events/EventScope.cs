namespace GameEvent;

/// <summary>
/// All that one owner listens to on the bus, so that he can let go of it at once. An event that is under way still reaches whoever was
/// removed meanwhile; he hears nothing of it here, since what he worked on is gone.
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
