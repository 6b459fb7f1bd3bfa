namespace GameLoad;

/// <summary>The bundles that each bundle needs, directly or indirectly, all by their tagged names.</summary>
[Stored]
public sealed partial class BundleManifest : Asset
{
    private Dictionary<string, string[]>? byName;

    [Stored] public List<BundleNeeds> Bundles { get; set; } = [];

    /// <summary>Empty for a bundle that needs no others or isn't listed.</summary>
    public string[] GetAllDependencies(string taggedName)
    {
        byName ??= Bundles.ToDictionary(static b => b.Name, static b => b.Needs.ToArray());
        return byName.GetValueOrDefault(taggedName) ?? [];
    }
}

[Stored]
public sealed partial class BundleNeeds
{
    [Stored] public string Name { get; set; } = "";

    [Stored] public List<string> Needs { get; set; } = [];
}
