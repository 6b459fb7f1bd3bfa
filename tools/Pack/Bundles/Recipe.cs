namespace Pack.Bundles;

/// <summary>How one file of the package is made. It is made again only when one of its sources or the code behind it
/// changed.</summary>
/// <param name="Files">Everything that it is made from; empty for what code alone makes.</param>
internal abstract record Recipe(string[] Files)
{
    /// <summary>The file's name without a tag.</summary>
    public abstract string FileKey { get; }

    /// <summary>
    /// Holds only pictures or sounds, which take long to make and stay as they are when the game's own code changes.
    /// </summary>
    public bool IsMedia { get; init; }
}
