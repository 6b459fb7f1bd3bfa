namespace MORV.EntityExt;

/// <summary>What a click into the world does: walk there, speak, collect, look at a player.</summary>
public sealed class ClickEntityProcesser : Singleton<ClickEntityProcesser>
{
    // Gap: clicks are answered.

    public void ClickAction(RayHit hit, int layerMask) { }
}
