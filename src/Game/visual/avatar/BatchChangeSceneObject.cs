namespace MORV.AvatarExt;

/// <summary>A marker in templates for the tools that made them. It does nothing in the game.</summary>
public sealed class BatchChangeSceneObject : Component;
