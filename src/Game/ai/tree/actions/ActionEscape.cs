namespace BT;

/// <summary>
/// Runs away from the target in `targetAIGId`, which scripts set; a target found by aggro isn't stored there. It always fails in
/// the end.
/// </summary>
public sealed class ActionEscape : FrameNode
{
    private const int FarEnough = 10;

    private AICtrl? runner;

    public ActionEscape() => tips = "逃跑";

    public void ActionEscapeInit(int frame) => this.frame = frame;

    public override void OnEnter(AICtrl agent)
    {
        base.OnEnter(agent);
        runner = agent;
    }

    public override State Excute(AICtrl agent) => agent.Escape(FarEnough) || CountStep() ? State.FAIL : State.RUNNING;

    public override void OnExit(AICtrl agent) => Stop();

    public override void reset()
    {
        base.reset();
        Stop();
    }

    /// <summary>Stops the run, since an entity that runs in a direction refuses paths.</summary>
    private void Stop()
    {
        runner?.Entity.StopMove();
        runner = null;
    }
}
