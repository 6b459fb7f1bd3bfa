namespace Engine;

/// <summary>A delayed or repeating call of a component.</summary>
public sealed class ScheduledCall
{
    internal ScheduledCall(Component owner, Action action) => (Owner, Action) = (owner, action);

    internal Component Owner { get; }

    internal Action Action { get; }

    internal double Due { get; set; }

    internal float Interval { get; init; }

    public bool IsDone { get; private set; }

    public void Cancel() => IsDone = true;
}

internal static class ScheduledCalls
{
    private static readonly List<ScheduledCall> Waiting = [];

    public static ScheduledCall Add(Component owner, Action action, float delay, float interval)
    {
        var call = new ScheduledCall(owner, action) { Due = Clock.ScaledTime + delay, Interval = interval };
        Waiting.Add(call);
        return call;
    }

    public static void Step()
    {
        var count = Waiting.Count;
        var ended = false;
        for (var i = 0; i < count; i++)
        {
            var call = Waiting[i];
            if (call.Owner.IsDestroyed) call.Cancel();
            while (!call.IsDone && Clock.ScaledTime >= call.Due)
            {
                if (call.Interval > 0) call.Due += call.Interval;
                else call.Cancel();
                try
                {
                    call.Action();
                }
                catch (Exception exception)
                {
                    EngineLog.Exception(exception);
                }
                if (call.Owner.IsDestroyed) call.Cancel();
            }
            ended |= call.IsDone;
        }
        if (ended) Waiting.RemoveAll(static c => c.IsDone);
    }

    public static void Clear() => Waiting.Clear();
}
