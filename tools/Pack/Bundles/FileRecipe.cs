namespace Pack.Bundles;

/// <summary>
/// The recipe for a file that lies beside the bundles under its own name. The client reads it before any bundle, or the sample
/// server does.
/// </summary>
internal sealed record FileRecipe(string Name, string[] Files, Func<byte[]> Make) : Recipe(Files)
{
    public override string FileKey => Name;
}
