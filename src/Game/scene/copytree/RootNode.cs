/*
 * Runs children in order; a failing condition skips everything after it.
 */
namespace CopyScene;

public sealed class RootNode : SequenceNode
{
    public RootNode() => tips = "行为";
}
