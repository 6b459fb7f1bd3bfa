namespace Pack.Bundles;

/// <summary>How a file is made that lies beside the bundles under its own name, where the client reads it before any of
/// them.</summary>
/// <param name="Files">Everything that it is made from; empty for what code alone makes.</param>
internal sealed record FileRecipe(string Name, string[] Files, Func<byte[]> Make);
