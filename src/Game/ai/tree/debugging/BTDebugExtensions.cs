/*
 * Forwards calls to a debugger and does nothing when it is null, so that code running a tree needs
 * no null checks. Root and breakpoint calls go through the debugger's Context, the others to the
 * debugger itself.
 */
namespace BT;

/// <summary>Lets callers use a debugger that may be null.</summary>
public static class BTDebugExtensions
{
    /// <summary>
    /// Null is accepted and removes the installed debugger.
    /// </summary>
    public static void SetDefault(this IBTNodeDebug? debugger) => BTDebugContext.DefaultDebugger = debugger;

    /// <summary>
    /// A debugger without a Context is passed over silently here, unlike in IsBreakPoint.
    /// </summary>
    public static void SetRoot(this IBTNodeDebug? debugger, BTNode? root) => debugger?.Context?.SetRoot(root);

    /// <summary>
    /// Needs a name of its own: an interface method with the same name and parameters would win
    /// over the extension, and the null check would be skipped.
    /// </summary>
    public static void ExtExecuteRootNodeBefore(this IBTNodeDebug? debugger, BTNode root) =>
        debugger?.ExecuteRootNodeBefore(root);

    public static void ExtExecuteNodeBefore(this IBTNodeDebug? debugger, BTNode node) => debugger?.ExecuteNodeBefore(node);

    public static void ExtExecuteNodeAfter(this IBTNodeDebug? debugger, BTNode node, BTNode.State result) =>
        debugger?.ExecuteNodeAfter(node, result);

    public static void ExtExecuteRootNodeAfter(this IBTNodeDebug? debugger, BTNode root, BTNode.State result) =>
        debugger?.ExecuteRootNodeAfter(root, result);

    public static void ExtTrace(this IBTNodeDebug? debugger, string format, params object?[] args) =>
        debugger?.Trace(format, args);

    public static void ExtAddBreakPoint(this IBTNodeDebug? debugger, BTNode node) => debugger?.Context?.AddBreakPoint(node);

    public static void ExtRemoveBreakPoint(this IBTNodeDebug? debugger, BTNode node) => debugger?.Context?.RemoveBreakPoint(node);

    /// <summary>
    /// Without a debugger no node is a breakpoint, but a debugger whose Context is null throws.
    /// </summary>
    public static bool IsBreakPoint(this IBTNodeDebug? debugger, BTNode node) =>
        debugger is not null && (debugger.Context ?? throw new InvalidOperationException("Context is null!")).IsBreakPoint(node);
}
