namespace Pack.Bundles;

/// <summary>
/// The recipe for a file of the package. The file is made again only if one of its sources or the code behind it has changed.
/// </summary>
/// <param name="Files">All source files; empty for a file that is made by code alone.</param>
internal abstract record Recipe(string[] Files)
{
    /// <summary>The file's name without a tag.</summary>
    public abstract string FileKey { get; }

    /// <summary>
    /// Whether the file contains only pictures or sounds, which take long to make and don't depend on the game's own code.
    /// </summary>
    public bool IsMedia { get; init; }
}
