/*
 * Adds a table of bytes to a payload and subtracts it again, starting at a place that seed and
 * counter choose. `Reveal` undoes `Hide` only with the same seed and counter.
 */
namespace SampleServer;

/// <summary>Hides the bytes on the wire. The client must hold the same table.</summary>
public sealed class Mask
{
    private const int Size = 128;

    private readonly byte[] bytes;

    private Mask(byte[] bytes) => this.bytes = bytes;

    public static Mask Read(string path)
    {
        // Drops spaces and what follows a `#`; other characters must be hex digits, or the
        // conversion throws.
        var digits = File.ReadLines(path).Select(line => line.Split('#')[0].Replace(" ", ""));
        var bytes = Convert.FromHexString(string.Concat(digits));
        return bytes.Length == Size ? new Mask(bytes) : throw new InvalidDataException($"{path} must hold {Size} bytes.");
    }

    internal void Hide(Span<byte> payload, int seed, int counter)
    {
        for (var i = 0; i < payload.Length; i++) payload[i] += At(seed, counter, i);
    }

    internal void Reveal(Span<byte> payload, int seed, int counter)
    {
        for (var i = 0; i < payload.Length; i++) payload[i] -= At(seed, counter, i);
    }

    /// <summary>
    /// The sum may overflow: as 2^32 is a multiple of 128, the index still runs on evenly, from -1
    /// (127) to 0.
    /// </summary>
    private byte At(int seed, int counter, int index) => bytes[unchecked((uint)(seed + counter + index)) % Size];
}
