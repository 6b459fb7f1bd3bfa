using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Bytes in memory with one position, at which they are read or written; it grows as it is written.</summary>
public sealed class ByteStream
{
    private const int SmallestGrowth = 256;

    internal byte[] Bytes;
    internal int Position;

    /// <summary>Where the readable bytes end.</summary>
    private int _end;

    public ByteStream() => Bytes = [];

    /// <summary>Reads the given bytes.</summary>
    public ByteStream(byte[] bytes)
    {
        Bytes = bytes;
        _end = bytes.Length;
    }

    public int Remaining => _end - Position;

    /// <summary>What has been written since the last <see cref="Clear"/>.</summary>
    public ReadOnlySpan<byte> Written => Bytes.AsSpan(0, Position);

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
        _end = start + count;
    }

    /// <summary>Forgets what was written and keeps the memory.</summary>
    public void Clear()
    {
        Position = 0;
        _end = 0;
    }

    /// <summary>Room for the next bytes to write; the position moves behind them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Span<byte> Take(int count)
    {
        var start = Position;
        var end = start + count;
        if (end > Bytes.Length) Grow(end);
        Position = end;
        return Bytes.AsSpan(start, count);
    }

    /// <summary>The next bytes to read; the position moves behind them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal ReadOnlySpan<byte> Pass(int count)
    {
        var start = Position;
        Position = start + count;
        return Bytes.AsSpan(start, count);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void Grow(int size) => Array.Resize(ref Bytes, Math.Max(size, Math.Max(2 * Bytes.Length, SmallestGrowth)));
}
