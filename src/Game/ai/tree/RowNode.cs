namespace BT;

/// <summary>Runs its children in their order for as long as they answer as expected; the first other answer is its own.</summary>
public abstract class RowNode : ComponentNode
{
    private int m_iRuningIndex;

    public override void reset()
    {
        base.reset();
        m_iRuningIndex = 0;
    }

    public override void OnEnter(AICtrl agent) => m_iRuningIndex = 0;

    /// <summary>A child that has more to do is resumed at the next step, without those before it.</summary>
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
