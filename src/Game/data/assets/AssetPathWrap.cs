namespace GameLoad;

/// <summary>The names and paths of one bundle. Created once for each asset and kept.</summary>
public sealed class AssetPathWrap
{
    public required AssetType assetType { get; init; }

    public string assetName { get; init; } = "";

    /// <summary>The file name with its tag, which identifies open bundles.</summary>
    public required string assetNameWithExtension { get; init; }

    public required string assetLoadPath { get; init; }

    /// <summary>Bundles that must be loaded first; null for dependencies that this type of asset doesn't load.</summary>
    public AssetPathWrap?[]? dependencies { get; init; }
}
