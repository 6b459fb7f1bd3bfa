namespace MORV.SceneExt;

/// <summary>Its object is one of the marked places.</summary>
public sealed class AreaCube : Component;
