namespace GameEvent;

/// <summary>
/// The event listeners of one owner, which are removed together. If that happens during an event, the bus would still call them;
/// this class prevents it, since the owner's data is gone by then.
/// </summary>
public sealed class EventScope
{
    private readonly List<Action> removals = [];

    /// <summary>Counts the calls of `Clear`.</summary>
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
