namespace GameBase.UtilsExt;

/// <summary>The keys of an object in their order. The many objects of a text that have the same ones share them.</summary>
internal sealed class JsonKeys(int capacity)
{
    /// <summary>As many are found faster by looking at each.</summary>
    private const int Few = 8;

    private readonly List<string> names = new(capacity);
    private readonly Dictionary<string, int>? places = capacity > Few ? new Dictionary<string, int>(capacity) : null;

    public List<string> Names => names;

    /// <summary>The key's place; a key that is there already keeps its old one.</summary>
    public int Add(string name)
    {
        var place = IndexOf(name);
        if (place >= 0) return place;
        names.Add(name);
        places?.Add(name, names.Count - 1);
        return names.Count - 1;
    }

    /// <summary>-1 for a key that is not there.</summary>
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
