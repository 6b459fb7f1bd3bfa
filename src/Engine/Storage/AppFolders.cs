namespace Engine;

/// <summary>Where the client's files lie. The program sets both before anything else runs.</summary>
public static class AppFolders
{
    /// <summary>What was installed with the program; nothing writes there.</summary>
    public static string Package { get; set; } = AppContext.BaseDirectory;

    /// <summary>What the client keeps between its runs.</summary>
    public static string Persistent { get; set; } = Path.Combine(Path.GetTempPath(), "game-client");
}
