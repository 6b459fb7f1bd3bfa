using System.Diagnostics;
using Client;
using MemoryPack;

namespace Bench;

/// <summary>The wire codec beside MemoryPack, which moves the same values in a format of its own.</summary>
internal static class WireBench
{
    private const int Rounds = 301;
    private const double AimedRatio = 1.5;

    public static void Run(Figures figures)
    {
        Compare<FightMoveTos>(figures, "a step", m_fight_move_tos.Class, 4_000);
        Compare<FightHitToc>(figures, "hits", m_fight_hit_toc.Class, 1_000);
        Compare<ClientLoginTos>(figures, "a login", m_client_login_tos.Class, 300);
        Compare<FightStartToc>(figures, "a fight's start", m_fight_start_toc.Class, 40);
    }

    private static void Compare<TCopy>(Figures figures, string what, MessageClass type, int count)
    {
        var random = new Random(1);
        var message = Fill(type, random);
        var copy = (TCopy)Copy(message, typeof(TCopy));
        var codec = new CProto();
        var stream = new ByteStream();
        var bytes = Encode(message);
        var copyBytes = MemoryPackSerializer.Serialize(copy);

        Report("encode", () => Encode(message), () => MemoryPackSerializer.Serialize(copy));
        Report("decode", () => Decode(), () => MemoryPackSerializer.Deserialize<TCopy>(copyBytes));

        byte[] Encode(IWireObject value)
        {
            stream.Clear();
            CProto.EncodeProto(stream, value);
            return stream.Written.ToArray();
        }

        IWireObject Decode()
        {
            var source = _source;
            source.Open(bytes, 0, bytes.Length);
            return codec.DecodeProto(source, type);
        }

        void Report(string verb, Func<object?> ours, Func<object?> theirs)
        {
            WarmUp(ours, theirs);
            var times = Figures.Compare(Rounds, () => Repeat(ours, count), () => Repeat(theirs, count));
            var nanoseconds = 1e6 / count;
            var title = $"{verb} {what} ({bytes.Length} bytes)";
            figures.Add(title, times[0] * nanoseconds, "ns");
            figures.Add("  MemoryPack", times[1] * nanoseconds, "ns");
            figures.Add("  ratio", times[0] / times[1], "times", AimedRatio);
            figures.Add("  allocated", Allocated(ours), "bytes", Allocated(theirs));
        }
    }

    private static readonly ByteStream _source = new();

    /// <summary>Both sides run until the runtime has compiled them for good.</summary>
    private static void WarmUp(params Func<object?>[] actions)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < 0.6)
        {
            foreach (var action in actions) Repeat(action, 100);
        }
    }

    private static void Repeat(Func<object?> action, int count)
    {
        for (var i = 0; i < count; i++) action();
    }

    private static long Allocated(Func<object?> action)
    {
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>An object with every field set, arrays of one to six elements, and texts like those of names and devices.</summary>
    private static IWireObject Fill(MessageClass type, Random random)
    {
        var filled = type.Create();
        foreach (var field in type.Fields)
        {
            if (field.IsArray)
            {
                var length = random.Next(1, 7);
                switch (field.Form)
                {
                    case FieldForm.Int32: field.In<int[]>(filled) = [.. Enumerable.Range(0, length).Select(_ => random.Next())]; break;
                    case FieldForm.Float32: field.In<float[]>(filled) = [.. Enumerable.Range(0, length).Select(_ => random.NextSingle())]; break;
                    case FieldForm.Record:
                        var records = field.Record!.CreateArray(length);
                        for (var i = 0; i < length; i++) records[i] = Fill(field.Record, random);
                        field.In<object>(filled) = records;
                        break;
                    default: throw new NotSupportedException(field.Name);
                }
                continue;
            }
            switch (field.Form)
            {
                case FieldForm.Bool: field.In<bool>(filled) = true; break;
                case FieldForm.Int32: field.In<int>(filled) = random.Next(); break;
                case FieldForm.Int64: field.In<long>(filled) = random.NextInt64(); break;
                case FieldForm.Float32: field.In<float>(filled) = random.NextSingle(); break;
                case FieldForm.String: field.In<string>(filled) = field.Name.Contains("name") ? "青石镇客" + random.Next(100) : "device " + random.Next(); break;
                case FieldForm.Record: field.In<object>(filled) = Fill(field.Record!, random); break;
                default: throw new NotSupportedException(field.Name);
            }
        }
        return filled;
    }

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
        if (value == null || to.IsInstanceOfType(value)) return value;
        if (value is not Array array) return Copy(value, to);
        var copies = Array.CreateInstance(to.GetElementType()!, array.Length);
        for (var i = 0; i < copies.Length; i++) copies.SetValue(Copy(array.GetValue(i)!, to.GetElementType()!), i);
        return copies;
    }
}
