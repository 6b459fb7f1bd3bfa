/*
 * Sends player settings through `GameSettingManager` and checks what they change in scenes,
 * shaders, cameras and textures. `Send` is the one way in, and the results are read from the
 * shared managers, so each test states every setting it depends on.
 */
namespace Game.Tests.Presentation;

public sealed class QualityTests : PresentationTest
{
    /// <summary>
    /// Level 2 is the one row of the table, which lets a test ask for a level without a row.
    /// </summary>
    public QualityTests() =>
        SetTable(new ConfigSerDataGraphicsQuality { key = "2", ID = 2, HighModel = 1, GlobalEffect = 1 });

    [Theory]
    [InlineData(0, 0, 1, false, false, false)]
    [InlineData(1, 1, 1, false, false, true)]
    [InlineData(2, 0, 2, true, false, false)]
    [InlineData(3, 0, 3, true, true, false)]
    [InlineData(3, 1, 3, true, false, true)]
    public void The_levels_of_the_settings_decide_on_models_water_and_bloom(
        int scene, int most, int level, bool turns, bool water, bool bloom)
    {
        // Scene level 0 is raised to 1, and the shader detail is the level times 1000. Bloom
        // follows `maxQualityLevel`, while water needs scene level 3 without it: (3, 0) has water,
        // (3, 1) has bloom instead.
        Send(new GameSettingData { enviorLevel = scene, maxQualityLevel = most });
        Assert.Equal((level, level * 1000, turns),
            (ScenesManager.Instance.AssetLevel, ShaderGlobals.HighestDetail, LightmapTurnManager.Instance.LightmapTurnEnable));
        Assert.Equal((water, bloom), (Cameras.cameraMonoWater.WaterEnable, Cameras.cameraMonoBloom.BloomEnable));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(0, 3)]
    [InlineData(-1, 4)]
    [InlineData(4, 0)]
    public void Low_texture_levels_drop_the_largest_mipmaps(int texture, int dropped)
    {
        Send(new GameSettingData { textureLevel = texture });
        // The number is 3 minus the level, but not below 0: -1 drops 4 mipmaps, and level 4 drops
        // none.
        Assert.Equal(dropped, TextureQuality.DroppedLevels);
        // The value is static and would otherwise reach the textures of later tests.
        TextureQuality.DroppedLevels = 0;
    }

    [Fact]
    public void The_row_of_the_graphics_level_has_the_other_values()
    {
        Send(new GameSettingData { graphicsLevel = 2, shadowLevel = 0, personNum = 20 });
        var quality = GameQualityManager.Instance;
        Assert.Equal((1, 1, 20, false),
            (GameSettingManager.Instance.GetHighModelLevel(), quality.GlobalEffect,
                quality.EntityVisibleLimit, quality.RealTimeShadowEnable));
        // No row has the number 9, so the values of the earlier row must fall back to 0 and not
        // linger.
        Send(new GameSettingData { graphicsLevel = 9 });
        Assert.Equal((0, 0, true),
            (GameSettingManager.Instance.GetHighModelLevel(), quality.GlobalEffect, quality.RealTimeShadowEnable));
    }

    private static void Send(GameSettingData data) => GameSettingManager.Instance.UpdateGameSetting(data);
}
