namespace MORV.AvatarExt;

/// <summary>A mark that templates may carry for the tools that made them.</summary>
public sealed class BatchChangeSceneObject : Component;
