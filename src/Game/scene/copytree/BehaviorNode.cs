namespace CopyScene;

/// <summary>A node that asks or does something itself.</summary>
public abstract class BehaviorNode : BTNode;
