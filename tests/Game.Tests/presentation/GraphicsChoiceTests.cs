using Engine;
using GameData;

namespace Game.Tests.Presentation;

/// <summary>The sample game's own script for the player's choice.</summary>
public sealed class GraphicsChoiceTests : ScriptHostTest
{
    [Fact]
    public void The_choice_reaches_the_core_and_is_kept()
    {
        Package.AddShaders();
        Preferences.Open(null);
        SetTable(Enumerable.Range(1, 3).Select(static id => new ConfigSerDataGraphicsQuality { key = id.ToString(), ID = id }));
        Start("graphics = require 'common.Graphics' graphics.apply()",
            ("Graphics.lua", File.ReadAllText(Path.Combine(PackageFolder.Content, "scripts/common/Graphics.lua"))));
        Assert.Equal((3, true), (GameQualityManager.Instance.SceneLevel, GameQualityManager.Instance.RealTimeShadowEnable));
        Value("graphics.choose(1)");
        Assert.Equal((1, false), (GameQualityManager.Instance.SceneLevel, GameQualityManager.Instance.RealTimeShadowEnable));
        Assert.Equal(1, Preferences.GetInt(LocalPrefs.GRAPHIC_QUALITY_SET));
        Assert.Empty(LoggedErrors);
    }
}
