namespace BT;

/// <summary>An action with a budget of AI steps, counted anew whenever it begins.</summary>
public abstract class FrameNode : ActionNode
{
    public int frame;

    protected int tick;

    public override void OnEnter(AICtrl agent) => tick = 0;

    /// <summary>Counts a step; true once the budget is spent.</summary>
    protected bool CountStep() => ++tick >= frame;
}
