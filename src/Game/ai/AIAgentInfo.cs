namespace MORV.EntityExt;

/// <summary>Holds a mind across frames: it is valid for as long as its entity is the same one.</summary>
public sealed class AIAgentInfo(AICtrl agent) : EntityInfo(agent.Entity)
{
    public AICtrl Agent => agent;

    /// <summary>He has left the scene, and nobody can bring him back.</summary>
    public bool HasLeft => Entity.gid != GID || !Entity.IsRegistered;
}
