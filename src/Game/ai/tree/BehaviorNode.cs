namespace BT;

/// <summary>A node that does or judges something itself.</summary>
public abstract class BehaviorNode : BTNode;
