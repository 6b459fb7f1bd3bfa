using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>
/// The format of a bundle file: a directory with the address and the named entries in order, the first being the main one,
/// followed by the entries. Each is packed separately, so that one can be read without the others, and every part has a checksum.
/// </summary>
public static class BundleFile
{
    private const int Magic = 0x324C4442;
    private const int LargestPart = 512 << 20;

    /// <summary>
    /// The highest possible ratio of unpacked to packed size, so that a damaged size can't allocate all memory.
    /// </summary>
    private const int TightestPacking = 1100;

    public readonly record struct Entry(string Kind, string Name, int Size, byte[] Packed)
    {
        /// <summary>Unpacks the entry's bytes. Slow for large ones, so background loads call it on a pool thread.</summary>
        public byte[] Unpack() => BundleFile.Unpack(Packed, Size);
    }

    /// <summary>Writes assets, which may refer to each other and, by address, to those of other bundles.</summary>
    public static void Write(Stream stream, string address, IReadOnlyList<Asset> assets, Func<Asset, string> addressOf)
    {
        var parts = new List<byte[]>();
        var directory = Fill(writer =>
        {
            writer.Write(address);
            writer.Write(assets.Count);
            foreach (var asset in assets)
            {
                var body = Fill(fields => ((IStored)asset).VisitStored(new StoredWriter(fields, AddressOf)));
                parts.Add(Pack(body));
                writer.Write(AssetKind.Of(asset).Name);
                writer.Write(asset.Name);
                writer.Write(body.Length);
                writer.Write(parts[^1].Length);
            }
        });
        using var file = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        var packed = Pack(directory);
        file.Write(Magic);
        file.Write(directory.Length);
        file.Write(packed.Length);
        file.Write(packed);
        foreach (var part in parts) file.Write(part);

        string AddressOf(Destroyable target) => target is not Asset other
            ? throw new InvalidOperationException($"\"{address}\" refers to {target}, which is no asset.")
            : assets.Contains(other) ? "#" + other.Name : addressOf(other);
    }

    /// <summary>Reads the entries without unpacking them. Throws <see cref="InvalidDataException"/> for damaged data.</summary>
    public static (string Address, Entry[] Entries) Read(byte[] file)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(file));
            if (reader.ReadInt32() != Magic) throw new InvalidDataException("The file is not a bundle.");
            var size = reader.ReadInt32();
            using var directory = new BinaryReader(new MemoryStream(Unpack(TakePart(reader, reader.ReadInt32()), size)));
            var address = directory.ReadString();
            var count = directory.ReadInt32();
            if (count < 0 || count > size)
                throw new InvalidDataException($"The bundle is damaged: it cannot have {count} entries.");
            var entries = new Entry[count];
            for (var i = 0; i < entries.Length; i++)
            {
                entries[i] = new Entry(directory.ReadString(), directory.ReadString(), directory.ReadInt32(),
                    TakePart(reader, directory.ReadInt32()));
            }
            return (address, entries);
        }
        catch (Exception exception) when (exception is IOException or FormatException)
        {
            throw new InvalidDataException("The bundle is damaged or cut off.", exception);
        }
    }

    private static byte[] TakePart(BinaryReader reader, int length) =>
        length >= 0 && length <= reader.BaseStream.Length - reader.BaseStream.Position
            ? reader.ReadBytes(length)
            : throw new InvalidDataException("The bundle is cut off.");

    private static byte[] Fill(Action<BinaryWriter> write)
    {
        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(bytes)) write(writer);
        return bytes.ToArray();
    }

    private static byte[] Pack(byte[] bytes)
    {
        var packed = new MemoryStream();
        using (var packer = new ZLibStream(packed, CompressionLevel.Optimal)) packer.Write(bytes);
        return packed.ToArray();
    }

    private static byte[] Unpack(byte[] packed, int size)
    {
        if (size is < 0 or > LargestPart || size > (long)packed.Length * TightestPacking)
            throw new InvalidDataException($"The unpacked size cannot be {size} bytes.");
        var bytes = new byte[size];
        using var stream = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        stream.ReadExactly(bytes);
        // The checksum is only compared when the end is reached.
        return stream.ReadByte() < 0 ? bytes : throw new InvalidDataException("The unpacked data is longer than its size says.");
    }
}
