using Engine;

namespace Pack.Bundles;

/// <summary>
/// Stands for the objects of other bundles while one is made: a reference needs their address, never their content. What was
/// referred to becomes the bundle's dependencies.
/// </summary>
internal sealed class OtherBundles
{
    private readonly Dictionary<Asset, string> addresses = [];
    private readonly Dictionary<(string, Type), Asset> standIns = [];

    /// <summary>What was referred to, with the place that did so first; null where only the bundle is known.</summary>
    public SortedDictionary<string, string?> References { get; } = new(StringComparer.Ordinal);

    /// <summary>A stand-in for the object at "bundle#name", of the kind that the reference asks for.</summary>
    /// <param name="place">Where the reference stands, for errors.</param>
    public Asset At(string address, Type type, string? place = null)
    {
        if (!address.Contains('#'))
            throw new InvalidDataException($"\"{address}\" is no address: it needs a bundle, \"#\" and a name.");
        if (standIns.TryGetValue((address, type), out var known)) return known;
        var asset = (Asset)Activator.CreateInstance(type)!;
        asset.Name = address;
        addresses[asset] = address;
        References.TryAdd(address, place);
        return standIns[(address, type)] = asset;
    }

    public T At<T>(string address) where T : Asset => (T)At(address, typeof(T));

    public string AddressOf(Asset asset) => addresses.TryGetValue(asset, out var address)
        ? address
        : throw new InvalidDataException($"{asset} is referred to, but lies neither in this bundle nor in another one.");
}
