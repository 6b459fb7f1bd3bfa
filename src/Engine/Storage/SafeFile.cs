namespace Engine;

/// <summary>
/// Writes files so that a crash or a full disk can't leave incomplete ones, reads files that others write so, and checks that
/// paths stay inside a folder.
/// </summary>
public static class SafeFile
{
    /// <summary>Milliseconds.</summary>
    private const int LongestWait = 1000;

    /// <summary>An unfinished file that is older was left by a crash.</summary>
    private static readonly TimeSpan LongestWrite = TimeSpan.FromMinutes(1);

    /// <summary>Replaces the file in one step: other processes read either the old or the new content, never a part.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var file = CreateBeside(path);
        try
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
            // Still open, and thus locked: otherwise another thread could begin to write this file before it is moved.
            File.Move(file.Name, path, overwrite: true);
        }
        catch
        {
            // Delete the incomplete file, which would keep the disk full.
            file.Dispose();
            File.Delete(file.Name);
            throw;
        }
    }

    /// <summary>Reads a file. While another process replaces it, the file is locked for an instant, so wait for that.</summary>
    public static byte[] Read(string path)
    {
        for (var end = Environment.TickCount64 + LongestWait; ; Thread.Sleep(1))
        {
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (IOException exception) when (IsLocked(exception) && Environment.TickCount64 < end)
            {
                // Try again.
            }
        }
    }

    /// <summary>Whether a write failed because the disk is full.</summary>
    public static bool IsFullDevice(Exception? failure)
    {
        const int noSpace = 28, diskFull = unchecked((int)0x80070070);
        return failure is IOException { HResult: noSpace or diskFull };
    }

    /// <summary>
    /// The full path of a name inside a folder; null if the name is empty, absolute, contains ".." or leads outside. Names from
    /// other sources must only be used through this method.
    /// </summary>
    public static string? ResolveInside(string folder, string name)
    {
        if (name.Length == 0 || name.Contains('\0') || name.Contains(':')) return null;
        var parts = name.Split('/', '\\');
        if (parts[0].Length == 0 || parts.Contains("..")) return null;
        var root = Path.GetFullPath(folder);
        var full = Path.GetFullPath(Path.Combine(root, Path.Combine(parts)));
        var prefix = root.EndsWith(Path.DirectorySeparatorChar) ? root : root + Path.DirectorySeparatorChar;
        return full.StartsWith(prefix, StringComparison.Ordinal) ? full : null;
    }

    /// <summary>Whether another process prevents the access to a file.</summary>
    internal static bool IsLocked(IOException failure)
    {
        const int wouldBlock = 11, sharingViolation = unchecked((int)0x80070020);
        return failure.HResult is wouldBlock or sharingViolation;
    }

    /// <summary>
    /// Creates a file next to the target, which no other process then opens to write. The name is always the same, so that a
    /// later write removes a file that a crash has left; only while another client is writing there, another name is used.
    /// </summary>
    private static FileStream CreateBeside(string path)
    {
        var fresh = new FileInfo(path + ".new");
        if (fresh.Exists && DateTime.UtcNow - fresh.LastWriteTimeUtc > LongestWrite) fresh.Delete();
        try
        {
            return Create(fresh.FullName, FileMode.CreateNew);
        }
        catch (IOException exception) when (exception is not DirectoryNotFoundException)
        {
            return Create($"{path}.{Environment.ProcessId}.new", FileMode.Create);
        }

        static FileStream Create(string name, FileMode mode) => new(name, mode, FileAccess.Write, FileShare.None, bufferSize: 0);
    }
}
