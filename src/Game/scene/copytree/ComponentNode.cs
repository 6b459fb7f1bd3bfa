/*
 * Runs a list of children in order within a single execute call, and leaves the meaning of their
 * results to subclasses. After each child, checkState decides whether to go on; when the list is
 * used up, moveEnd sets the node's own result. A subclass that stops early must call finish itself
 * before checkState returns false.
 */
namespace CopyScene;

/// <summary>A node that runs its children, one after another.</summary>
public abstract class ComponentNode : BTNode, ITreeParent<BTNode>
{
    private readonly List<BTNode> childs = [];

    /// <summary>The index of the next child. Adding or removing a child resets it to the first.</summary>
    private int iterChild;
    private bool _isFirstExe = true;

    public IReadOnlyList<BTNode> Childs => childs;

    public void addChild(BTNode node) => addChild(childs.Count, node);

    public void addChild(int index, BTNode node)
    {
        // A node can be in the list only once; adding it again changes nothing, not even its
        // place.
        if (childs.Contains(node)) return;
        childs.Insert(index, node);
        iterChild = 0;
    }

    public void removeChild(BTNode node)
    {
        if (childs.Remove(node)) iterChild = 0;
    }

    public static ComponentNode operator +(ComponentNode parent, BTNode child)
    {
        parent.addChild(child);
        return parent;
    }

    public override void reset()
    {
        base.reset();
        _isFirstExe = true;
        // Goes backwards because removing a child shifts the ones after it.
        for (var i = childs.Count - 1; i >= 0; i--)
        {
            if (childs[i]._isRunTimeNode) removeChild(childs[i]);
            else childs[i].reset();
        }
    }

    public override void execute(CopySceneCtrl agent)
    {
        if (_isFirstExe) beforFirstExecute(agent);
        _isFirstExe = false;
        // Each run starts over at the first child, even if the last run stopped midway.
        iterChild = 0;
        while (iterChild < childs.Count)
        {
            var child = childs[iterChild++];
            // Set before the child runs, so a child that doesn't call finish counts as pending.
            child.state = State.PENDING;
            child.execute(agent);
            if (!checkState(agent, child.state)) return;
            // A child may have switched the tree off; the remaining children are then skipped and
            // the node fails.
            if (agent.enabled) continue;
            finish(agent, State.FAIL);
            return;
        }
        moveEnd(agent);
    }

    /// <summary>
    /// Only the first pending child gets the step; without one, nothing happens.
    /// </summary>
    public override void PendingCheck(CopySceneCtrl agent) =>
        childs.Find(static child => child.state == State.PENDING)?.PendingCheck(agent);

    /// <summary>
    /// Runs before the children at the first execute, and again at the first one after a reset.
    /// </summary>
    protected virtual void beforFirstExecute(CopySceneCtrl agent) { }

    /// <summary>Whether the next child runs after one that ended in this state.</summary>
    protected virtual bool checkState(CopySceneCtrl agent, State stat) => false;

    /// <summary>
    /// Also reached with no children at all, so it decides the result of an empty node.
    /// </summary>
    protected virtual void moveEnd(CopySceneCtrl agent) { }
}
