namespace Engine;

/// <summary>Opens a bundle over several frames.</summary>
public sealed class BundleOpening : IRequest
{
    private readonly Task<(string Address, BundleFile.Entry[] Entries, byte[]?[] Bytes)> task;
    private readonly int startFrame = Clock.FrameCount;
    private Bundle? bundle;

    internal BundleOpening(Task<(string, BundleFile.Entry[], byte[]?[])> task) => this.task = task;

    /// <summary>True in the next frame at the earliest.</summary>
    public bool IsDone => task.IsCompleted && Clock.FrameCount != startFrame;

    /// <summary>Null while the bundle is opening, and after a failure.</summary>
    public Bundle? Bundle
    {
        get
        {
            if (bundle is null && IsDone && task.IsCompletedSuccessfully)
                bundle = Engine.Bundle.FromBackground(task.Result.Address, task.Result.Entries, task.Result.Bytes);
            return bundle;
        }
    }

    public Exception? Failure => task.Exception?.InnerException;
}
