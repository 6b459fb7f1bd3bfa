/*
 * Writes visited fields to a binary stream without their names, so a reader has to visit the same
 * fields in the same order. Texts, links and blocks each have their own mark for null.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes stored fields as bytes, in the order of the visit. <see cref="StoredReader"/> reads them.</summary>
public sealed class StoredWriter(BinaryWriter output, Func<Destroyable, string> addressOf) : StoredVisitor
{
    public override bool Sets => false;

    public override void Value<T>(string name, ref T value) => output.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    public override void Text(string name, ref string? text)
    {
        output.Write(text is not null);
        if (text is not null) output.Write(text);
    }

    public override void Link<T>(string name, ref T? target) where T : class =>
        output.Write(target is null ? "" : addressOf(target));

    public override void Block<T>(string name, ref T[]? values)
    {
        // The length plus one is stored, so that null (0) differs from an empty array (1); three
        // items give 4.
        output.Write7BitEncodedInt(values is null ? 0 : values.Length + 1);
        // A null array gives an empty span, so nothing follows its 0.
        output.Write(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    protected override int EnterItems(string name, int count, bool isList)
    {
        output.Write7BitEncodedInt(count);
        return count;
    }

    protected override void LeaveItems() { }
}
