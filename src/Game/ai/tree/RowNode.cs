namespace BT;

/// <summary>
/// Runs its children in order while they return the expected state; the first other state is the node's own result.
/// </summary>
public abstract class RowNode : ComponentNode
{
    private int m_iRuningIndex;

    public override void reset()
    {
        base.reset();
        m_iRuningIndex = 0;
    }

    public override void OnEnter(AICtrl agent) => m_iRuningIndex = 0;

    /// <summary>A child that returned `RUNNING` is resumed in the next step; the children before it don't run again.</summary>
    protected State RunWhile(State expected, AICtrl agent)
    {
        for (; m_iRuningIndex < childs.Count; m_iRuningIndex++)
        {
            var result = childs[m_iRuningIndex].RunNode(agent);
            if (result != expected) return result;
        }
        return expected;
    }
}
