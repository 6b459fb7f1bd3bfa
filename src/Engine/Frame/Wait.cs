namespace Engine;

/// <summary>An operation that a routine can wait for, such as a URL request or a load in the background.</summary>
public interface IRequest
{
    bool IsDone { get; }
}

/// <summary>The value that a routine yields: when it continues. The default value is the next frame.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float seconds, object? target)
    {
        Kind = kind;
        Length = seconds;
        Target = target;
    }

    internal WaitKind Kind { get; }

    internal float Length { get; }

    internal object? Target { get; }

    public static Wait NextFrame => default;

    /// <summary>After the frame is drawn.</summary>
    public static Wait FrameEnd => new(WaitKind.FrameEnd, 0, null);

    /// <summary>In scaled seconds.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Scaled, seconds, null);

    public static Wait RealSeconds(float seconds) => new(WaitKind.Real, seconds, null);

    /// <summary>In the next frame at the earliest.</summary>
    public static Wait Until(IRequest request) => new(WaitKind.Request, 0, request);

    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, 0, condition);
}

internal enum WaitKind
{
    NextFrame,
    FrameEnd,
    Scaled,
    Real,
    Request,
    Condition,
}
