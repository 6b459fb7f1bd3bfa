namespace MORV.EntityExt;

/// <summary>Holds a mind across frames: it is valid for as long as its entity is the same one.</summary>
public sealed class AIAgentInfo(AICtrl agent) : EntityInfo(agent.Entity)
{
    public AICtrl Agent => agent;

    /// <summary>The entity has left the scene for good, also when its object serves another one now.</summary>
    public bool HasLeft => Entity.gid != GID || !Entity.IsRegistered;
}
