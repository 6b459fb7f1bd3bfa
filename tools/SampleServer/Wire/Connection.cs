using System.Buffers.Binary;
using System.Diagnostics;
using System.Net.Sockets;
using System.Threading.Channels;

namespace SampleServer;

/// <summary>One TCP connection: reads and writes whole frames. `Session` knows what they mean.</summary>
internal sealed class Connection : IDisposable
{
    /// <summary>A client that leaves so many frames unread is cut off.</summary>
    private const int MostWaitingFrames = 10_000;

    /// <summary>
    /// A game sends some twenty frames a second, and more only after a lost connection. A client that sends more has to wait, or
    /// the others would get more messages than they can read, and lose their connections.
    /// </summary>
    private const int MostFramesInSecond = 100;

    private readonly NetworkStream stream;
    private readonly Channel<byte[]> waiting = Channel.CreateBounded<byte[]>(MostWaitingFrames);
    private readonly Task writing;
    private long secondBegan;
    private int framesInSecond;

    public Connection(Socket socket)
    {
        socket.NoDelay = true;
        stream = new NetworkStream(socket, ownsSocket: true);
        writing = Write();
    }

    /// <summary>The masked payload of the next frame with its checksum behind it; null when the client has closed.</summary>
    public async Task<byte[]?> ReadFrame()
    {
        await Pace();
        var head = new byte[2];
        if (await stream.ReadAtLeastAsync(head, head.Length, throwOnEndOfStream: false) < head.Length) return null;
        var frame = new byte[BinaryPrimitives.ReadUInt16BigEndian(head)];
        return await stream.ReadAtLeastAsync(frame, frame.Length, throwOnEndOfStream: false) < frame.Length ? null : frame;
    }

    public void Send(byte[] frame)
    {
        if (!waiting.Writer.TryWrite(frame)) Dispose();
    }

    /// <summary>Closes once everything was written.</summary>
    public async Task Finish()
    {
        waiting.Writer.TryComplete();
        await writing;
        Dispose();
    }

    /// <summary>Cuts the connection at once.</summary>
    public void Dispose()
    {
        waiting.Writer.TryComplete();
        stream.Dispose();
    }

    private async Task Pace()
    {
        var left = TimeSpan.FromSeconds(1) - Stopwatch.GetElapsedTime(secondBegan);
        if (left > TimeSpan.Zero && framesInSecond++ < MostFramesInSecond) return;
        if (left > TimeSpan.Zero) await Task.Delay(left);
        (secondBegan, framesInSecond) = (Stopwatch.GetTimestamp(), 1);
    }

    private async Task Write()
    {
        try
        {
            await foreach (var frame in waiting.Reader.ReadAllAsync()) await stream.WriteAsync(frame);
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            Dispose();
        }
    }
}
