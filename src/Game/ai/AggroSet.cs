namespace MORV.EntityExt;

/// <summary>The targets of an entity or a group, with their aggro.</summary>
[ForScripts]
public abstract class AggroSet
{
    private readonly List<AggroInfo> _AggroList = [];

    /// <summary>In the order in which the targets first got aggro.</summary>
    public IReadOnlyList<AggroInfo> Aggros => _AggroList;

    /// <summary>The target with the most aggro, which the members fight.</summary>
    public AggroInfo? Biggest { get; private set; }

    /// <summary>Removes targets that are gone or too far away, and tells the members which target has the most aggro.</summary>
    [NotForScripts]
    public virtual void OnUpdate()
    {
        AggroInfo? best = null;
        for (var i = _AggroList.Count - 1; i >= 0; i--)
        {
            var aggro = _AggroList[i];
            if (!aggro.IsValid || !CheckValidity(aggro)) _AggroList.RemoveAt(i);
            else if (best is null || aggro.CompareTo(best) > 0) best = aggro;
        }
        Biggest = best;
        OnChangedBiggest(best);
    }

    /// <summary>Adds aggro for an enemy that hurt a member.</summary>
    public void OnBeHurt(EntityBase atk, int aggro)
    {
        if (!atk.canBeAttack) return;
        AggroInfo? info = null;
        foreach (var known in _AggroList)
        {
            if (known.Target != atk) continue;
            info = known;
            break;
        }
        if (info is null) _AggroList.Add(info = new AggroInfo(new EntityInfo(atk)));
        info.Add(aggro);
        if (info.Aggro > 0) TryChangeBiggest(info, false);
    }

    /// <summary>A target with equal aggro replaces the present one.</summary>
    [NotForScripts]
    public void TryChangeBiggest(AggroInfo aggro, bool force)
    {
        if (!force && Biggest is not null && Biggest.CompareTo(aggro) > 0) return;
        Biggest = aggro;
        OnChangedBiggest(aggro);
    }

    protected abstract void OnChangedBiggest(AggroInfo? aggro);

    /// <summary>Whether a target is still near enough.</summary>
    protected abstract bool CheckValidity(AggroInfo aggro);

    protected static bool IsNear(AIAgentInfo agent, AggroInfo aggro)
    {
        var range = agent.Entity.LeaveRange / Constants.UnitOfDistance;
        return agent.IsValid && agent.Entity.position.DistanceOnXZSquare(aggro.Target.Entity.position) < range * range;
    }

    protected static void ReportTarget(AIAgentInfo agent, AggroInfo? aggro)
    {
        if (agent.IsValid) agent.Agent.OnAggroTargetChanged(aggro is { IsValid: true } ? aggro.Target : null);
    }
}
