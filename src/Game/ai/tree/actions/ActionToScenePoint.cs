/*
 * Sends the owner towards the current scene's DefaultPos, and succeeds on arrival or when the
 * steps run out.
 */
namespace BT;

/// <summary>Walks to the scene's own point.</summary>
public sealed class ActionToScenePoint : FrameNode
{
    public ActionToScenePoint() => tips = "移动到场景点";

    public void ActionToScenePointInit(int frame) => this.frame = frame;

    public override State Excute(AICtrl agent)
    {
        var scenes = ScenesManager.Instance;
        // Needs exactly three coordinates; without a scene config or with another length there is
        // nowhere to go, which counts as success.
        if (scenes.GetConfigScene(scenes.GetCurrentSceneID())?.DefaultPos is not [var x, var y, var z]) return State.SUCCESS;
        var point = new Vector3(x, y, z);
        // Compares squares, so 1 means one unit, measured without the height.
        if (agent.Entity.position.DistanceOnXZSquare(point) < 1) return State.SUCCESS;
        agent.ReachToPoint(point);
        return CountStep() ? State.SUCCESS : State.RUNNING;
    }
}
