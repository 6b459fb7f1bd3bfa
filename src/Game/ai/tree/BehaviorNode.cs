namespace BT;

/// <summary>A node that acts or checks a condition itself.</summary>
public abstract class BehaviorNode : BTNode;
