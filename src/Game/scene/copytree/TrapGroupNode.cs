/*
 * Runs every child through GroupNode and finishes whatever their results.
 */
namespace CopyScene;

public sealed class TrapGroupNode : GroupNode
{
    public TrapGroupNode() => tips = "陷阱列表";
}
