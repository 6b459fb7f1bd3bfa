/*
 * Compares the game's JSON reader with System.Text.Json on one generated text. Four actions are
 * timed together: each reader alone, and each followed by a walk that touches all values, since a
 * reader might put off work until a value is asked for. The times come back in the order of the
 * actions, and those of System.Text.Json serve as the aims for the game's reader.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;
using GameBase.UtilsExt;

namespace Bench;

/// <summary>Reads a text like the game's fight data, alone and with a walk over every value in it.</summary>
internal static class JsonBench
{
    public static void Run(Figures figures)
    {
        var text = FightData(length: 1_000_000);
        var last = TakeMemory();
        object? kept = null;
        var sum = 0.0;
        var times = Figures.Compare(
            101,
            () => kept = new JsonNode(Json.Deserialize(text)),
            () =>
            {
                // Disposed within the round, so giving back its buffers is part of the time. The
                // reference kept outside is to a closed document and must not be read.
                using var document = JsonDocument.Parse(text);
                kept = document;
            },
            () => sum += Walk(new JsonNode(Json.Deserialize(text))),
            () =>
            {
                using var document = JsonDocument.Parse(text);
                sum += Walk(document.RootElement);
            });
        GC.KeepAlive(kept);
        // Without this the array could be collected during the rounds, and the memory before it
        // could go back to the system.
        GC.KeepAlive(last);
        // The aim is relative: the game's reader may take at most as long as System.Text.Json did
        // in the same run.
        figures.Add("JSON: 1 MB read", times[0], "ms", aimAtMost: times[1]);
        figures.Add("JSON: 1 MB read by System.Text.Json", times[1], "ms");
        figures.Add("JSON: 1 MB read and every value used", times[2], "ms", aimAtMost: times[3]);
        figures.Add("JSON: 1 MB read and every value used by System.Text.Json", times[3], "ms");
    }

    /// <summary>
    /// Takes memory for large arrays from the system, and returns an array behind it that keeps it from going back. Otherwise the
    /// system would hand out new pages in some of the rounds, which takes longer than the reading.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static byte[] TakeMemory()
    {
        // Writing to the array makes the system really provide its pages. It is garbage at once,
        // which leaves its room free for the rounds.
        new byte[24_000_000].AsSpan().Fill(1);
        // Over 85,000 bytes, so it too lies among the large objects.
        return new byte[100_000];
    }

    /// <summary>
    /// Yields the same text on every run, because the seed is fixed. It ends with the first record
    /// that reaches the length, so it is slightly longer than asked.
    /// </summary>
    private static string FightData(int length)
    {
        var builder = new StringBuilder("[");
        var random = new Random(1);
        while (builder.Length < length)
        {
            // More than the opening bracket means that a record came before.
            if (builder.Length > 1) builder.Append(',');
            // With three dollar signs only triple braces insert a value; the others are JSON. The
            // \n stays as two characters, so the readers have an escape to resolve. The invariant
            // culture keeps commas out of the fractions.
            builder.Append(CultureInfo.InvariantCulture, $$$"""
                {"id":{{{random.Next(100000)}}},"name":"技能{{{random.Next(1000)}}}","time":{{{random.NextDouble() * 10:F3}}},"isLoop":false,
                "args":["ActionNode",{{{random.Next(10)}}},true],"pos":[{{{random.NextDouble():F4}}}, 0.0000, -{{{random.NextDouble():F4}}}],
                "effect":{"path":"effect/hero/attack_{{{random.Next(100)}}}","bone":"Bip001 R Hand","scale":1,"tip":"a\nb"}}
                """);
        }
        return builder.Append(']').ToString();
    }

    /// <summary>
    /// Adds up lengths of keys and texts and the values of numbers, so that each value has to be
    /// produced.
    /// </summary>
    private static double Walk(JsonNode node)
    {
        var sum = 0.0;
        switch (node.type)
        {
            case NodeType.DICT:
                foreach (var (key, child) in node.toDict()) sum += key.Length + Walk(child);
                return sum;
            case NodeType.LST:
                foreach (var child in node.toList()) sum += Walk(child);
                return sum;
            case NodeType.STR:
                return node.toString().Length;
            default:
                // Booleans come here as well, while the other walk counts them as 0, so the two
                // sums need not agree.
                return node.toDouble();
        }
    }

    private static double Walk(JsonElement element)
    {
        var sum = 0.0;
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                foreach (var child in element.EnumerateObject()) sum += child.Name.Length + Walk(child.Value);
                return sum;
            case JsonValueKind.Array:
                foreach (var child in element.EnumerateArray()) sum += Walk(child);
                return sum;
            case JsonValueKind.String:
                // GetString builds the text, which parsing alone does not do.
                return element.GetString()!.Length;
            case JsonValueKind.Number:
                return element.GetDouble();
            default:
                return 0;
        }
    }
}
