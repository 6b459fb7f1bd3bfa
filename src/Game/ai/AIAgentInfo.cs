namespace MORV.EntityExt;

/// <summary>Refers to an AI across frames: valid for as long as its object belongs to the same entity.</summary>
public sealed class AIAgentInfo(AICtrl agent) : EntityInfo(agent.Entity)
{
    public AICtrl Agent => agent;

    /// <summary>Whether the entity has left the scene, even if its object now serves another entity.</summary>
    public bool HasLeft => !Entity.IsStill(GID);
}
