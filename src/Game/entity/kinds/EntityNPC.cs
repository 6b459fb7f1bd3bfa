namespace MORV.EntityExt;

/// <summary>People of the town, who stand, walk their rounds, speak and are spoken to.</summary>
public sealed class EntityNPC : EntityBase
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
    /// <summary>The server's place on his round.</summary>
    public void SyncPatrol(float x, float y, float z)
    {
        // Gap: walks him there.
    }
}
