using Engine;

namespace Pack.Bundles;

/// <summary>The recipe for a bundle.</summary>
/// <param name="Key">
/// The bundle's name without tag and extension, such as "ui/sprites/common"; also its address in references.
/// </param>
/// <param name="Make">Makes the objects, the main one first.</param>
internal sealed record BundleRecipe(string Key, string[] Files, Func<OtherBundles, IEnumerable<Asset>> Make) : Recipe(Files)
{
    /// <summary>Bundles have the extension, except for the manifest.</summary>
    public override string FileKey => Key + ".bdlpack";
}
