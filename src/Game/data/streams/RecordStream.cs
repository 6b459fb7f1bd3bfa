/*
 * Turns the bytes of a serialized list into an array of records. ReadList makes a reader for one
 * stream and borrows the object table; ReadRoot then walks the stream from front to back, where
 * ReadValue picks a method by the mark byte and is called again for nested values. Objects are
 * stored by id as they are met, and references wait as links, except for members whose text is
 * already known. After the end mark, ReadRoot settles the links in a fixed order. The reading
 * methods share the position "at", so each must consume exactly the bytes of its part.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace GameData;

/// <summary>
/// Reads a list of records from a stream in the MS-NRBF format, in one pass and without searching types by name: it only creates
/// the given kinds. Any fault in the stream throws an <see cref="InvalidDataException"/>.
/// </summary>
/// <remarks>
/// All tables are read once, while the client starts: too early for the runtime to have noticed which methods are hot, so
/// they say so themselves. That saves a third of the time.
/// </remarks>
public sealed class RecordStream
{
    // Limits, since a small stream can describe much more data than it contains.
    private const int LargestStream = 32 << 20;
    private const int MostRecords = 1 << 20;
    private const int MostEmptySlots = 1_000_000;
    private const int MostMembers = 1000;
    private const int DeepestNesting = 64;

    private readonly byte[] bytes;
    private readonly RecordKind[] kinds;
    private readonly StreamObjects objects;
    /// <summary>
    /// Class layouts by the id of the record that brought them; later records of the class name
    /// that id instead of repeating the layout.
    /// </summary>
    private readonly Dictionary<int, Shape> shapes = [];
    /// <summary>
    /// Lists stored directly inside a member. They wait until the end, since their items may be a
    /// reference to an array that comes later.
    /// </summary>
    private readonly List<(StreamRecord Target, int Column, ListRecord List)> innerLists = [];
    private Shape? lastShape;
    /// <summary>
    /// The next unread byte. Skips add to it without a check: one that passes the end shows at the
    /// next read, and there is one, since ReadRoot goes on until it has read an end mark.
    /// </summary>
    private int at;
    private int depth;
    private int records;
    /// <summary>
    /// A long, so that adding lengths can't overflow before the sum is compared with the limit.
    /// </summary>
    private long slots;

    private RecordStream(byte[] bytes, RecordKind[] kinds, StreamObjects objects) =>
        (this.bytes, this.kinds, this.objects) = (bytes, kinds, objects);

    private int Left => bytes.Length - at;

    /// <summary>The records of the root list. Records only refer to lists and texts, not to other records.</summary>
    public static T[] ReadList<T>(byte[] bytes, params RecordKind[] kinds) where T : StreamRecord
    {
        // Reading past the end, an unknown layout id or a wrong cast throw other exceptions deeper
        // down; the catch below turns them into the one that callers expect.
        try
        {
            // Comes before the object table is fetched, because that table's size grows with the
            // stream's length.
            if (bytes.Length > LargestStream) throw new InvalidDataException($"The stream has {bytes.Length} bytes.");
            using var objects = StreamObjects.For(bytes.Length);
            // The cast fails for a list of numbers, whose array is an int[] or float[]. Null
            // places and objects of another class fail in the loop below.
            var items = (object?[])new RecordStream(bytes, kinds, objects).ReadRoot().ToArray();
            var list = new T[items.Length];
            for (var i = 0; i < list.Length; i++)
                list[i] = items[i] as T ?? throw new InvalidDataException($"Place {i} of the list is no {typeof(T).Name}.");
            return list;
        }
        catch (Exception exception) when (exception is not (InvalidDataException or OutOfMemoryException))
        {
            throw new InvalidDataException("The stream is damaged: " + exception.Message, exception);
        }
    }

    /// <summary>
    /// Reads the header, then values up to the end mark, then settles the links. The returned list
    /// may still have spare places, which ReadList cuts off with ToArray.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private ListRecord ReadRoot()
    {
        if (Byte() != (byte)Mark.Header) throw new InvalidDataException("This is no record stream.");
        var rootId = Int();
        at += 4;
        if (Int() != 1 || Int() != 0) throw new InvalidDataException("The stream has an unknown version.");
        // The results of ReadValue are dropped here: reading stores the objects by id, and that is
        // how the links and the root find them.
        for (var mark = (Mark)Byte(); mark != Mark.End; mark = (Mark)Byte())
            if (mark != Mark.Library) ReadValue(mark);
            else SkipLibrary();

        // Lists must be complete before records get them as arrays.
        foreach (var link in objects.ArrayLinks)
        {
            var value = Resolve(link.Id);
            if (link.Target is string[] texts) texts[link.Place] = (string)value;
            else ((object[])link.Target)[link.Place] = value;
        }
        foreach (var link in objects.ListLinks)
        {
            var places = (Array)Resolve(link.Id);
            // The places are counted for each list, since each may have to copy them, even if several lists refer to the same
            // array.
            CountSlots(places.Length);
            ((ListRecord)link.Target).Set(link.Place, places);
        }
        // ToArray copies the items if the list has spare places, so an array place filled after
        // this step would be missing from the copy.
        foreach (var link in objects.RecordLinks) SetValue((StreamRecord)link.Target, link.Place, Resolve(link.Id));
        // By now these lists have their items, even those whose items were only a reference.
        foreach (var (target, column, list) in innerLists) target.Set(column, list.ToArray());
        return (ListRecord)Resolve(rootId);
    }

    /// <summary>
    /// Called only after the end mark, so a missing id is a fault and not an object yet to come.
    /// </summary>
    private object Resolve(int id) => objects.Find(id) ?? throw new InvalidDataException($"There is no object {id}.");

    /// <summary>
    /// Picks the overload of Set by the value's runtime type: a list goes in as its array, an
    /// enumeration as its number. A list must have its items by then.
    /// </summary>
    private static void SetValue(StreamRecord record, int column, object value)
    {
        switch (value)
        {
            case ListRecord list: record.Set(column, list.ToArray()); break;
            case EnumRecord one: record.Set(column, one.Value); break;
            case int number: record.Set(column, number); break;
            case float number: record.Set(column, number); break;
            default: record.Set(column, value); break;
        }
    }

    /// <summary>
    /// Reads the value that follows a mark, which the caller has already consumed. Texts, records
    /// and arrays are also stored by id; typed primitives have no id.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private object ReadValue(Mark mark)
    {
        switch (mark)
        {
            case Mark.Text:
                var textId = Int();
                var text = Text();
                objects.Add(textId, text);
                return text;
            case Mark.RecordLikeBefore:
                var (id, shapeId) = (Int(), Int());
                // Records of one class often follow each other, so the last layout is kept to save
                // the lookup.
                if (lastShape?.Id != shapeId) lastShape = shapes[shapeId];
                return ReadRecord(id, lastShape);
            case Mark.SystemRecord or Mark.Record:
                // The record's own id also serves as the id of its layout.
                var shape = ReadShape(hasLibrary: mark == Mark.Record);
                return ReadRecord(shape.Id, shape);
            case Mark.TypedPrimitive:
                var primitive = (Primitive)Byte();
                // The branches share no common type but object, so each value is boxed as it is: a
                // float stays a float and a whole number an int, which SetValue tells apart.
                return primitive switch
                {
                    Primitive.Text => Text(),
                    Primitive.Single => Float(),
                    _ => Whole(primitive),
                };
            case Mark.PrimitiveArray:
                // Arguments are evaluated from left to right, which is the order in the stream:
                // id, length, type.
                return ReadPrimitives(Int(), Int(), (Primitive)Byte());
            case Mark.ObjectArray:
                return ReadSlots(Int(), Int(), areTexts: false);
            case Mark.TextArray:
                return ReadSlots(Int(), Int(), areTexts: true);
            case Mark.Array:
                return ReadArray();
            default:
                throw new InvalidDataException($"A record of the kind {mark} at {at} cannot be read.");
        }
    }

    /// <summary>
    /// Reads a class layout and stores it for later records. The order is fixed: id, class name,
    /// count, all names, all member kinds, all type details, and the library's id if there is one.
    /// </summary>
    private Shape ReadShape(bool hasLibrary)
    {
        var id = Int();
        var name = Text();
        var count = Int();
        // As an unsigned number a negative count becomes huge, so one comparison rejects both
        // before anything is allocated.
        if ((uint)count > MostMembers) throw new InvalidDataException($"A class cannot have {count} members.");
        var names = new string[count];
        for (var i = 0; i < count; i++) names[i] = BareName(Text());
        var isList = name.StartsWith(ListRecord.ClassPrefix, StringComparison.Ordinal);
        // Lists match by prefix, as the element type follows in the name. Enumerations are known
        // by their single member, whatever their class name; other classes must be among the given
        // kinds.
        var kind = isList ? ListRecord.Kind
            : count == 1 && names[0] == EnumRecord.ValueName ? EnumRecord.Kind
            : Array.Find(kinds, k => k.ClassName == name)
                ?? throw new InvalidDataException($"The class \"{name}\" is not expected here.");
        var members = new Member[count];
        // A member without a column gets -1. It stays in the layout, since its bytes must still be
        // read past.
        for (var i = 0; i < count; i++) members[i] = new Member(kind.Find(names[i]), (MemberKind)Byte(), default);
        for (var i = 0; i < count; i++) members[i] = members[i] with { Primitive = ReadTypeDetail(members[i].Kind) };
        if (hasLibrary) at += 4;
        return shapes[id] = new Shape(id, kind, members);
    }

    /// <summary>The field's name: exporters name members after fields, inherited fields or properties.</summary>
    private static string BareName(string name)
    {
        // "Base+<Level>k__BackingField" becomes "Level". Without a plus, LastIndexOf gives -1 and
        // the name is kept from its start.
        name = name[(name.LastIndexOf('+') + 1)..];
        return name.StartsWith('<') ? name[1..name.IndexOf('>')] : name;
    }

    /// <summary>
    /// Consumes what follows a member kind: a type byte, a class name, or a class name and a
    /// library id. Texts, objects and their arrays have no detail. Only the type byte matters
    /// later.
    /// </summary>
    private Primitive ReadTypeDetail(MemberKind kind)
    {
        switch (kind)
        {
            case MemberKind.Primitive or MemberKind.PrimitiveArray:
                return (Primitive)Byte();
            case MemberKind.SystemClass:
                Text();
                break;
            case MemberKind.Class:
                Text();
                at += 4;
                break;
            case > MemberKind.PrimitiveArray:
                throw new InvalidDataException($"There is no member kind {(int)kind}.");
        }
        return default;
    }

    /// <summary>
    /// Creates a record and fills it in the layout's order. Primitive members are stored bare,
    /// without a mark; others go through ReadMember.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private StreamRecord ReadRecord(int id, Shape shape)
    {
        // A record without members takes only nine bytes, so the stream's size alone would allow
        // millions.
        if (++records > MostRecords) throw new InvalidDataException("The stream has too many records.");
        Enter();
        var record = shape.Kind.Create();
        // Stored before its members are read, so that a second object with this id is noticed even
        // inside them.
        objects.Add(id, record);
        foreach (ref readonly var member in shape.Members.AsSpan())
        {
            if (member.Kind != MemberKind.Primitive) ReadMember(record, member.Column);
            else if (member.Column < 0) Skip(member.Primitive);
            else if (member.Primitive == Primitive.Int32) record.Set(member.Column, Int());
            else if (member.Primitive == Primitive.Single) record.Set(member.Column, Float());
            else record.Set(member.Column, Whole(member.Primitive));
        }
        depth--;
        return record;
    }

    /// <summary>
    /// Reads a member that has a mark. Null leaves the column at its default, and library entries
    /// may come before the value.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void ReadMember(StreamRecord record, int column)
    {
        var mark = (Mark)Byte();
        while (mark == Mark.Library)
        {
            SkipLibrary();
            mark = (Mark)Byte();
        }
        if (mark == Mark.Null) return;
        if (mark != Mark.Reference)
        {
            // Read even without a column: the position must move on, and other places may refer to
            // objects inside.
            var value = ReadValue(mark);
            if (column < 0) return;
            if (value is ListRecord list) innerLists.Add((record, column, list));
            else SetValue(record, column, value);
            return;
        }
        var id = Int();
        if (column < 0) return;
        // A known text is complete and can be set at once. Other targets may be missing or
        // unfinished, so they become links; those of lists are kept apart because they are settled
        // before those of records.
        if (objects.Find(id) is string text) record.Set(column, text);
        else (record is ListRecord ? objects.ListLinks : objects.RecordLinks).Add(new StreamLink(record, column, id));
    }

    /// <summary>
    /// Reads the general array form and hands over to the method for its elements. The detail of a
    /// class array is read only to get past it.
    /// </summary>
    private Array ReadArray()
    {
        var id = Int();
        var form = Byte();
        var rank = Int();
        if (form > 1 || rank != 1) throw new InvalidDataException("Only arrays of one dimension are supported.");
        var length = Int();
        var kind = (MemberKind)Byte();
        var primitive = ReadTypeDetail(kind);
        return kind == MemberKind.Primitive
            ? ReadPrimitives(id, length, primitive)
            : ReadSlots(id, length, areTexts: kind == MemberKind.Text);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Array ReadPrimitives(int id, int length, Primitive primitive)
    {
        if (primitive is not (Primitive.Int32 or Primitive.Single))
            throw new InvalidDataException($"Arrays of {primitive} are not supported.");
        // Dividing what is left avoids an overflow: 1 << 30 numbers times 4 would wrap to 0 and
        // seem to fit.
        if ((uint)length > Left / 4) throw new InvalidDataException($"An array of {length} does not fit.");
        var source = bytes.AsSpan(at, length * 4);
        at += source.Length;
        Array array;
        if (primitive == Primitive.Int32)
        {
            var numbers = length == 0 ? [] : new int[length];
            // Copies the raw bytes, which relies on the machine being little-endian like the
            // stream.
            source.CopyTo(MemoryMarshal.AsBytes(numbers.AsSpan()));
            array = numbers;
        }
        else
        {
            var numbers = length == 0 ? [] : new float[length];
            source.CopyTo(MemoryMarshal.AsBytes(numbers.AsSpan()));
            array = numbers;
        }
        objects.Add(id, array);
        return array;
    }

    /// <summary>
    /// Reads an array whose places each have a mark, except that runs of nulls share one.
    /// References leave their place open until ReadRoot settles them.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Array ReadSlots(int id, int length, bool areTexts)
    {
        CountSlots(length);
        Enter();
        var texts = areTexts ? length == 0 ? [] : new string[length] : null;
        var values = areTexts ? null : new object[length];
        Array array = areTexts ? texts! : values!;
        objects.Add(id, array);
        // Null texts thus become empty ones. For objects "texts" is null, its span is empty and
        // nothing happens.
        texts.AsSpan().Fill("");
        for (var i = 0; i < length;)
        {
            var mark = (Mark)Byte();
            switch (mark)
            {
                case Mark.Library:
                    SkipLibrary();
                    break;
                case Mark.Reference:
                    objects.ArrayLinks.Add(new StreamLink(array, i++, Int()));
                    break;
                case Mark.Null:
                    i++;
                    break;
                case Mark.ShortNullRun or Mark.NullRun:
                    var run = mark == Mark.ShortNullRun ? Byte() : Int();
                    // A run below 1 would stop or reverse the loop. With 8 places and 5 filled, a
                    // run of 3 is the longest allowed and ends the array.
                    if (run < 1 || run > length - i) throw new InvalidDataException($"{run} empty places do not fit.");
                    i += run;
                    break;
                default:
                    var value = ReadValue(mark);
                    if (texts is not null) texts[i++] = (string)value;
                    else values![i++] = value;
                    break;
            }
        }
        depth--;
        return array;
    }

    /// <summary>
    /// Limits the total size of arrays. A filled place takes at least a byte of the stream; only empty ones cost nothing.
    /// </summary>
    private void CountSlots(int length)
    {
        // A stream of 1000 bytes may have 1,001,000 places in total.
        if (length < 0 || (slots += length) > bytes.Length + MostEmptySlots)
            throw new InvalidDataException($"An array of {length} does not fit.");
    }

    /// <summary>
    /// Nested values are read by recursion, and a stack overflow would end the process instead of
    /// throwing. Callers lower the depth again when they are done.
    /// </summary>
    private void Enter()
    {
        if (++depth > DeepestNesting) throw new InvalidDataException("The stream is nested too deeply.");
    }

    private void SkipLibrary()
    {
        at += 4;
        Text();
    }

    /// <summary>
    /// Moves past a primitive without a column. The kinds listed here are ones that Whole rejects;
    /// it reads the others, or throws.
    /// </summary>
    private void Skip(Primitive primitive)
    {
        switch (primitive)
        {
            case Primitive.Int64 or Primitive.UInt64 or Primitive.Double or Primitive.TimeSpan or Primitive.DateTime:
                at += 8;
                break;
            case Primitive.Single or Primitive.UInt32:
                at += 4;
                break;
            default:
                Whole(primitive);
                break;
        }
    }

    /// <summary>
    /// Widens small numbers to int. The bytes FE FF are -2 as Int16 and 65534 as UInt16.
    /// </summary>
    private int Whole(Primitive primitive) => primitive switch
    {
        Primitive.Int32 => Int(),
        Primitive.Boolean or Primitive.Byte => Byte(),
        Primitive.SByte => (sbyte)Byte(),
        Primitive.Int16 => (short)(Byte() | Byte() << 8),
        Primitive.UInt16 => Byte() | Byte() << 8,
        _ => throw new InvalidDataException($"A value of the kind {primitive} is not supported."),
    };

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private byte Byte() => bytes[at++];

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private int Int()
    {
        var value = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(at));
        at += 4;
        return value;
    }

    private float Float() => BitConverter.Int32BitsToSingle(Int());

    /// <summary>
    /// The length comes first, seven bits a byte, lowest first, and a set top bit means that more
    /// follow: AC 02 is 44 + (2 &lt;&lt; 7) = 300. A fifth byte must be the last.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private string Text()
    {
        var length = 0;
        for (var shift = 0; ; shift += 7)
        {
            var part = Byte();
            length |= (part & 0x7F) << shift;
            if (part < 0x80) break;
            if (shift == 28) throw new InvalidDataException("A text's length cannot be read.");
        }
        if ((uint)length > Left) throw new InvalidDataException($"A text of {length} bytes does not fit.");
        var text = Encoding.UTF8.GetString(bytes, at, length);
        at += length;
        return text;
    }

    /// <summary>A class in the stream, with the column for each stored member.</summary>
    private sealed record Shape(int Id, RecordKind Kind, Member[] Members);

    private readonly record struct Member(int Column, MemberKind Kind, Primitive Primitive);

    /// <summary>
    /// The numbers belong to the format. Casts from a byte are not checked, so unlisted values
    /// reach the default branch of ReadValue.
    /// </summary>
    private enum Mark : byte
    {
        Header = 0,
        RecordLikeBefore = 1,
        SystemRecord = 4,
        Record = 5,
        Text = 6,
        Array = 7,
        TypedPrimitive = 8,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        ShortNullRun = 13,
        NullRun = 14,
        PrimitiveArray = 15,
        ObjectArray = 16,
        TextArray = 17,
    }

    /// <summary>
    /// Counts from 0 in the format's order; ReadTypeDetail relies on PrimitiveArray being the last.
    /// </summary>
    private enum MemberKind : byte
    {
        Primitive,
        Text,
        Object,
        SystemClass,
        Class,
        ObjectArray,
        TextArray,
        PrimitiveArray,
    }

    private enum Primitive : byte
    {
        Boolean = 1,
        Byte = 2,
        Double = 6,
        Int16 = 7,
        Int32 = 8,
        Int64 = 9,
        SByte = 10,
        Single = 11,
        TimeSpan = 12,
        DateTime = 13,
        UInt16 = 14,
        UInt32 = 15,
        UInt64 = 16,
        Text = 18,
    }
}
