namespace MORV.EntityExt;

/// <summary>
/// One asset that a figure borrows. Until another one is there it keeps the last; what comes too late goes straight back.
/// </summary>
internal sealed class AvatarSlot<T>(Action<int, Action<T>> borrow, Action<T> take, Action<T> giveBack, Action<T> refuse) where T : class
{
    private int request;
    private bool hasArrived;

    /// <summary>Asked for last; 0 for nothing, below 0 if nobody has asked yet.</summary>
    public int Id { get; private set; }

    public T? Held { get; private set; }

    /// <summary>Whether what was asked for is there. Those of whom nobody asked anything lack nothing.</summary>
    public bool IsReady => Id <= 0 || hasArrived;

    public T? Current => hasArrived ? Held : null;

    /// <summary>Answers whether something changed; never, if there is no such asset or another one was asked for meanwhile.</summary>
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

    /// <summary>Forgets all wishes.</summary>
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
