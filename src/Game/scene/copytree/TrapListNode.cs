/*
 * Tries its children in order and skips the rest after a success.
 */
namespace CopyScene;

public sealed class TrapListNode : SelectorNode
{
    public TrapListNode() => tips = "触发陷阱列表";
}
