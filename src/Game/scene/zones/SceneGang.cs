namespace MORV.SceneExt;

/// <summary>The scene of a guild.</summary>
public sealed class SceneGang() : SceneFireplace(CoreEvent.SCENE_GANG_FIRE_INFO);
