namespace MORV.EntityExt;

/// <summary>The aggro of a group.</summary>
public sealed class AggroSetMulti : AggroSet
{
    private readonly List<AIAgentInfo> _AgentList = [];

    /// <summary>Dead members are included, since they may be revived.</summary>
    [NotForScripts]
    public IReadOnlyList<AIAgentInfo> Agents => _AgentList;

    /// <summary>A member that returns replaces its old entry.</summary>
    [NotForScripts]
    public void AddMember(AIAgentInfo agent)
    {
        _AgentList.RemoveAll(known => known.GID == agent.GID);
        _AgentList.Add(agent);
    }

    [NotForScripts]
    public void RemoveMember(AIAgentInfo agent) => _AgentList.Remove(agent);

    public override void OnUpdate()
    {
        _AgentList.RemoveAll(static agent => agent.HasLeft);
        base.OnUpdate();
    }

    protected override void OnChangedBiggest(AggroInfo? aggro)
    {
        foreach (var agent in _AgentList) ReportTarget(agent, aggro);
    }

    protected override bool CheckValidity(AggroInfo aggro)
    {
        foreach (var agent in _AgentList)
            if (IsNear(agent, aggro)) return true;
        return false;
    }
}
