namespace Engine;

/// <summary>
/// A lock on something that several running clients share: either many processes hold it together, or one alone. It ends with its
/// process at the latest.
/// </summary>
public sealed class ProcessClaim : IDisposable
{
    /// <summary>Milliseconds.</summary>
    private const int LongestWait = 1000;

    private readonly FileStream? file;

    private ProcessClaim(FileStream? file) => this.file = file;

    /// <summary>
    /// Takes the lock; null while another process prevents it. In a folder that can't be written, it always succeeds.
    /// </summary>
    /// <param name="path">An empty file that represents the lock. It remains when the lock is released.</param>
    public static ProcessClaim? TryTake(string path, bool alone)
    {
        try
        {
            return new ProcessClaim(alone
                ? new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)
                : new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.Read));
        }
        catch (IOException exception) when (SafeFile.IsLocked(exception))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return new ProcessClaim(null);
        }
    }

    /// <summary>Takes the lock alone and waits for other processes to release it; null if one holds it for too long.</summary>
    public static ProcessClaim? Await(string path)
    {
        for (var end = Environment.TickCount64 + LongestWait; ; Thread.Sleep(1))
        {
            var claim = TryTake(path, alone: true);
            if (claim is not null || Environment.TickCount64 >= end) return claim;
        }
    }

    public void Dispose() => file?.Dispose();
}
