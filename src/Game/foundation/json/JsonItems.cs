using System.Collections;

namespace GameBase.UtilsExt;

/// <summary>
/// The children of a list or object by index. Since most texts are read once, child nodes are created at every access; they are
/// only stored once there were more accesses than children.
/// </summary>
public sealed class JsonItems : IReadOnlyList<JsonNode>
{
    private readonly ParsedText? text;

    // The children's positions in the text; null if they are evenly spaced, which is so if none of them has children.
    private readonly int[]? values;
    private readonly int first;
    private readonly int step;

    private JsonNode?[]? nodes;
    private int wrapped;

    internal JsonItems(JsonNode[] nodes)
    {
        this.nodes = nodes;
        Count = nodes.Length;
    }

    internal JsonItems(ParsedText text, int[] values)
    {
        (this.text, this.values) = (text, values);
        Count = values.Length;
    }

    internal JsonItems(ParsedText text, int first, int step, int count)
    {
        (this.text, this.first, this.step) = (text, first, step);
        Count = count;
    }

    public int Count { get; private set; }

    public JsonNode this[int place]
    {
        get
        {
            if ((uint)place >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(place));
            if (nodes?[place] is { } known) return known;
            var node = new JsonNode(text!, values is null ? first + place * step : values[place]);
            if (++wrapped > Count) (nodes ??= new JsonNode?[Count])[place] = node;
            return node;
        }
        internal set
        {
            if ((uint)place >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(place));
            (nodes ??= new JsonNode?[Count])[place] = value;
        }
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<JsonNode> IEnumerable<JsonNode>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Add(JsonNode node)
    {
        nodes ??= new JsonNode?[Count];
        Array.Resize(ref nodes, ++Count);
        nodes[^1] = node;
    }

    /// <summary>Enumerates without allocating.</summary>
    public struct Enumerator : IEnumerator<JsonNode>
    {
        private readonly JsonItems items;
        private int place;

        internal Enumerator(JsonItems items)
        {
            this.items = items;
            place = -1;
        }

        public readonly JsonNode Current => items[place];

        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => ++place < items.Count;

        public void Reset() => place = -1;

        public readonly void Dispose() { }
    }
}
