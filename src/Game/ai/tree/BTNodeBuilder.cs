/*
 * Fixes the builder's node type, so class names are sought in namespace BT.
 */
namespace BT;

public sealed class BTNodeBuilder : TreeBuilder<BTNode>;
