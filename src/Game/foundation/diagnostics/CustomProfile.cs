/*
 * Adds up the time between BeginProfile and EndProfile under each name during a frame. The stack
 * of names makes EndProfile close the section opened last. EndFrame copies the times to
 * lastResults, which GetProfileResult formats, and puts the stopwatches back into the pool. The
 * static state has no lock, so calls must not overlap between threads.
 */
using System.Diagnostics;
using System.Text;

/// <summary>Measures named, nested sections of a frame. While it is off, it does nothing.</summary>
public static class CustomProfile
{
    public static bool disableCustomProfile = true;
    public static bool writeCustomLog;

    private static readonly Dictionary<string, Stopwatch> sections = [];
    private static readonly Stack<Stopwatch> pools = [];
    private static readonly Stack<string> sectioNames = [];
    private static readonly List<string> sectionHistroy = [];
    private static readonly List<(string Name, TimeSpan Elapsed)> lastResults = [];

    public static void BeginProfile(string name)
    {
        if (disableCustomProfile) return;
        sectioNames.Push(name);
        if (!sections.TryGetValue(name, out var watch))
        {
            if (!pools.TryPop(out watch)) watch = new Stopwatch();
            // A pooled stopwatch still has its old time, and still runs if its section was open at
            // EndFrame.
            watch.Reset();
            sections[name] = watch;
            if (!sectionHistroy.Contains(name)) sectionHistroy.Add(name);
        }
        // A name used again in the same frame continues its stopwatch: 2 ms and then 3 ms give 5
        // ms.
        watch.Start();
    }

    public static void EndProfile()
    {
        if (disableCustomProfile) return;
        if (sectioNames.TryPop(out var name)) sections[name].Stop();
        else LogStackError();
    }

    /// <summary>Stores the frame's times as results and starts the next measurement.</summary>
    public static void EndFrame()
    {
        if (disableCustomProfile) return;
        if (sectioNames.Count > 0)
        {
            LogStackError();
            sectioNames.Clear();
        }
        lastResults.Clear();
        // Going through the history keeps the order of first use and gives names that didn't run
        // this frame a time of 0.
        foreach (var name in sectionHistroy)
        {
            sections.TryGetValue(name, out var watch);
            lastResults.Add((name, watch?.Elapsed ?? TimeSpan.Zero));
            if (watch is not null) pools.Push(watch);
        }
        sections.Clear();
    }

    public static string GetProfileResult()
    {
        if (disableCustomProfile) return "";
        var text = new StringBuilder("\n");
        foreach (var (name, elapsed) in lastResults)
            text.Append(NumberText.Provider, $"[{name}]:{elapsed.TotalMilliseconds:f3}ms\n");
        return text.ToString();
    }

    private static void LogStackError() => GameLogManager.Instance.LogError(GameLogDefine.Default, "Stack error in profile!");
}
