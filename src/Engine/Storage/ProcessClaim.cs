namespace Engine;

/// <summary>
/// A claim on something that several running clients share: many hold it together, or one alone. It ends with its process at the
/// latest.
/// </summary>
public sealed class ProcessClaim : IDisposable
{
    private readonly FileStream? file;

    private ProcessClaim(FileStream? file) => this.file = file;

    /// <summary>Null while another process holds it. In a folder that can't be written to, the claim always succeeds.</summary>
    /// <param name="path">An empty file that stands for what is claimed. It stays when the claim ends.</param>
    public static ProcessClaim? TryTake(string path, bool alone)
    {
        try
        {
            return new ProcessClaim(alone
                ? new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)
                : new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.Read));
        }
        catch (IOException) when (File.Exists(path))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return new ProcessClaim(null);
        }
    }

    public void Dispose() => file?.Dispose();
}
