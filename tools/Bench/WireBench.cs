/*
 * Fills one message of each kind with random values, copies it into a class that MemoryPack can
 * handle, and times both codecs on equal content. Each Kind holds four delegates, which Compare
 * picks by direction and runs in turn. The times and allocations of the kinds are then weighted by
 * their share in the mix, and the result of MemoryPack sets the aim for the codec's own.
 */
using Client;
using MemoryPack;

namespace Bench;

/// <summary>
/// The wire codec compared with MemoryPack, which encodes the same values in a format of its own. Each kind of message is
/// measured alone; the aims are for their mix in a fight.
/// </summary>
internal static class WireBench
{
    private const int Rounds = 301;

    public static void Run(Figures figures)
    {
        Kind[] kinds =
        [
            new Kind<FightMoveTos>("a step", 60, m_fight_move_tos.Class),
            new Kind<FightHitToc>("hits", 30, m_fight_hit_toc.Class),
            new Kind<ClientLoginTos>("a login", 2, m_client_login_tos.Class),
            new Kind<FightStartToc>("a fight's start", 1, m_fight_start_toc.Class),
        ];
        Compare(figures, "encode", kinds, kind => kind.Encode, kind => kind.EncodeCopy);
        Compare(figures, "decode", kinds, kind => kind.Decode, kind => kind.DecodeCopy);
    }

    private static void Compare(
        Figures figures, string verb, Kind[] kinds, Func<Kind, Func<object?>> ours, Func<Kind, Func<object?>> theirs)
    {
        double ourTime = 0, theirTime = 0, ourBytes = 0, theirBytes = 0;
        // The shares add up to 93, so a step weighs 60 / 93, about 65%, and hits about 32%.
        double messages = kinds.Sum(kind => kind.Share);
        foreach (var kind in kinds)
        {
            var (own, other) = (ours(kind), theirs(kind));
            // Each timed run handles about 100,000 bytes, so short messages are repeated more
            // often. A message must have between 1 and 100,000 bytes, or there would be no valid
            // count.
            var count = 100_000 / kind.Bytes.Length;
            var times = Figures.Compare(Rounds, () => Repeat(own, count), () => Repeat(other, count));
            // Turns milliseconds a run into nanoseconds a message: at 40 bytes the count is 2500
            // and the factor 400, so a run of 0.5 ms means 200 ns.
            var nanoseconds = 1e6 / count;
            figures.Add($"{verb} {kind.Name} ({kind.Bytes.Length} bytes)", times[0] * nanoseconds, "ns");
            figures.Add("  MemoryPack", times[1] * nanoseconds, "ns");
            var share = kind.Share / messages;
            ourTime += share * times[0] * nanoseconds;
            theirTime += share * times[1] * nanoseconds;
            ourBytes += share * Allocated(own);
            theirBytes += share * Allocated(other);
        }

        // The aim is relative: at most one and a half times MemoryPack's time on the same machine
        // in the same run.
        figures.Add($"{verb} one message of the mix", ourTime, "ns", 1.5 * theirTime);
        figures.Add("  MemoryPack", theirTime, "ns");
        // MemoryPack allocates nothing but the result, and the objects are the same size.
        figures.Add("  allocated", ourBytes, "bytes", theirBytes);
        figures.Add("  MemoryPack", theirBytes, "bytes");
    }

    /// <summary>One message, and how both codecs encode and decode it.</summary>
    private abstract class Kind(string name, int share)
    {
        public string Name { get; } = name;

        /// <summary>How often it comes in the mix.</summary>
        public int Share { get; } = share;

        public byte[] Bytes { get; protected init; } = [];
        public Func<object?> Encode { get; protected init; } = () => null;
        public Func<object?> EncodeCopy { get; protected init; } = () => null;
        public Func<object?> Decode { get; protected init; } = () => null;
        public Func<object?> DecodeCopy { get; protected init; } = () => null;
    }

