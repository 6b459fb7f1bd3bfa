using System.Globalization;
using Engine;
using MORV.SceneExt;

namespace Client;

/// <summary>
/// Writes a line for each frame that a player sees: the place, the milliseconds of its update and of the whole frame, and the
/// bytes that the main thread allocated. Frames behind the loading picture don't count. Closes the window at the end.
/// </summary>
internal sealed class FrameTimes : Component
{
    private StreamWriter file = null!;
    private long allocated;
    private bool wasSeen;

    public void Begin(string path, float seconds)
    {
        file = new StreamWriter(path);
        GameWindow.FrameMeasured += Write;
        GameWindow.Closing += file.Dispose;
        CallAfter(seconds, GameWindow.AskToClose);
    }

    private void Write(double update, double whole)
    {
        var garbage = GC.GetAllocatedBytesForCurrentThread() - allocated;
        var place = FindPlace();
        // While the first frame after the loading picture is drawn, that picture still covers the screen.
        if (place is not null && wasSeen)
            file.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{place} {update:F3} {whole:F3} {garbage}"));
        wasSeen = place is not null;
        // The line's own garbage doesn't count.
        allocated = GC.GetAllocatedBytesForCurrentThread();
    }

    private static string? FindPlace() => ScenesManager.Instance switch
    {
        null or { IsLoading: true } => null,
        _ when World.Find("LoadingPanel") is not null => null,
        { currentScene: SceneFight } => "fight",
        { currentScene: SceneCity } => World.Find("TalkPanel") is null ? "town" : "talk",
        _ => null,
    };
}
