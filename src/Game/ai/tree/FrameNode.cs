namespace BT;

/// <summary>An action with a limited number of AI steps, counted anew for each run.</summary>
public abstract class FrameNode : ActionNode
{
    public int frame;

    protected int tick;

    public override void OnEnter(AICtrl agent) => tick = 0;

    /// <summary>Counts a step; true once the limit is reached.</summary>
    protected bool CountStep() => ++tick >= frame;
}
