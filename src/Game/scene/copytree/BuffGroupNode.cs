/*
 * Runs every child through GroupNode and finishes whatever their results.
 */
namespace CopyScene;

public sealed class BuffGroupNode : GroupNode
{
    public BuffGroupNode() => tips = "buff列表";
}
