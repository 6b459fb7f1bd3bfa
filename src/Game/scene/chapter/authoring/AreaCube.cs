namespace MORV.SceneExt;

/// <summary>Marks its object as one of the map's places.</summary>
public sealed class AreaCube : Component;
