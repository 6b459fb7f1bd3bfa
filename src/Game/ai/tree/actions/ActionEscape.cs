namespace BT;

/// <summary>Runs from the remembered target. It always fails in the end.</summary>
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

    /// <summary>Ends the run: while an entity runs in a direction, paths are refused.</summary>
    private void Stop()
    {
        runner?.Entity.StopMove();
        runner = null;
    }
}
