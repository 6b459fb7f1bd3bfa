namespace Engine;

/// <summary>A class of assets in bundles: its name there, and how to create an empty instance.</summary>
public sealed class AssetKind(string name, Type type, Func<Asset> create)
{
    private static readonly Dictionary<string, AssetKind> ByName = [];
    private static readonly Dictionary<Type, AssetKind> ByType = [];

    public string Name { get; } = name;

    public Type Type { get; } = type;

    /// <summary>Registers asset classes; bundles can't contain others.</summary>
    public static void Register(IEnumerable<AssetKind> kinds)
    {
        foreach (var kind in kinds)
        {
            ByName[kind.Name] = kind;
            ByType[kind.Type] = kind;
        }
    }

    public static AssetKind? Find(string name) => ByName.GetValueOrDefault(name);

    public static AssetKind Of(Asset asset) => ByType.GetValueOrDefault(asset.GetType())
        ?? throw new InvalidOperationException($"Bundles cannot hold a {asset.GetType().Name}.");

    internal Asset Create() => create();
}
