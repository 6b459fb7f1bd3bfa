namespace Engine;

/// <summary>All running routines. One that starts during a pass first runs in the next one.</summary>
public static class Routines
{
    private static readonly List<Routine> Running = [];

    /// <summary>Starts a routine without an owner, which runs until it ends.</summary>
    public static Routine Start(IEnumerator<Wait> steps)
    {
        var routine = new Routine(steps, null);
        Start(routine);
        return routine;
    }

    internal static void Start(Routine routine)
    {
        routine.Advance();
        if (!routine.IsDone) Running.Add(routine);
    }

    internal static void Step(bool frameEnd)
    {
        var count = Running.Count;
        var ended = false;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (routine.HasLostOwner) routine.Stop();
            if (!routine.IsDone && routine.WaitsForFrameEnd == frameEnd && IsDue(routine)) routine.Advance();
            ended |= routine.IsDone;
        }
        if (ended) Running.RemoveAll(static r => r.IsDone);
    }

    internal static void Clear() => Running.Clear();

    private static bool IsDue(Routine routine)
    {
        try
        {
            return routine.IsDue();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
            routine.Stop();
            return false;
        }
    }
}
