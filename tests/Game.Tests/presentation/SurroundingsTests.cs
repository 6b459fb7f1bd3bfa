/*
 * Checks the surroundings of a scene: groups shown by quality level, shadow, weather, sky,
 * changing light and moving walls. Most tests place a SceneProxy with settings in the world and
 * call Init on the wrap, which carries them into shader globals and shared managers; Clear
 * switches shadow, weather and changing light off again. Since those managers outlive a scene,
 * several tests call Init twice to see what is kept and what is replaced. The light is driven by
 * calling its Update with whole seconds, whereas the wall runs through stepped frames.
 */
using SceneAssetWrap = MORV.SceneExt.SceneAssetWrap;

namespace Game.Tests.Presentation;

public sealed class SurroundingsTests : PresentationTest
{
    private readonly SceneAssetWrap wrap = new();

    private static LightmapTurnManager Lights => LightmapTurnManager.Instance;

    [Theory]
    [InlineData(1, "Environment_S")]
    [InlineData(2, "Environment_S Environment_H FX_S")]
    [InlineData(3, "Environment_S Environment_H FX_S FX_H")]
    [InlineData(7, "Environment_H FX_H")]
    public void A_level_shows_its_groups_and_an_unknown_one_changes_nothing(int level, string shown)
    {
        string[] names = ["Environment_S", "Environment_H", "FX_S", "FX_H"];
        var proxy = AddScene();
        // The groups ending in H start out shown and the others hidden. Level 1 must therefore
        // both show and hide something, and the unknown level 7 is recognised by leaving exactly
        // this state.
        var groups = Array.ConvertAll(names, static name => new SceneObject(name) { Active = name.EndsWith('H') });
        (proxy.propNames, proxy.propValues) = ([.. names], [.. groups]);
        wrap.Init(level);
        // The shown groups come out in the order of the names above, which the cases have to
        // follow.
        Assert.Equal(shown.Split(' '), groups.Where(static g => g.Active).Select(static g => g.Name));
    }

    [Fact]
    public void Without_scene_settings_there_is_no_shadow_and_no_weather()
    {
        // There is no SceneProxy in the world yet, so Init and Update have to manage without
        // settings.
        wrap.Init(3);
        wrap.Update(1);
        Assert.False(ShaderGlobals.HasKeyword("Q_SHADOW") || ShaderGlobals.HasKeyword("Q_WEATHER"));
        AddScene()._WeatherColor = new Color(0.5f, 0.6f, 0.7f);
        wrap.Init(3);
        Assert.True(ShaderGlobals.HasKeyword("Q_SHADOW") && ShaderGlobals.HasKeyword("Q_WEATHER"));
        Assert.Equal(0.6f, ShaderGlobals.GetVector("_WeatherColor").Y);
        Assert.NotNull(ShaderGlobals.GetTexture("_ShadowMap"));
        // The new level takes effect without another Init: the keyword goes, and the texture with
        // it, so no shader keeps reading an old shadow map.
        GameQualityManager.Instance.ShadowLevel = 0;
        Assert.Equal((false, null), (ShaderGlobals.HasKeyword("Q_SHADOW"), ShaderGlobals.GetTexture("_ShadowMap")));
        GameQualityManager.Instance.ShadowLevel = 1;
        Assert.True(ShaderGlobals.HasKeyword("Q_SHADOW"));
        // Clear has to switch both keywords off even though the shadow level is still 1.
        wrap.Clear();
        Assert.False(ShaderGlobals.HasKeyword("Q_SHADOW") || ShaderGlobals.HasKeyword("Q_WEATHER"));
    }

    [Fact]
    public void The_sky_of_the_last_scene_is_forgotten()
    {
        var proxy = AddScene();
        proxy._AdvanceSkyboxTex = new Texture(1, 1, new byte[4]);
        wrap.Init(3);
        Assert.Same(proxy._AdvanceSkyboxTex, AdvanceManager.Instance.AdvanceSkyboxTex);
        // Without a sky of its own the scene must set the shared one to null; skipping the
        // assignment would leave the previous sky in place.
        proxy._AdvanceSkyboxTex = null;
        wrap.Init(3);
        Assert.Null(AdvanceManager.Instance.AdvanceSkyboxTex);
    }

