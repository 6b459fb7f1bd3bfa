/*
 * Runs every child in each pass, so a failing branch doesn't stop the later ones.
 */
namespace CopyScene;

public sealed class RootGroupNode : GroupNode
{
    public RootGroupNode() => tips = "行为树";
}
