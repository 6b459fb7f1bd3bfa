using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The frame's clocks. The frame loop sets them; tests change them through its steps.</summary>
[ForScripts]
public static unsafe partial class Clock
{
    public const float LowestScale = 0.001f;

    /// <summary>With a higher scale, a frame would have to catch up with too many short intervals.</summary>
    public const float HighestScale = 100;

    private static readonly long ProcessStart = Stopwatch.GetTimestamp();
    private static readonly double SleeplessStart = ReadSleeplessClock();
    private static float nextScale = 1;
    private static double sceneTime;

    /// <summary>Scaled seconds of this frame.</summary>
    [FastForScripts] public static float FrameTime { get; private set; }

    /// <summary>Seconds of this frame, independent of the time scale.</summary>
    [FastForScripts] public static float UnscaledFrameTime { get; private set; }

    /// <summary>
    /// Whether the game stands still, and is silent, while something else uses the screen. Scaled and unscaled time nearly stop;
    /// real time continues.
    /// </summary>
    [NotForScripts] public static bool IsHeld { get; set; }

    /// <summary>Scaled seconds since the scene was loaded.</summary>
    public static float SceneTime => (float)sceneTime;

    /// <summary>Scaled seconds since the first frame.</summary>
    public static double ScaledTime { get; private set; }

    /// <summary>Unscaled seconds since the first frame.</summary>
    public static double UnscaledTime { get; private set; }

    [FastForScripts] public static int FrameCount { get; private set; }

    /// <summary>The time scale of this frame.</summary>
    public static float CurrentScale { get; private set; } = 1;

    /// <summary>Reads the last written value; a new value takes effect in the next frame.</summary>
    public static float TimeScale
    {
        get => nextScale;
        set => nextScale = float.IsNaN(value) ? nextScale : Math.Clamp(value, LowestScale, HighestScale);
    }

    /// <summary>Real seconds since the process started; it also advances within a frame.</summary>
    [FastForScripts] public static double RealTime => RealSeconds;

    /// <summary>Like `RealTime`, but it also advances while the machine sleeps, as the time of other machines does.</summary>
    [NotForScripts] public static double SleeplessSeconds => RealTimeSource?.Invoke() ?? ReadSleeplessClock() - SleeplessStart;

    public static DateTimeOffset UtcNow => UtcSource?.Invoke() ?? DateTimeOffset.UtcNow;

    public static double UnixSeconds => (UtcNow - DateTimeOffset.UnixEpoch).TotalSeconds;

    /// <summary>Replaced by tests; null for the machine's clock.</summary>
    [NotForScripts] public static Func<double>? RealTimeSource { get; set; }

    [NotForScripts] public static Func<DateTimeOffset>? UtcSource { get; set; }

    internal static double RealSeconds => RealTimeSource?.Invoke() ?? Stopwatch.GetElapsedTime(ProcessStart).TotalSeconds;

    /// <summary>The real duration of the last frame, also while the game is held.</summary>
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

    private static double ReadSleeplessClock()
    {
        const int bootTime = 7;
        // On Windows the runtime's clock counts the sleep anyway.
        if (!OperatingSystem.IsLinux()) return Stopwatch.GetElapsedTime(0).TotalSeconds;
        var time = stackalloc nint[2];
        _ = ReadSystemClock(bootTime, time);
        return time[0] + time[1] / 1e9;
    }

    /// <param name="time">Receives seconds and nanoseconds.</param>
    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadSystemClock(int clock, nint* time);
}
