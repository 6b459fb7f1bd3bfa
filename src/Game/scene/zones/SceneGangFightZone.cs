namespace MORV.SceneExt;

/// <summary>Where guilds fight each other.</summary>
public sealed class SceneGangFightZone() : SceneFireplace(CoreEvent.SCENE_GANG_FIGHT_ZONE_ATTACK);
