/*
 * Succeeds at the first child that does, and fails if none does.
 */
namespace CopyScene;

public sealed class IfGroupHNode : SelectorNode
{
    public IfGroupHNode() => tips = "条件分组(或)";
}
