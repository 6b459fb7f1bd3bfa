namespace Engine;

/// <summary>
/// An open bundle. Its objects may refer to each other and to objects of other loaded bundles. It is opened within a call or over
/// several frames; neither way waits for the other.
/// </summary>
public sealed class Bundle
{
    /// <summary>Open bundles by address. If one is open twice, the later one is used until it is closed.</summary>
    private static readonly Dictionary<string, List<Bundle>> Loaded = [];
    private static readonly Dictionary<string, WeakReference<Asset>> Closed = [];

    private readonly BundleFile.Entry[] entries;
    private readonly Asset?[] assets;
    private readonly bool[] unreadable;
    private readonly byte[]?[] unpacked;
    private bool isOpen = true;

    private Bundle(string address, BundleFile.Entry[] entries)
    {
        (Address, this.entries) = (address, entries);
        assets = new Asset?[entries.Length];
        unreadable = new bool[entries.Length];
        unpacked = new byte[]?[entries.Length];
        if (Loaded.TryGetValue(address, out var same)) same.Add(this);
        else Loaded[address] = [this];
    }

    /// <summary>The name by which other bundles refer to it: its key without tag and extension.</summary>
    public string Address { get; }

    /// <summary>Whether an object couldn't be read because its bytes are damaged.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>The first object; null while it isn't loaded, or if it can't be read.</summary>
    public Asset? MainAsset => assets is [var main, ..] ? main.IfExists() : null;

    public IEnumerable<string> AssetNames => entries.Select(static e => e.Name);

    internal Asset[] LoadedAssets => [.. assets.OfType<Asset>()];

    internal int EntryCount => entries.Length;

    /// <summary>
    /// Opens a bundle within the call. Throws <see cref="IOException"/> or <see cref="InvalidDataException"/> for a missing or
    /// damaged file.
    /// </summary>
    public static Bundle Open(string path) => Open(File.ReadAllBytes(path));

    public static Bundle Open(byte[] file)
    {
        var (address, entries) = BundleFile.Read(file);
        return new Bundle(address, entries);
    }

    /// <summary>Reads the whole file without keeping anything; throws like <see cref="Open(string)"/>.</summary>
    public static void Check(string path)
    {
        foreach (var entry in BundleFile.Read(File.ReadAllBytes(path)).Entries) entry.Unpack();
    }

    /// <summary>Reads and unpacks on a pool thread.</summary>
    public static BundleOpening OpenInBackground(string path) => new(Task.Run(() =>
    {
        var (address, entries) = BundleFile.Read(File.ReadAllBytes(path));
        return (address, entries, Array.ConvertAll(entries, UnpackAhead));
    }));

    /// <summary>Loads all objects in order. One that can't be read is logged and left out.</summary>
    public Asset[] LoadAll()
    {
        for (var i = 0; i < entries.Length; i++) Load(i);
        return LoadedAssets;
    }

    /// <summary>Loads at least one object a frame, and more if they load quickly.</summary>
    public BundleLoading LoadAllInBackground() => new(this);

    public Asset? Load(string name)
    {
        var index = Array.FindIndex(entries, e => e.Name == name);
        return index < 0 ? null : Load(index);
    }

    /// <summary>Closes the bundle; its loaded objects stay or are destroyed, as `destroyAssets` says.</summary>
    public void Close(bool destroyAssets)
    {
        if (!isOpen) return;
        isOpen = false;
        Loaded[Address].Remove(this);
        if (Loaded[Address].Count == 0) Loaded.Remove(Address);
        foreach (var asset in assets)
        {
            if (asset is null) continue;
            if (destroyAssets) asset.Destroy();
            else Closed[Address + "#" + asset.Name] = new WeakReference<Asset>(asset);
        }
    }

    /// <summary>
    /// Frees objects of closed bundles that are no longer used, also on the graphics card. It takes some time, so call it at
    /// scene changes.
    /// </summary>
    public static void SweepUnused()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        foreach (var (address, asset) in Closed)
            if (!asset.TryGetTarget(out var left) || left.IsDestroyed) Closed.Remove(address);
    }

    /// <summary>Finds an object by "address#name" in an open bundle, or one of a closed bundle that is still in use.</summary>
    public static Asset? FindLoaded(string address)
    {
        var cut = address.IndexOf('#');
        if (cut < 0) return null;
        if (Loaded.TryGetValue(address[..cut], out var open) && open[^1].Load(address[(cut + 1)..]) is { } asset) return asset;
        return Closed.TryGetValue(address, out var weak) && weak.TryGetTarget(out var used) ? used.IfExists() : null;
    }

    /// <summary>Finds an object of a type in any open bundle, and reads it if necessary. Case is ignored.</summary>
    internal static T? FindOpen<T>(string name) where T : Asset
    {
        foreach (var bundle in Loaded.Values.SelectMany(static open => open))
        {
            for (var i = 0; i < bundle.entries.Length; i++)
            {
                var entry = bundle.entries[i];
                if (AssetKind.Find(entry.Kind)?.Type == typeof(T) && entry.Name.Equals(name, StringComparison.OrdinalIgnoreCase))
                    return bundle.Load(i) as T;
            }
        }
        return null;
    }

    internal static Bundle FromBackground(string address, BundleFile.Entry[] entries, byte[]?[] bytes)
    {
        var bundle = new Bundle(address, entries);
        bytes.CopyTo(bundle.unpacked, 0);
        return bundle;
    }

    internal Asset? Load(int index)
    {
        if (assets[index] is { } loaded) return loaded.IfExists();
        if (!isOpen || unreadable[index]) return null;
        var entry = entries[index];
        try
        {
            var kind = AssetKind.Find(entry.Kind) ?? throw new InvalidDataException($"There is no asset kind \"{entry.Kind}\".");
            // Stored before it is read, since objects that it refers to may refer back to it.
            var asset = assets[index] = kind.Create();
            asset.Name = entry.Name;
            using var reader = new BinaryReader(new MemoryStream(Unpack(index)));
            ((IStored)asset).VisitStored(new StoredReader(reader, Resolve));
            return asset;
        }
        catch (Exception exception)
        {
            EngineLog.Error($"\"{entry.Name}\" of the bundle \"{Address}\" cannot be read: {exception.Message}");
            assets[index]?.Destroy();
            (assets[index], unreadable[index]) = (null, true);
            return null;
        }
        finally
        {
            // Free the bytes: no object is read twice, and some bundles stay open for long.
            (unpacked[index], entries[index]) = (null, entry with { Packed = [] });
        }
    }

    private byte[] Unpack(int index)
    {
        try
        {
            return unpacked[index] ?? entries[index].Unpack();
        }
        catch (Exception exception) when (exception is InvalidDataException or EndOfStreamException)
        {
            IsDamaged = true;
            throw;
        }
    }

    /// <summary>Unpacks an entry; null if it is damaged. The error is reported when the object is requested.</summary>
    private static byte[]? UnpackAhead(BundleFile.Entry entry)
    {
        try
        {
            return entry.Unpack();
        }
        catch (Exception exception) when (exception is InvalidDataException or EndOfStreamException)
        {
            return null;
        }
    }

    private Destroyable? Resolve(string address, Type type)
    {
        var asset = address[0] == '#' ? Load(address[1..]) : FindLoaded(address);
        if (asset is null) EngineLog.Error($"The bundle \"{Address}\" needs \"{address}\", which is not loaded.");
        return asset;
    }
}
