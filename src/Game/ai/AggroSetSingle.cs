/*
 * Keeps targets by one agent's range and reports the biggest to it alone.
 */
namespace MORV.EntityExt;

/// <summary>The aggro of one entity.</summary>
public sealed class AggroSetSingle(AIAgentInfo agent) : AggroSet
{
    [NotForScripts]
    public AIAgentInfo Agent => agent;

    protected override void OnChangedBiggest(AggroInfo? aggro) => ReportTarget(Agent, aggro);

    /// <summary>
    /// A target exactly at the leave range is dropped.
    /// </summary>
    protected override bool CheckValidity(AggroInfo aggro) => IsNear(Agent, aggro);
}
