using GameBase.LogExt;

/// <summary>Takes the player's choices for the graphics from the scripts, which keep them.</summary>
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
        quality.TextureLevel = 3 - data.textureLevel;
        quality.AdvanceLevel = data.maxQualityLevel;
        quality.ShadowLevel = data.shadowLevel;
        quality.HorseLevel = data.horseLevel;
        quality.GlobalEffect = _graphicsConfig?.GlobalEffect ?? 0;
        Log.Debug(Util.PrintProto(data));
    }

    /// <summary>Above 0 figures come in their richest form.</summary>
    public int GetHighModelLevel() => _graphicsConfig?.HighModel ?? 0;
}
