/*
 * Duplicates stored fields by visiting the original to record them and then the copy to play them
 * back. Unmanaged values go into a byte buffer, everything else into a list of references, each
 * with its own position. Nothing is labelled, so both visits must make the same calls in the same
 * order. Pairs must be registered before the copying that needs them, and they last until cleared.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Copies stored fields from an original to its copy: one visit records them, the next one writes them in the same order.
/// </summary>
internal sealed class CopyTape : StoredVisitor
{
    private readonly List<object?> references = [];
    private readonly Dictionary<Destroyable, Destroyable> copies = [];
    private byte[] bytes = new byte[1024];
    private int byteAt, referenceAt;
    private bool playing;

    public override bool Sets => playing;

    /// <summary>From now on, references to the original are replaced by references to its copy.</summary>
    public void Pair(Destroyable original, Destroyable copy) => copies[original] = copy;

    public void Copy(IStored original, IStored copy)
    {
        Rewind(play: false);
        original.VisitStored(this);
        Rewind(play: true);
        copy.VisitStored(this);
    }

    public void Clear()
    {
        references.Clear();
        copies.Clear();
    }

    public override void Value<T>(string name, ref T value)
    {
        var size = Unsafe.SizeOf<T>();
        if (playing)
        {
            value = Unsafe.ReadUnaligned<T>(ref bytes[byteAt]);
        }
        else
        {
            // With 1020 of 1024 bytes used, an 8-byte value doubles the buffer to 2048.
            if (byteAt + size > bytes.Length) System.Array.Resize(ref bytes, Math.Max(bytes.Length * 2, byteAt + size));
            Unsafe.WriteUnaligned(ref bytes[byteAt], value);
        }
        byteAt += size;
    }

    public override void Text(string name, ref string? text)
    {
        if (playing) text = (string?)references[referenceAt++];
        else references.Add(text);
    }

    public override void Link<T>(string name, ref T? target) where T : class
    {
        if (!playing)
        {
            references.Add(target);
            return;
        }
        var original = (T?)references[referenceAt++];
        // A target without a registered copy stays shared with the original.
        target = original is not null && copies.TryGetValue(original, out var copy) ? (T)copy : original;
    }

    public override void Block<T>(string name, ref T[]? values)
    {
        // Cloned on playback, so that the copy doesn't share its array with the original; null
        // stays null.
        if (playing) values = (T[]?)((T[]?)references[referenceAt++])?.Clone();
        else references.Add(values);
    }

    protected override int EnterItems(string name, int count, bool isList)
    {
        // On playback this replaces the copy's own count with the recorded one.
        Value(name, ref count);
        return count;
    }

    protected override void LeaveItems() { }

    private void Rewind(bool play)
    {
        playing = play;
        byteAt = referenceAt = 0;
        // Playback still needs the recorded references; old bytes are simply overwritten.
        if (!play) references.Clear();
    }
}
