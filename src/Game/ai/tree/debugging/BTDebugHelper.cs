namespace BT;

/// <summary>Calls the installed debugger, if there is one.</summary>
public static class BTDebugHelper
{
    public static bool HasDebugger => BTDebugContext.DefaultDebugger is not null;

    public static void SetRoot(BTNode? root) => BTDebugContext.DefaultDebugger.SetRoot(root);

    public static bool IsBreakPoint(BTNode node) => BTDebugContext.DefaultDebugger.IsBreakPoint(node);
}
