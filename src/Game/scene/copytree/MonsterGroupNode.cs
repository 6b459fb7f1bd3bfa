/*
 * Runs every child through GroupNode, so one failure doesn't hold back the others.
 */
namespace CopyScene;

public sealed class MonsterGroupNode : GroupNode
{
    public MonsterGroupNode() => tips = "怪列表";
}
