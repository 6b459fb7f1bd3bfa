using System.Diagnostics;

namespace Engine;

/// <summary>The clocks of the frame. All are set by the frame loop; tests drive them through the frame loop's steps.</summary>
[ForScripts]
public static class Clock
{
    public const float LowestScale = 0.001f;

    /// <summary>A frame much longer than that would have to catch up with countless short rounds.</summary>
    public const float HighestScale = 100;

    private static readonly long ProcessStart = Stopwatch.GetTimestamp();
    private static float nextScale = 1;
    private static double sceneTime;

    /// <summary>Scaled seconds of this frame.</summary>
    [FastForScripts] public static float FrameTime { get; private set; }

    /// <summary>Seconds of this frame, whatever the time scale says.</summary>
    [FastForScripts] public static float UnscaledFrameTime { get; private set; }

    /// <summary>
    /// Lets the game stand still and silent while something else has the screen. Scaled and unscaled time hardly pass;
    /// real time goes on.
    /// </summary>
    [NotForScripts] public static bool IsHeld { get; set; }

    /// <summary>Scaled seconds since the scene was loaded.</summary>
    public static float SceneTime => (float)sceneTime;

    /// <summary>Scaled seconds since the first frame.</summary>
    public static double ScaledTime { get; private set; }

    /// <summary>Unscaled seconds since the first frame.</summary>
    public static double UnscaledTime { get; private set; }

    [FastForScripts] public static int FrameCount { get; private set; }

    /// <summary>The scale in force in this frame.</summary>
    public static float CurrentScale { get; private set; } = 1;

    /// <summary>Reads what was last written; a new value holds from the next frame on.</summary>
    public static float TimeScale
    {
        get => nextScale;
        set => nextScale = float.IsNaN(value) ? nextScale : Math.Clamp(value, LowestScale, HighestScale);
    }

    /// <summary>Real seconds since the process began, running on within a frame.</summary>
    [FastForScripts] public static float RealTime => (float)RealSeconds;

    public static DateTimeOffset UtcNow => UtcSource?.Invoke() ?? DateTimeOffset.UtcNow;

    public static double UnixSeconds => (UtcNow - DateTimeOffset.UnixEpoch).TotalSeconds;

    /// <summary>Tests put their own clocks here; null is the machine's.</summary>
    [NotForScripts] public static Func<double>? RealTimeSource { get; set; }

    [NotForScripts] public static Func<DateTimeOffset>? UtcSource { get; set; }

    internal static double RealSeconds => RealTimeSource?.Invoke() ?? Stopwatch.GetElapsedTime(ProcessStart).TotalSeconds;

    /// <summary>What the frame really took, also while the game is held.</summary>
    internal static float MachineFrameTime { get; private set; }

    internal static void BeginFrame(float unscaledSeconds)
    {
        MachineFrameTime = unscaledSeconds;
        if (IsHeld) unscaledSeconds *= LowestScale;
        CurrentScale = nextScale;
        UnscaledFrameTime = unscaledSeconds;
        FrameTime = unscaledSeconds * CurrentScale;
        sceneTime += FrameTime;
        ScaledTime += FrameTime;
        UnscaledTime += unscaledSeconds;
        FrameCount++;
    }

    internal static void BeginScene() => sceneTime = 0;

    internal static void Reset()
    {
        IsHeld = false;
        FrameTime = UnscaledFrameTime = 0;
        sceneTime = ScaledTime = UnscaledTime = 0;
        FrameCount = 0;
        CurrentScale = nextScale = 1;
    }
}
