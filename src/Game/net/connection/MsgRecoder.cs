using System.Buffers.Binary;
using System.Globalization;

/// <summary>
/// Records the main server's messages and plays them back at the same speed, as if the server sent them again. A developer
/// creates an instance and calls its methods. It can't record and play at the same time, since there is one file and one clock.
/// </summary>
public sealed class MsgRecoder(string filePath)
{
    private const byte Received = 0;
    private const int HeadSize = sizeof(float) + sizeof(byte) + sizeof(ushort);

    private readonly Queue<(float Time, byte[] Package)> allPackage = [];
    private FileStream? recordsStream;
    private double startTime;

    /// <summary>
    /// The text in the menu's input field, and the time it stands for; the text is kept, so that an incomplete number stays as
    /// typed.
    /// </summary>
    private (string Text, float Time) typed = ("", float.NaN);

    public bool isRecording { get; private set; }

    public bool isPlaying { get; private set; }

    /// <summary>Seconds by which playing is ahead of the recording.</summary>
    public float skipTime { get; set; }

    private static ProtoLayer Layer => NetAppLayer.Instance.proto;

    private float Elapsed => (float)(Clock.RealTime - startTime);

    /// <summary>Starts recording and replaces the file.</summary>
    public void StartRecording()
    {
        if (isRecording) StopRecording();
        if (isPlaying) StopPlaying();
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
        if (isRecording) StopRecording();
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

    /// <summary>Called once a frame.</summary>
    public void Update()
    {
        if (isPlaying) NetAppLayer.GetInstance()?.ProcessToc();
    }

    /// <summary>Draws the buttons; called once a frame in the owner's <see cref="Component.OnToolGui"/>.</summary>
    public void DrawMenu()
    {
        var style = new ToolStyle { Height = Screen.Height * 0.1f };
        if (isRecording)
        {
            if (ToolGui.Button("StopRecording", style)) StopRecording();
            ToolGui.Label($"Rcording: {NumberText.Of(Elapsed)}s", style);
        }
        else if (ToolGui.Button("StartRecording", style)) StartRecording();

        if (typed.Time != skipTime) typed = (NumberText.Of(skipTime, "0.00"), skipTime);
        typed.Text = ToolGui.TextField(typed.Text, style);
        if (float.TryParse(typed.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var time) && float.IsFinite(time))
            skipTime = typed.Time = time;

        if (isPlaying)
        {
            if (ToolGui.Button("StopPlaying", style)) StopPlaying();
            ToolGui.Label($"Playing: {NumberText.Of(Elapsed)}s", style);
        }
        else if (ToolGui.Button("StartPlaying", style)) StartPlaying();
    }

    private void Record(byte[] package, bool isOutgoing)
    {
        if (isOutgoing) return;
        GameLogManager.Instance.Log(GameLogDefine.Default, $"MsgRecoder recieve  bytes at Time {NumberText.Of(Elapsed)}");
        Span<byte> head = stackalloc byte[HeadSize];
        BinaryPrimitives.WriteSingleLittleEndian(head, Elapsed);
        head[sizeof(float)] = Received;
        BinaryPrimitives.WriteUInt16LittleEndian(head[^sizeof(ushort)..], (ushort)package.Length);
        recordsStream!.Write(head);
        recordsStream.Write(package);
    }

    /// <summary>Reads the file; an incomplete record at its end is left out.</summary>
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
