namespace MORV.EntityExt;

/// <summary>What all AI controllers of a scene share: the calls for help between monsters.</summary>
public sealed class GlobalBlackBoard
{
    /// <summary>A range that reaches everywhere, in thousandths.</summary>
    public static int MaxRange = 1000000;

    private readonly HashSet<long> _activeGids = [];

    public void Init() => _activeGids.Clear();

    /// <summary>All of one kind see everywhere from now on. Each of them can call the others once.</summary>
    public void ActiveAlly(int charID, long gid)
    {
        if (!_activeGids.Add(gid)) return;
        foreach (var ally in EntityManager.Instance.GetEntityListWithCharID(charID)) ally.SeekRange = MaxRange;
    }
}