    private sealed class Kind<TCopy> : Kind
    {
        public Kind(string name, int share, MessageClass type) : base(name, share)
        {
            // The fixed seed gives the same values and sizes in every run, which keeps figures
            // comparable.
            var message = Fill(type, new Random(1));
            var copy = (TCopy)Copy(message, typeof(TCopy));
            var codec = new CProto();
            // Both streams are kept between calls, so their buffers don't count as garbage of each
            // message.
            var (written, read) = (new ByteStream(), new ByteStream());
            Encode = () =>
            {
                written.Clear();
                CProto.EncodeProto(written, message);
                // The bytes are copied to a new array because MemoryPack returns one too; thus
                // both sides pay for their result.
                return written.Written.ToArray();
            };
            EncodeCopy = () => MemoryPackSerializer.Serialize(copy);
            // Encode and EncodeCopy must be set before this point, since their first results are
            // the input for decoding.
            var bytes = (byte[])Encode()!;
            var copyBytes = (byte[])EncodeCopy()!;
            Bytes = bytes;
            Decode = () =>
            {
                // The stream is opened anew each time, so that every call reads from the first
                // byte.
                read.Open(bytes, 0, bytes.Length);
                return codec.DecodeProto(read, type);
            };
            DecodeCopy = () => MemoryPackSerializer.Deserialize<TCopy>(copyBytes);
        }
    }

    private static void Repeat(Func<object?> action, int count)
    {
        for (var i = 0; i < count; i++) action();
    }

    private static long Allocated(Func<object?> action)
    {
        // The first call isn't counted, because it may allocate things that are kept for later
        // calls.
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>An object with every field set; arrays have one to six elements, texts are names of people or devices.</summary>
    private static IWireObject Fill(MessageClass type, Random random)
    {
        var filled = type.Create();
        foreach (var field in type.Fields)
        {
            // Arrays are tested first, since the form of an array field is that of its elements
            // and would match a branch below.
            if (field.IsArray) field.In<object>(filled) = FilledArray(field, random);
            else if (field.Form == FieldForm.Record) field.In<object>(filled) = Fill(field.Record!, random);
            else if (field.Form == FieldForm.Bool) field.In<bool>(filled) = true;
            else if (field.Form == FieldForm.Int32) field.In<int>(filled) = random.Next();
            else if (field.Form == FieldForm.Int64) field.In<long>(filled) = random.NextInt64();
            else if (field.Form == FieldForm.Float32) field.In<float>(filled) = random.NextSingle();
            else if (field.Name.Contains("name")) field.In<string>(filled) = "青石镇客" + random.Next(100);
            else field.In<string>(filled) = "device " + random.Next();
        }
        return filled;
    }

    private static Array FilledArray(MessageField field, Random random)
    {
        var length = random.Next(1, 7);
        if (field.Form == FieldForm.Int32) return Enumerable.Range(0, length).Select(_ => random.Next()).ToArray();
        if (field.Form == FieldForm.Float32) return Enumerable.Range(0, length).Select(_ => random.NextSingle()).ToArray();
        // Any other array must consist of records, since the record class creates it.
        var records = field.Record!.CreateArray(length);
        for (var i = 0; i < length; i++) records[i] = Fill(field.Record, random);
        return records;
    }

    /// <summary>
    /// Goes by the fields of the target and finds each by name in the source. A target field
    /// unknown to the source throws, while a source field missing in the target is silently left
    /// out.
    /// </summary>
    private static object Copy(object from, Type to)
    {
        var copy = Activator.CreateInstance(to)!;
        foreach (var field in to.GetFields())
        {
            field.SetValue(copy, Convert(from.GetType().GetField(field.Name)!.GetValue(from), field.FieldType));
        }
        return copy;
    }

    private static object? Convert(object? value, Type to)
    {
        // Null and values of the right type are passed on as they are, so an int[] is shared by
        // message and copy. A p_damage[] isn't a Damage[], so it is rebuilt element by element,
        // and a single record goes back to Copy.
        if (value == null || to.IsInstanceOfType(value)) return value;
        if (value is not Array array) return Copy(value, to);
        var copies = Array.CreateInstance(to.GetElementType()!, array.Length);
        for (var i = 0; i < copies.Length; i++) copies.SetValue(Copy(array.GetValue(i)!, to.GetElementType()!), i);
        return copies;
    }
}
