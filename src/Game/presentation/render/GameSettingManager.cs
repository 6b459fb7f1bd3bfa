/*
 * Hands each stored level to GameQualityManager, whose setters apply it at once, and keeps the
 * configuration row of the chosen graphics level for the two values that come from it.
 */
using GameBase.LogExt;

/// <summary>Applies the player's graphics settings, which the scripts store.</summary>
[ForScripts]
public sealed class GameSettingManager : Singleton<GameSettingManager>
{
    private ConfigSerDataGraphicsQuality? _graphicsConfig;

    public void UpdateGameSetting(GameSettingData data)
    {
        _graphicsConfig = ConfigHelper<ConfigSerDataGraphicsQuality>.Default[data.graphicsLevel];
        var quality = GameQualityManager.Instance;
        quality.EntityVisibleLimit = data.personNum;
        quality.EffectLevel = data.effectLevel;
        quality.SceneLevel = data.enviorLevel;
        // Turns the scale around: a stored 3 halves textures 0 times, a stored 1 twice.
        quality.TextureLevel = 3 - data.textureLevel;
        quality.AdvanceLevel = data.maxQualityLevel;
        quality.ShadowLevel = data.shadowLevel;
        quality.HorseLevel = data.horseLevel;
        quality.GlobalEffect = _graphicsConfig?.GlobalEffect ?? 0;
        Log.Debug(Util.PrintProto(data));
    }

    /// <summary>Above 0, figures use their most detailed models.</summary>
    public int GetHighModelLevel() => _graphicsConfig?.HighModel ?? 0;
}