    [Fact]
    public void The_shadow_camera_looks_at_the_hero_at_the_angle_of_the_scene()
    {
        // The layers are set up before the culling mask is restored and before they are looked up
        // by name below.
        GameLayer.Configure();
        CameraManager.Instance.RestoreCullingMask();
        var hero = new SceneObject("Hero") { Position = new Vector3(3, 0, 5) };
        Cameras.cameraMonoFollow.mainTrans = hero;
        AddScene()._ShadowVAngle = 90;
        wrap.Init(3);
        StepFrames(1);
        ShadowManager.Instance.Render();
        // Brings the hero's position into the view of the shadow camera. A depth of 10 with x and
        // y near 0 means that the camera looks straight at the hero from 10 units away.
        var seen = Vector4.Transform(new Vector4(hero.Position, 1), ShaderGlobals.GetMatrix("_ShadowMatrixV"));
        Assert.Equal(10, seen.Z, 3);
        Assert.True(MathF.Abs(seen.X) < 0.02f && MathF.Abs(seen.Y) < 0.02f);
        // Layers that the main camera leaves out throw no shadows.
        var shadows = World.FindAll<Camera>(hiddenToo: true).Single(static camera => camera.Object.Name == "Shadow Camera");
        Assert.True(shadows.Sees(GameLayer.GetLayer(GameLayer.Role)));
        CameraManager.Instance.HideRoleAndPlayerCullingMask();
        // The main camera's mask has changed, and the shadow camera is drawn once more before its
        // own mask is read. Role must be gone from it and NPC still be there.
        ShadowManager.Instance.Render();
        Assert.Equal((false, true),
            (shadows.Sees(GameLayer.GetLayer(GameLayer.Role)), shadows.Sees(GameLayer.GetLayer(GameLayer.NPC))));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_light_changes_after_a_pause_and_then_changes_back()
    {
        StartTurning();
        var weights = new List<float>();
        for (var i = 0; i < 16; i++)
        {
            // One call stands for one second, so the list below can be read as seconds.
            Lights.Update(1);
            weights.Add(MathF.Round(Lights.CurrentLightmapWeight, 2));
        }
        // Three seconds of pause at 0, then four of change at 1 / 4 = 0.25 each, which reaches 1
        // at the seventh. After three more at 1 the way back begins, and 0 is reached at the
        // fourteenth.
        Assert.Equal([0, 0, 0, 0.25f, 0.5f, 0.75f, 1, 1, 1, 1, 0.75f, 0.5f, 0.25f, 0, 0, 0], weights);
        Assert.Equal(0, ShaderGlobals.GetFloat("_LightmapTurnWeight"));
    }

    [Fact]
    public void A_forced_light_is_reached_and_held()
    {
        StartTurning();
        for (var i = 0; i < 8; i++) Lights.Update(1);
        // Automatic change is still on, so this weight does not last: the forced 0.5 is what is
        // found in the end.
        Lights.TurnLightmapManually(0.1f);
        Lights.TurnLightmapToForceWeight(true, 0.5f);
        // Thirty seconds are more than two full rounds of 14, so a weight of 0.5 at the end is
        // held and not just passed through.
        for (var i = 0; i < 30; i++) Lights.Update(1);
        Assert.Equal(0.5f, Lights.CurrentLightmapWeight);
        // Once automatic change is off, a weight set by hand applies at once, even over the forced
        // one.
        Lights.LightmapTurnAuto = false;
        Lights.TurnLightmapManually(0.1f);
        Assert.Equal(0.1f, Lights.CurrentLightmapWeight);
    }

    [Fact]
    public void The_same_scene_entered_again_keeps_its_time_of_day()
    {
        var proxy = StartTurning();
        // Three seconds of pause and two of change at 0.25 bring the weight to 0.5.
        for (var i = 0; i < 5; i++) Lights.Update(1);
        wrap.Clear();
        Assert.False(ShaderGlobals.HasKeyword("Q_LIGHTMAP_TURN"));
        wrap.Init(3);
        // Clear switched the keyword off but did not forget the weight, so the same scene goes on
        // from 0.5.
        Assert.Equal(0.5f, Lights.CurrentLightmapWeight);
        wrap.Clear();
        // Under another scene name the remembered weight no longer counts, and the light starts
        // from 0.
        ScenesManager.Instance.currSceneName = "SceneElsewhere";
        wrap.Init(3);
        Assert.Equal(0, Lights.CurrentLightmapWeight);
        // A change of light needs two sets of data; without the second it has to stay closed
        // although the settings ask for it.
        proxy._LightData1 = null;
        wrap.Init(3);
        Assert.False(Lights.LightmapTurnOpen);
    }

    [Fact]
    public void A_wall_is_seen_to_rise_and_to_sink()
    {
        var scene = new SceneObject("Scene");
        var wall = new SceneObject("1", scene) { Position = new Vector3(2, 1, 0), Active = false };
        var look = new SceneObject("Look", scene) { Active = false };
        wall.Add<SwitchedWall>().Look = look;
        wall.Active = true;
        StepFrames(2);
        // The wall's place is at a height of 1 and its sunken place at -2. A height between the
        // two after two frames shows that it is rising and has not jumped.
        Assert.InRange(look.Position.Y, -1.9f, 0.5f);
        StepFrames(60);
        AssertLook(new Vector3(2, 1, 0), true);
        // Turns the wall round while it is still sinking; it must come back to its exact place and
        // not to one shifted by the broken movement.
        wall.Active = false;
        StepFrames(20);
        wall.Active = true;
        StepFrames(60);
        AssertLook(new Vector3(2, 1, 0), true);
        wall.Active = false;
        StepFrames(60);
        AssertLook(new Vector3(2, -2, 0), false);
        // A scene may be destroyed while its wall is up.
        wall.Active = true;
        scene.Destroy();
        StepFrames(2);
        Assert.Empty(LoggedErrors);

        void AssertLook(Vector3 place, bool isSeen) => Assert.Equal((place, isSeen), (look.Position, look.Active));
    }

    /// <summary>
    /// Init receives a level and no proxy, so what it applies has to be found in the world through
    /// this object.
    /// </summary>
    private static SceneProxy AddScene() => new SceneObject("Scene") { Tag = GameTag.Scene }.Add<SceneProxy>();

    /// <summary>A scene whose light changes over four seconds, after a pause of three.</summary>
    private SceneProxy StartTurning()
    {
        var proxy = AddScene();
        (proxy._LightData0, proxy._LightData1) = (new SceneLightingData(), new SceneLightingData { lightmapId = 1 });
        (proxy._LightmapTurnOpen, proxy._LightmapInitRandom) = (true, false);
        (proxy._LightmapTurnInterval, proxy._LightmapTurnDuration) = (3, 4);
        // The change is enabled before Init. A random start is off above, so the weight begins at
        // 0 and the expected values can be counted out.
        Lights.LightmapTurnEnable = true;
        wrap.Init(3);
        return proxy;
    }
}
