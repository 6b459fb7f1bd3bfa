namespace Pack.Bundles;

/// <summary>
/// How a file is made that lies beside the bundles under its own name, where the client reads it before any of them.
/// </summary>
internal sealed record FileRecipe(string Name, string[] Files, Func<byte[]> Make) : Recipe(Files)
{
    public override string FileKey => Name;
}
