/*
 * Runs the real `Settings.lua` in the script host and follows a choice from the script to
 * `GameQualityManager` and to the stored preferences.
 */
namespace Game.Tests.Presentation;

/// <summary>The sample game's script for the player's graphics settings.</summary>
public sealed class GraphicsChoiceTests : ScriptHostTest
{
    [Fact]
    public void Settings_take_effect_and_are_stored()
    {
        Package.AddShaders();
        Preferences.Open(null);
        SetTable(Enumerable.Range(1, 3).Select(static id => new ConfigSerDataGraphicsQuality { key = id.ToString(), ID = id }));
        Start("settings = require 'base.Settings' settings.apply()",
            ("Settings.lua", File.ReadAllText(Path.Combine(PackageFolder.Content, "scripts/base/Settings.lua"))));
        // The state after `apply` differs from both values set below, so each later change must
        // come from `settings.set`.
        Assert.Equal((3, true), (GameQualityManager.Instance.SceneLevel, GameQualityManager.Instance.RealTimeShadowEnable));
        Value("settings.set('enviorLevel', 1)");
        Value("settings.set('shadowLevel', 0)");
        Assert.Equal((1, false), (GameQualityManager.Instance.SceneLevel, GameQualityManager.Instance.RealTimeShadowEnable));
        Assert.Equal("1", Preferences.GetText(LocalPrefs.ENVIOR_LEVEL_SET));
        Assert.Empty(LoggedErrors);
    }
}
