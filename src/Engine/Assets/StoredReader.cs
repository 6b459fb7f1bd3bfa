/*
 * Fills fields from a binary stream in the order of the visit. The names aren't compared with
 * anything, so the visit must follow the order in which StoredWriter wrote the fields. Values and
 * blocks are copied as raw memory, links are resolved by the `find` callback, and item counts pass
 * through ReadCount before they are used.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Reads data of <see cref="StoredWriter"/>. Sizes are compared with the remaining bytes, so that damaged data throws.
/// </summary>
public sealed class StoredReader(BinaryReader input, Func<string, Type, Destroyable?> find) : StoredVisitor
{
    private const int DeepestNesting = 200;

    private int depth;

    public override bool Sets => true;

    public override void Value<T>(string name, ref T value) =>
        Fill(MemoryMarshal.AsBytes(new Span<T>(ref value)));

    public override void Text(string name, ref string? text) => text = input.ReadBoolean() ? input.ReadString() : null;

    public override void Link<T>(string name, ref T? target) where T : class
    {
        var address = input.ReadString();
        // An empty address stands for null, and a found object that is no T becomes null too.
        target = address.Length == 0 ? null : find(address, typeof(T)) as T;
    }

    public override void Block<T>(string name, ref T[]? values)
    {
        // The stored number is the length plus one: 0 gives -1 and so null, 1 an empty array.
        var count = ReadCount(Unsafe.SizeOf<T>(), 1);
        values = count < 0 ? null : new T[count];
        Fill(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    protected override int EnterItems(string name, int count, bool isList)
    {
        if (++depth > DeepestNesting) throw new InvalidDataException("The records lie too deep in each other.");
        return ReadCount(0, 0);
    }

    protected override void LeaveItems() => depth--;

    private int ReadCount(int itemSize, int offset)
    {
        var count = input.Read7BitEncodedInt() - offset;
        var left = input.BaseStream.Length - input.BaseStream.Position;
        // Checked before the caller allocates: 5 items of 4 bytes need 20 remaining bytes. With an
        // item size of 0, at least one byte per item is required.
        if (count < -offset || (long)count * Math.Max(itemSize, 1) > left)
            throw new InvalidDataException($"{count} items do not fit.");
        return count;
    }

    private void Fill(Span<byte> bytes) => input.BaseStream.ReadExactly(bytes);
}
