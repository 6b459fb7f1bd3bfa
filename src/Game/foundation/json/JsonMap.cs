/*
 * Pairs a key table with a list of child nodes by position: the name at index i belongs to the
 * node at index i. A lookup asks the keys for the index and then takes the node there, which the
 * node list may create at that moment. Replacing a value touches the nodes alone, whereas a new
 * key also swaps the key table.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace GameBase.UtilsExt;

/// <summary>The children of an object by key, in the text's order. Smaller and faster to create than a dictionary.</summary>
public sealed class JsonMap : IReadOnlyDictionary<string, JsonNode>
{
    private JsonKeys keys;
    private readonly JsonItems nodes;

    internal JsonMap(JsonKeys keys, JsonItems nodes)
    {
        this.keys = keys;
        this.nodes = nodes;
    }

    public int Count => nodes.Count;

    public IEnumerable<string> Keys => keys.Names;

    public IEnumerable<JsonNode> Values => nodes;

    public JsonNode this[string key] =>
        TryGetValue(key, out var node) ? node : throw new KeyNotFoundException($"There is no key \"{key}\".");

    public bool ContainsKey(string key) => keys.IndexOf(key) >= 0;

    public bool TryGetValue(string key, [MaybeNullWhen(false)] out JsonNode node)
    {
        // A key whose value is a JSON null is found too: the result is true and the node is of the
        // kind NUL.
        var place = keys.IndexOf(key);
        node = place < 0 ? null : nodes[place];
        return place >= 0;
    }

    public Enumerator GetEnumerator() => new(keys.Names, nodes);

    IEnumerator<KeyValuePair<string, JsonNode>> IEnumerable<KeyValuePair<string, JsonNode>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Set(string key, JsonNode node)
    {
        var place = keys.IndexOf(key);
        if (place < 0)
        {
            // Copied, since other objects may share the old keys.
            var more = new JsonKeys(keys.Names.Count + 1);
            // Adding in the old order keeps each index valid for its node; the new key gets the
            // next index, where nodes.Add appends. With 8 old keys the capacity is 9, so the copy
            // finds names through a dictionary.
            foreach (var name in keys.Names) more.Add(name);
            more.Add(key);
            keys = more;
            nodes.Add(node);
        }
        else
        {
            nodes[place] = node;
        }
    }

    /// <summary>Enumerates without allocating.</summary>
    public struct Enumerator : IEnumerator<KeyValuePair<string, JsonNode>>
    {
        private readonly List<string> names;
        private readonly JsonItems nodes;
        private int place;

        internal Enumerator(List<string> names, JsonItems nodes)
        {
            this.names = names;
            this.nodes = nodes;
            // Before the first pair, so MoveNext must come before Current.
            place = -1;
        }

        public readonly KeyValuePair<string, JsonNode> Current => new(names[place], nodes[place]);

        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => ++place < nodes.Count;

        public void Reset() => place = -1;

        public readonly void Dispose() { }
    }
}
