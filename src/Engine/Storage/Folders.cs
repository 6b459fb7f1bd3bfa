namespace Engine;

/// <summary>Where the client keeps its files. The program names the place at start; tests use folders of their own.</summary>
public static class Folders
{
    /// <summary>What outlives the process and its updates: downloads, settings, logs. Without a slash at the end.</summary>
    public static string Persistent { get; set; } = Path.Combine(AppContext.BaseDirectory, "data");
}
