using Engine;

namespace Pack.Bundles;

/// <summary>How one bundle is made. It is made again only when one of its files or the pack tool changed.</summary>
/// <param name="Key">Its name without tag and extension, such as "ui/sprites/common"; also its address for references.</param>
/// <param name="Files">Everything that it is made from; empty for what code alone makes.</param>
/// <param name="Make">Makes the objects, the main one first.</param>
internal sealed record BundleRecipe(string Key, string[] Files, Func<OtherBundles, IEnumerable<Asset>> Make)
{
    /// <summary>Bundles have the extension, except for the manifest.</summary>
    public string FileKey => Key + ".bdlpack";
}
