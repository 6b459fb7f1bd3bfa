using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>
/// The file form of a bundle: an address, then named entries in order, the first being the main one. Each entry is packed by
/// itself, so one can be read without the others.
/// </summary>
public static class BundleFile
{
    private const int Magic = 0x314C4442;
    private const int LargestEntry = 512 << 20;

    public readonly record struct Entry(string Kind, string Name, int Size, byte[] Packed)
    {
        /// <summary>The entry's own bytes. Slow for large ones: background loads call it on a pool thread.</summary>
        public byte[] Unpack()
        {
            var bytes = new byte[Size];
            using var stream = new ZLibStream(new MemoryStream(Packed), CompressionMode.Decompress);
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    /// <summary>Writes assets that may refer to each other and, by address, to those of other bundles.</summary>
    public static void Write(Stream stream, string address, IReadOnlyList<Asset> assets, Func<Asset, string> addressOf)
    {
        using var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        writer.Write(Magic);
        writer.Write(address);
        writer.Write(assets.Count);
        foreach (var asset in assets)
        {
            var body = new MemoryStream();
            using (var bodyWriter = new BinaryWriter(body, Encoding.UTF8, leaveOpen: true))
            {
                var fields = new StoredWriter(bodyWriter, target => target is Asset other
                    ? assets.Contains(other) ? "#" + other.Name : addressOf(other)
                    : throw new InvalidOperationException($"{asset} refers to {target}, which is no asset."));
                ((IStored)asset).VisitStored(fields);
            }
            var packed = new MemoryStream();
            using (var packer = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true)) body.WriteTo(packer);
            writer.Write(AssetKind.Of(asset).Name);
            writer.Write(asset.Name);
            writer.Write((int)body.Length);
            writer.Write((int)packed.Length);
            packed.WriteTo(stream);
        }
    }

    /// <summary>Reads the entries without unpacking them. Anything damaged ends in an <see cref="InvalidDataException"/>.</summary>
    public static (string Address, Entry[] Entries) Read(byte[] file)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(file));
            if (reader.ReadInt32() != Magic) throw new InvalidDataException("This is no bundle.");
            var address = reader.ReadString();
            var count = reader.ReadInt32();
            if (count < 0 || count > file.Length) throw new InvalidDataException($"{count} entries do not fit.");
            var entries = new Entry[count];
            for (var i = 0; i < count; i++)
            {
                var (kind, name, size, packedSize) = (reader.ReadString(), reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
                if (size is < 0 or > LargestEntry || packedSize < 0 || packedSize > file.Length - reader.BaseStream.Position)
                    throw new InvalidDataException($"The entry \"{name}\" has a wrong size.");
                entries[i] = new Entry(kind, name, size, reader.ReadBytes(packedSize));
            }
            return (address, entries);
        }
        catch (Exception exception) when (exception is EndOfStreamException or FormatException or DecoderFallbackException)
        {
            throw new InvalidDataException("The bundle is damaged.", exception);
        }
    }
}
