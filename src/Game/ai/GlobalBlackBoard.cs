namespace MORV.EntityExt;

/// <summary>What all minds of a scene share.</summary>
public sealed class GlobalBlackBoard
{
    // Gap: who called his kind to the fight.

    public void Init() { }

    public void ActiveAlly(int charID, long gid) { }
}
