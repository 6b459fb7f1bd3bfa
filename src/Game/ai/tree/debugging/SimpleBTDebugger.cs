/*
 * Follows only the tree set as Context.Root. The hook before that root empties both stacks and
 * sets _IsMark, node hooks record while it is set, and the hook after the root clears it. The
 * stacks are not emptied at the end, so Levels can still be read between runs.
 */
namespace BT;

/// <summary>Records the running node of its tree, and the composite nodes above it.</summary>
public sealed class SimpleBTDebugger : IBTNodeDebug
{
    private readonly Stack<BTNode> _LevelStack = [];
    private readonly Stack<BTNode> _NodeStack = [];

    /// <summary>Whether the debugger's own tree is running.</summary>
    private bool _IsMark;

    public event Action<string, object?[]>? TraceHandler;

    public BTDebugContext Context { get; } = new();

    /// <summary>The innermost composite first.</summary>
    public IEnumerable<BTNode> Levels => _LevelStack;

    public void ExecuteRootNodeBefore(BTNode root)
    {
        // Other trees may report to the same debugger; they must not wipe the record of the
        // followed one.
        if (root != Context.Root) return;
        _LevelStack.Clear();
        _NodeStack.Clear();
        _IsMark = true;
    }

    public void ExecuteNodeBefore(BTNode node)
    {
        if (!_IsMark) return;
        Context.Running = node;
        // A composite opens a new level, so the plain nodes gathered before it are dropped.
        // Composites A and B followed by a leaf leave B, A in Levels and the leaf in Running.
        if (node is ComponentNode)
        {
            _NodeStack.Clear();
            _LevelStack.Push(node);
        }
        else
        {
            _NodeStack.Push(node);
        }
    }

    public void ExecuteNodeAfter(BTNode node, BTNode.State result)
    {
        if (_IsMark) Context.RunningState = result;
    }

    public void ExecuteRootNodeAfter(BTNode root, BTNode.State result)
    {
        if (root == Context.Root) _IsMark = false;
    }

    /// <summary>
    /// Without a subscriber to TraceHandler the message is dropped; formatting is left to the
    /// handler.
    /// </summary>
    public void Trace(string format, params object?[] args) => TraceHandler?.Invoke(format, args);
}
