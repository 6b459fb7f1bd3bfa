namespace Engine;

/// <summary>The folders of the client's files. The program sets both before anything else runs.</summary>
public static class AppFolders
{
    /// <summary>The installed files, which are never changed.</summary>
    public static string Package { get; set; } = AppContext.BaseDirectory;

    /// <summary>The files that the client keeps between runs.</summary>
    public static string Persistent { get; set; } = Path.Combine(Path.GetTempPath(), "game-client");
}
