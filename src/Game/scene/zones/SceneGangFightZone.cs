namespace MORV.SceneExt;

/// <summary>The scene in which guilds fight each other.</summary>
public sealed class SceneGangFightZone() : SceneFireplace(CoreEvent.SCENE_GANG_FIGHT_ZONE_ATTACK);
