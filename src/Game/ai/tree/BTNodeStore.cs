namespace BT;

/// <summary>Reads each tree once a fight and gives out copies of it. Returned trees are reused.</summary>
public sealed class BTNodeStore : IDisposable
{
    public const string CONFIG_NAME_FORMAT = "AIConfs_{0}";

    /// <summary>The path of the trees in a developer's client.</summary>
    public static readonly string COMFIG_PATH_FORMAT = ConfigImporter.ConfigDirPath + "/AIConfs/" + CONFIG_NAME_FORMAT + ".json";

    private const int RoomForReturned = 16;

    private static readonly bool resets = GameReset.Join(static () => Current = null);

    private readonly Dictionary<int, BTNode?> IdToNode = [];
    private readonly Dictionary<int, Queue<BTNode>> CacheIdToNodes = [];

    /// <summary>The store in use; null before the first fight.</summary>
    public static BTNodeStore? Current { get; private set; }

    /// <summary>The number of returned trees minus the number of reused ones.</summary>
    public int CacheBalance { get; private set; }

    public static void SetCurrent(BTNodeStore? store) => Current = store;

    public void SetCurrent() => Current = this;

    /// <summary>A tree for a single owner; null if there is no such tree or its text is wrong.</summary>
    public BTNode? Load(int id)
    {
        if (CacheIdToNodes.TryGetValue(id, out var returned) && returned.TryDequeue(out var used))
        {
            CacheBalance--;
            return used;
        }
        // A tree that couldn't be built isn't tried again.
        if (!IdToNode.TryGetValue(id, out var origin)) IdToNode[id] = origin = LoadFromConfig(id);
        return origin?.Clone();
    }

    public BTNode? LoadFromConfig(int id)
    {
        var file = string.Format(COMFIG_PATH_FORMAT, id);
        var text = ConfigManager.isResourcesLoad && File.Exists(file) ? File.ReadAllText(file)
            : ConfigManager.Instance.GetConfigText(string.Format(CONFIG_NAME_FORMAT, id));
        return Json.Deserialize(text) is { } parsed ? BTNodeBuilder.buildByJson(new JsonNode(parsed)) : null;
    }

    public void Reclaim(int id, BTNode? root)
    {
        if (root is null) return;
        root.Renew();
        CacheBalance++;
        if (!CacheIdToNodes.TryGetValue(id, out var returned)) CacheIdToNodes[id] = returned = new Queue<BTNode>(RoomForReturned);
        returned.Enqueue(root);
    }

    /// <summary>Drops all trees; the store can still be used.</summary>
    public void Dispose()
    {
        CacheBalance = 0;
        IdToNode.Clear();
        CacheIdToNodes.Clear();
    }
}
