namespace Client;

/// <summary>Bytes in memory with one position for reading and writing; it grows as it is written.</summary>
public sealed class ByteStream
{
    private const int SmallestGrowth = 256;

    internal byte[] Bytes;
    internal int Position;

    public ByteStream() => Bytes = [];

    /// <summary>Reads the given bytes, and overwrites them when written to.</summary>
    public ByteStream(byte[] bytes)
    {
        Bytes = bytes;
        Length = bytes.Length;
    }

    /// <summary>Where the written or readable bytes end.</summary>
    public int Length { get; internal set; }

    public int Remaining => Length - Position;

    public ReadOnlySpan<byte> Written => Bytes.AsSpan(0, Length);

    /// <summary>Turns to a part of a foreign buffer, to read it where it lies.</summary>
    public void Open(byte[] bytes, int start, int count)
    {
        if ((uint)start > (uint)bytes.Length || (uint)count > (uint)(bytes.Length - start))
        {
            throw new ArgumentOutOfRangeException(nameof(count));
        }

        // Mostly it is the buffer of last time, and storing a reference costs more than asking.
        if (Bytes != bytes) Bytes = bytes;
        Position = start;
        Length = start + count;
    }

    /// <summary>Forgets the content and keeps the memory.</summary>
    public void Clear()
    {
        Position = 0;
        Length = 0;
    }

    public byte[] ToArray() => Written.ToArray();

    /// <summary>Room for the next bytes to write; the position moves behind them.</summary>
    internal Span<byte> Take(int count)
    {
        var start = Position;
        var end = start + count;
        if (end > Bytes.Length) Array.Resize(ref Bytes, Math.Max(end, Math.Max(2 * Bytes.Length, SmallestGrowth)));
        Position = end;
        if (end > Length) Length = end;
        return Bytes.AsSpan(start, count);
    }

    /// <summary>Takes back the last bytes of what was taken but not written.</summary>
    internal void GiveBack(int count)
    {
        Position -= count;
        Length = Position;
    }

    /// <summary>The next bytes to read; the position moves behind them.</summary>
    internal ReadOnlySpan<byte> Pass(int count)
    {
        var start = Position;
        Position = start + count;
        return Bytes.AsSpan(start, count);
    }
}
