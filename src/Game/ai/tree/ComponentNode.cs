/*
 * Holds the ordered children of a node and passes resets, renewals and cloning down the tree.
 * Derived classes decide in Excute which child runs.
 */
namespace BT;

/// <summary>A node that runs other nodes.</summary>
public abstract class ComponentNode : BTNode, ITreeParent<BTNode>
{
    protected List<BTNode> childs = [];
    protected bool _isFirstExe = true;

    public IReadOnlyList<BTNode> Childs => childs;

    public void addChild(BTNode node) => addChild(childs.Count, node);

    public void addChild(int index, BTNode node)
    {
        // A node that is already a child keeps its place, as one object can't hold the state of
        // two runs.
        if (!childs.Contains(node)) childs.Insert(index, node);
    }

    public void removeChild(BTNode node) => childs.Remove(node);

    public static ComponentNode operator +(ComponentNode parent, BTNode child)
    {
        parent.addChild(child);
        return parent;
    }

    public override void reset()
    {
        _isFirstExe = true;
        base.reset();
        // Backwards, since a removal shifts only the children already visited.
        for (var i = childs.Count - 1; i >= 0; i--)
        {
            if (childs[i]._isRunTimeNode) childs.RemoveAt(i);
            else childs[i].reset();
        }
    }

    public override void Renew()
    {
        // Drops the children added at run time first, so only lasting ones are renewed.
        reset();
        foreach (var child in childs) child.Renew();
    }

    public override BTNode Clone()
    {
        var clone = (ComponentNode)base.Clone();
        // The copied field still refers to the old list; without this, two owners would share the
        // running state of their nodes.
        clone.childs = childs.ConvertAll(static child => child.Clone());
        return clone;
    }

    public virtual void beforFirstExecute(AICtrl agent) { }

    public virtual bool checkState(AICtrl agent, State state) => false;

    public virtual void moveEnd(AICtrl agent) { }
}
