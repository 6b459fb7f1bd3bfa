namespace MORV.EntityExt;

/// <summary>
/// One borrowed asset of an entity. The old asset stays until the new one has loaded; an asset that arrives after a newer
/// request is returned at once.
/// </summary>
internal sealed class AvatarSlot<T>(
    Action<int, Action<T>> borrow, Action<T> take, Action<T> giveBack, Action<T> refuse) where T : class
{
    private int request;
    private bool hasArrived;

    /// <summary>The id of the last request; 0 for no asset, negative before the first request.</summary>
    public int Id { get; private set; }

    public T? Held { get; private set; }

    /// <summary>Whether the requested asset has loaded; also true if none was requested.</summary>
    public bool IsReady => Id <= 0 || hasArrived;

    public T? Current => hasArrived ? Held : null;

    /// <summary>
    /// Calls back with true if the asset has changed. Never calls back if the asset doesn't exist, or
    /// if a newer request came first.
    /// </summary>
    public void Set(int id, Action<bool> answer)
    {
        id = Math.Max(id, 0);
        if (id == Id)
        {
            answer(false);
            return;
        }
        var number = ++request;
        (Id, hasArrived) = (id, false);
        if (id == 0)
        {
            GiveBack();
            answer(true);
            return;
        }
        borrow(id, handle =>
        {
            if (number != request)
            {
                refuse(handle);
                return;
            }
            GiveBack();
            (Held, hasArrived) = (handle, true);
            take(handle);
            answer(true);
        });
    }

    /// <summary>Cancels all requests and returns the asset.</summary>
    public void Clear(int id)
    {
        request++;
        GiveBack();
        Id = id;
    }

    private void GiveBack()
    {
        hasArrived = false;
        if (Held is not { } old) return;
        Held = null;
        giveBack(old);
    }
}
