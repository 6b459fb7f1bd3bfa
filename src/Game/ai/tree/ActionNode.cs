/*
 * Groups nodes that act, and leaves BTNode's run cycle unchanged.
 */
namespace BT;

public abstract class ActionNode : BehaviorNode;
