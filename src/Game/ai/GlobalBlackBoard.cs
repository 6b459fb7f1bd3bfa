namespace MORV.EntityExt;

/// <summary>What all AI controllers of a scene share: the calls for help between monsters.</summary>
public sealed class GlobalBlackBoard
{
    /// <summary>A range that covers every scene, in thousandths.</summary>
    public static int MaxRange = 1000000;

    private readonly HashSet<long> _activeGids = [];

    public void Init() => _activeGids.Clear();

    /// <summary>
    /// Extends the sight of all entities with this `charID` to the whole scene. Each entity can call the others only once.
    /// </summary>
    public void ActiveAlly(int charID, long gid)
    {
        if (!_activeGids.Add(gid)) return;
        foreach (var ally in EntityManager.Instance.GetEntityListWithCharID(charID)) ally.SeekRange = MaxRange;
    }
}
