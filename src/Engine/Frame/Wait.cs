namespace Engine;

/// <summary>Something that a routine can wait for, such as a URL request or an asynchronous load.</summary>
public interface IRequest
{
    bool IsDone { get; }
}

/// <summary>What a routine yields: how long until it goes on. The default value is the next frame.</summary>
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

    /// <summary>After this frame was drawn.</summary>
    public static Wait FrameEnd => new(WaitKind.FrameEnd, 0, null);

    /// <summary>Seconds under the time scale.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Scaled, seconds, null);

    public static Wait RealSeconds(float seconds) => new(WaitKind.Real, seconds, null);

    /// <summary>At the earliest in the next frame.</summary>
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
