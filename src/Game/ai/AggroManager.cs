namespace MORV.EntityExt;

/// <summary>Hands out the aggro sets, one for each group and one for each entity without a group, and updates them.</summary>
public sealed class AggroManager : Singleton<AggroManager>, ITimer
{
    /// <summary>Seconds between two updates of all sets.</summary>
    public const float Interval = 0.2f;

    private readonly List<AggroGroup> _InterAggroList = [];
    private float _IntervalTimer;

    public AggroManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, OnUpdate);

    /// <param name="groupId">0 for a set of the entity's own.</param>
    public AggroSet GetAggro(AIAgentInfo agent, int groupId)
    {
        var group = groupId == 0 ? null : _InterAggroList.Find(g => g.GroupId == groupId);
        if (group is null)
        {
            group = new AggroGroup(groupId == 0 ? new AggroSetSingle(agent) : new AggroSetMulti(), groupId);
            _InterAggroList.Add(group);
        }
        group.RefCounter++;
        if (group.AggroSet is AggroSetMulti shared) shared.AddMember(agent);
        return group.AggroSet;
    }

    /// <param name="groupId">Used only for the error message.</param>
    public void ReclaimAggro(AggroSet aggro, int groupId)
    {
        var group = _InterAggroList.Find(g => g.AggroSet == aggro)
            ?? throw new InvalidOperationException("[ReclaimAggro] GroupId: " + groupId);
        if (--group.RefCounter == 0) _InterAggroList.Remove(group);
    }

    public IEnumerable<AggroSet> GetAggroSets() => _InterAggroList.Select(static g => g.AggroSet);

    public void OnUpdate()
    {
        _IntervalTimer += CTimerManager.Instance.deltaTime;
        if (_IntervalTimer < Interval) return;
        _IntervalTimer = 0;
        foreach (var group in _InterAggroList) group.AggroSet.OnUpdate();
    }

    private sealed class AggroGroup(AggroSet set, int groupId)
    {
        public AggroSet AggroSet => set;

        public int GroupId => groupId;

        public int RefCounter { get; set; }
    }
}
