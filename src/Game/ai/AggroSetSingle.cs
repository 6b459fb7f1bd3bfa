namespace MORV.EntityExt;

/// <summary>Whom one mind hates for itself.</summary>
public sealed class AggroSetSingle(AIAgentInfo agent) : AggroSet
{
    [NotForScripts]
    public AIAgentInfo Agent => agent;

    protected override void OnChangedBiggest(AggroInfo? aggro) => Tell(Agent, aggro);

    protected override bool CheckValidity(AggroInfo aggro) => IsNear(Agent, aggro);
}
