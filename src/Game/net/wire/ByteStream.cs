using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Bytes in memory with a position for reading and writing; the memory grows when needed.</summary>
public sealed class ByteStream
{
    private const int SmallestGrowth = 256;

    internal byte[] Bytes;
    internal int Position;

    /// <summary>The end of the readable bytes.</summary>
    private int _end;

    public ByteStream() => Bytes = [];

    /// <summary>A stream that reads the given bytes.</summary>
    public ByteStream(byte[] bytes)
    {
        Bytes = bytes;
        _end = bytes.Length;
    }

    public int Remaining => _end - Position;

    /// <summary>What has been written since the last <see cref="Clear"/>.</summary>
    public ReadOnlySpan<byte> Written => Bytes.AsSpan(0, Position);

    /// <summary>Reads a part of another buffer without copying it.</summary>
    public void Open(byte[] bytes, int start, int count)
    {
        if ((uint)start > (uint)bytes.Length || (uint)count > (uint)(bytes.Length - start))
        {
            throw new ArgumentOutOfRangeException(nameof(count));
        }

        // It is mostly the same buffer as before, and storing a reference costs more than comparing.
        if (Bytes != bytes) Bytes = bytes;
        Position = start;
        _end = start + count;
    }

    /// <summary>Removes the content but keeps the memory.</summary>
    public void Clear()
    {
        Position = 0;
        _end = 0;
    }

    /// <summary>Reserves the next bytes for writing and moves the position behind them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Span<byte> Take(int count)
    {
        var start = Position;
        var end = start + count;
        if (end > Bytes.Length) Grow(end);
        Position = end;
        return Bytes.AsSpan(start, count);
    }

    /// <summary>Returns the next bytes for reading and moves the position behind them.</summary>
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
