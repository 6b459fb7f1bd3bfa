namespace Engine;

/// <summary>A group of the mixer, whose volume applies to all its sources and to the groups below it.</summary>
[Stored]
public sealed partial class SoundGroup
{
    private float volume = 1;

    [Stored] public string Name { get; set; } = "";

    [Stored]
    public float Volume
    {
        get => volume;
        set => volume = Math.Clamp(value, 0, 1);
    }

    [Stored] public List<SoundGroup> Groups { get; set; } = [];

    internal SoundGroup? Parent { get; set; }

    internal float TotalVolume => volume * (Parent?.TotalVolume ?? 1);
}

/// <summary>A tree of groups, stored as an asset.</summary>
[Stored]
public sealed partial class SoundGroups : Asset
{
    [Stored] public SoundGroup Root { get; set; } = new() { Name = "Master" };

    /// <summary>The first group whose path ends with the given one, such as "Skill/Role"; null if there is none.</summary>
    public SoundGroup? Find(string path) => Find(Root, null, "", path);

    private static SoundGroup? Find(SoundGroup at, SoundGroup? parent, string above, string path)
    {
        at.Parent = parent;
        var full = above + "/" + at.Name;
        if (full.EndsWith("/" + path, StringComparison.Ordinal)) return at;
        foreach (var group in at.Groups)
            if (Find(group, at, full, path) is { } found) return found;
        return null;
    }
}
