namespace GameBase.UtilsExt;

/// <summary>The keys of an object, in order. Objects of a text with the same keys share them.</summary>
internal sealed class JsonKeys(int capacity)
{
    /// <summary>Up to this number, comparing each key is faster than a dictionary.</summary>
    private const int Few = 8;

    private readonly List<string> names = new(capacity);
    private readonly Dictionary<string, int>? places = capacity > Few ? new Dictionary<string, int>(capacity) : null;

    public List<string> Names => names;

    /// <summary>Adds a key and returns its index; a known key keeps its index.</summary>
    public int Add(string name)
    {
        var place = IndexOf(name);
        if (place >= 0) return place;
        names.Add(name);
        places?.Add(name, names.Count - 1);
        return names.Count - 1;
    }

    /// <summary>-1 for an unknown key.</summary>
    public int IndexOf(string name)
    {
        if (places is not null) return places.TryGetValue(name, out var place) ? place : -1;
        for (var i = 0; i < names.Count; i++)
        {
            if (names[i] == name) return i;
        }
        return -1;
    }
}
