using System.Buffers.Binary;
using Engine;

/// <summary>
/// Records what the main server sends and plays it back at the same pace, as if the server sent it again. A developer creates
/// one and calls its steps.
/// </summary>
public sealed class MsgRecoder(string filePath)
{
    private const byte Received = 0;
    private const int HeadSize = sizeof(float) + sizeof(byte) + sizeof(ushort);

    private readonly Queue<(float Time, byte[] Package)> allPackage = [];
    private FileStream? recordsStream;
    private float startTime;

    public bool isRecording { get; private set; }

    public bool isPlaying { get; private set; }

    /// <summary>Seconds by which everything is played earlier.</summary>
    public float skipTime { get; set; }

    private static ProtoLayer Layer => NetAppLayer.Instance.proto;

    private float Elapsed => Clock.RealTime - startTime;

    /// <summary>Begins the file anew.</summary>
    public void StartRecording()
    {
        recordsStream?.Dispose();
        recordsStream = File.Create(filePath);
        startTime = Clock.RealTime;
        isRecording = true;
        Layer.packageCB = Record;
    }

    public void StopRecording()
    {
        isRecording = false;
        Layer.packageCB = null;
        recordsStream?.Dispose();
        recordsStream = null;
    }

    public void StartPlaying()
    {
        Load();
        isPlaying = true;
        startTime = Clock.RealTime;
        Layer.customReceiver = Release;
    }

    public void StopPlaying()
    {
        isPlaying = false;
        Layer.customReceiver = null;
        allPackage.Clear();
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (isPlaying) NetAppLayer.GetInstance()?.ProcessToc();
    }

    private void Record(byte[] package, bool isOutgoing)
    {
        if (isOutgoing) return;
        GameLogManager.Instance.Log(GameLogDefine.Default, $"MsgRecoder recieve  bytes at Time {Elapsed}");
        Span<byte> head = stackalloc byte[HeadSize];
        BinaryPrimitives.WriteSingleLittleEndian(head, Elapsed);
        head[sizeof(float)] = Received;
        BinaryPrimitives.WriteUInt16LittleEndian(head[^sizeof(ushort)..], (ushort)package.Length);
        recordsStream!.Write(head);
        recordsStream.Write(package);
    }

    /// <summary>A record that the end of the file cuts short is left out.</summary>
    private void Load()
    {
        allPackage.Clear();
        ReadOnlySpan<byte> rest = File.ReadAllBytes(filePath);
        while (rest.Length >= HeadSize)
        {
            var length = BinaryPrimitives.ReadUInt16LittleEndian(rest[(HeadSize - sizeof(ushort))..]);
            if (HeadSize + length > rest.Length) return;
            if (rest[sizeof(float)] == Received)
                allPackage.Enqueue((BinaryPrimitives.ReadSingleLittleEndian(rest), rest.Slice(HeadSize, length).ToArray()));
            rest = rest[(HeadSize + length)..];
        }
    }

    private byte[]? Release() =>
        allPackage.TryPeek(out var next) && next.Time <= Elapsed + skipTime ? allPackage.Dequeue().Package : null;
}
