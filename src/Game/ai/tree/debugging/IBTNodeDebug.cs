/*
 * Declares paired hooks for a root and for a node; the later hook of each pair also receives the
 * result.
 */
namespace BT;

/// <summary>Follows a behaviour tree while it runs.</summary>
public interface IBTNodeDebug
{
    /// <summary>
    /// May be null, which BTDebugExtensions.IsBreakPoint answers with an exception.
    /// </summary>
    BTDebugContext? Context { get; }

    void ExecuteRootNodeBefore(BTNode root);

    void ExecuteNodeBefore(BTNode node);

    void ExecuteNodeAfter(BTNode node, BTNode.State result);

    void ExecuteRootNodeAfter(BTNode root, BTNode.State result);

    void Trace(string format, params object?[] args);
}
