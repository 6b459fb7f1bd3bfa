namespace BT;

/// <summary>The tree that a debugger follows, the present node, and where to stop.</summary>
public sealed class BTDebugContext
{
    public static readonly IBTNodeDebug? NullDebugger = null;

    /// <summary>The debugger that tools have installed.</summary>
    public static IBTNodeDebug? DefaultDebugger;

    private static readonly bool resets = GameReset.Join(static () => DefaultDebugger = null);

    public EntityBase? Entity;
    public BTNode? Root;
    public BTNode? Running;
    public BTNode.State RunningState;
    public readonly List<BTNode> BreakPoints = [];

    public void SetRoot(BTNode? root) => Root = root;

    public void AddBreakPoint(BTNode node)
    {
        if (!IsBreakPoint(node)) BreakPoints.Add(node);
    }

    public void RemoveBreakPoint(BTNode node) => BreakPoints.Remove(node);

    public bool IsBreakPoint(BTNode node) => BreakPoints.Contains(node);
}
