namespace GameLoad;

/// <summary>One bundle as a request names it. Made once per asset and kept.</summary>
public sealed class AssetPathWrap
{
    public required AssetType assetType { get; init; }

    public string assetName { get; init; } = "";

    /// <summary>The tagged file name, by which open bundles are known.</summary>
    public required string assetNameWithExtension { get; init; }

    public required string assetLoadPath { get; init; }

    /// <summary>What must be loaded first. Dependencies that this asset's kind does not load are empty places.</summary>
    public AssetPathWrap?[]? dependencies { get; init; }
}
