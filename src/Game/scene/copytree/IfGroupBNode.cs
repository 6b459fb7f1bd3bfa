/*
 * Succeeds unless a child fails; the first failure skips the rest.
 */
namespace CopyScene;

public sealed class IfGroupBNode : SequenceNode
{
    public IfGroupBNode() => tips = "条件分组(并)";
}
