namespace CopyScene;

/// <summary>A node that checks or does something itself, without children.</summary>
public abstract class BehaviorNode : BTNode;
