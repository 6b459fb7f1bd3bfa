using Engine;

namespace Pack.Bundles;

/// <summary>
/// Gives stand-ins for the objects of other bundles while a bundle is made, since references need only their addresses. The
/// referenced addresses become the bundle's dependencies.
/// </summary>
internal sealed class OtherBundles
{
    private readonly Dictionary<Asset, string> addresses = [];
    private readonly Dictionary<(string, Type), Asset> standIns = [];

    /// <summary>The referenced addresses, each with the place of its first reference; null if that place is unknown.</summary>
    public SortedDictionary<string, string?> References { get; } = new(StringComparer.Ordinal);

    /// <summary>A stand-in for the object at "bundle#name", of the kind that the reference asks for.</summary>
    /// <param name="place">The place of the reference, for error messages.</param>
    public Asset At(string address, Type type, string? place = null)
    {
        if (!address.Contains('#'))
            throw new InvalidDataException($"\"{address}\" is not an address: write the bundle, \"#\" and the name.");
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
        : throw new InvalidDataException($"{asset} is used here, but no bundle contains it.");
}
