/// <summary>Levels of the graphics settings. Each takes effect when it is set, and lasts over all scenes.</summary>
public sealed class GameQualityManager : Singleton<GameQualityManager>
{
    private const int FullScene = 3;

    /// <summary>The maximum number of visible other players in a city.</summary>
    public int EntityVisibleLimit
    {
        get;
        set
        {
            field = value;
            ScenesManager.Instance.UpdateEntityVisibleInfo();
        }
    }

    /// <summary>1 to 3; other values count as the lowest level.</summary>
    public int EffectLevel
    {
        get;
        set
        {
            field = value;
            EffectAssetManager.Instance.AssetLevel = value is >= 1 and <= 3 ? value : 0;
        }
    }

    /// <summary>1 to 3; other values count as 1.</summary>
    public int SceneLevel
    {
        get;
        set
        {
            field = value;
            var level = value is 2 or FullScene ? value : 1;
            if (level != FullScene) CommandBufferRefraction.Cleanup();
            ScenesManager.Instance.AssetLevel = level;
            ShaderManager.Instance.SetShaderLOD(level * 1000);
            LightmapTurnManager.Instance.LightmapTurnEnable = level > 1;
            ChoosePictureEffects();
        }
    }

    /// <summary>How often textures are halved, 0 to 4; other values count as 0.</summary>
    public int TextureLevel
    {
        get;
        set
        {
            field = value;
            TextureQuality.DroppedLevels = value is >= 0 and <= 4 ? value : 0;
        }
    } = 1;

    public int ShadowLevel
    {
        get;
        set
        {
            field = value;
            ShadowManager.Instance.ShadowEnable = value != 0;
            EntityManager.Instance.SetActiveEntityShadowVisible();
        }
    }

    public int WeatherLevel
    {
        get;
        set
        {
            field = value;
            WeatherManager.Instance.WeatherEnable = value != 0;
        }
    }

    /// <summary>Above 0, bright places glow. The water then works without a picture of its own.</summary>
    public int AdvanceLevel
    {
        get;
        set
        {
            field = value;
            ChoosePictureEffects();
        }
    }

    /// <summary>Above 0, other players are shown on their mounts.</summary>
    public int HorseLevel
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var player in EntityManager.Instance.GetAllEntityPlayer()) ((EntityHero)player).EnableRiding(value > 0);
        }
    }

    /// <summary>Above 0, the effects of other players' clothes are shown.</summary>
    public int GlobalEffect
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var player in EntityManager.Instance.GetAllEntityPlayer()) player.EnableFashionEffect(value > 0);
        }
    }

    /// <summary>Whether figures cast shadows of their own shape.</summary>
    public bool RealTimeShadowEnable => ShadowLevel > 0;

    /// <summary>Whether entities of this type count towards the limit of visible players.</summary>
    public bool IsEntityVisibleTargetType(EntityType type) => type == EntityType.Player;

    public bool IsEntityVisibleTargetScene(SceneType type) => type != SceneType.Fight;

    private void ChoosePictureEffects()
    {
        if (CameraSmoothManager.GetInstance() is not { } cameras) return;
        cameras.cameraMonoBloom.BloomEnable = AdvanceLevel != 0;
        cameras.cameraMonoWater.WaterEnable = SceneLevel == FullScene && AdvanceLevel == 0;
    }
}
