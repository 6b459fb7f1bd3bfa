namespace Engine;

/// <summary>
/// File writes that a crash or a full disk cannot leave half done, and the one check that a path stays inside a folder.
/// </summary>
public static class SafeFile
{
    /// <summary>Replaces the file in one step: readers see the old content or the new, never a part.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        using var file = CreateBeside(path);
        try
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
            file.Close();
            File.Move(file.Name, path, overwrite: true);
        }
        catch
        {
            // What a full disk cut off would go on filling it.
            file.Dispose();
            File.Delete(file.Name);
            throw;
        }
    }

    /// <summary>Whether a write failed for want of space.</summary>
    public static bool IsFullDevice(Exception? failure)
    {
        const int noSpace = 28, diskFull = unchecked((int)0x80070070);
        return failure is IOException { HResult: noSpace or diskFull };
    }

    /// <summary>
    /// The full path of a name inside a folder, or null when the name is empty, rooted, holds ".." or leads outside.
    /// Names that come from elsewhere are used only through here.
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

    /// <summary>
    /// Always under the same name, so that the next write takes over what a crash left; only when a second client is writing there
    /// right now, under another.
    /// </summary>
    private static FileStream CreateBeside(string path)
    {
        var fresh = path + ".new";
        try
        {
            return Create(fresh);
        }
        catch (IOException) when (File.Exists(fresh))
        {
            return Create($"{path}.{Environment.ProcessId}.new");
        }

        static FileStream Create(string name) => new(name, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
    }
}
