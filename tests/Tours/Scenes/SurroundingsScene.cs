/*
 * Puts a hero on a loaded map and keeps the map's surroundings running. Build opens the sample
 * game, makes timers, interface camera and managers ready, copies the map, adds the hero and aims
 * the camera at him; the three named scenes only choose map and place. The Surroundings component
 * added at the end updates its wrap each step, renders shadows and weather in the late step and
 * clears the wrap when destroyed.
 */
using SceneAssetWrap = MORV.SceneExt.SceneAssetWrap;

namespace Tours.Scenes;

/// <summary>The hero on one of the sample game's maps, with light, shadows, weather and water.</summary>
internal static class SurroundingsScene
{
    /// <summary>How the sample game's maps are seen.</summary>
    public static readonly float[] View = [1, 1, 1, 1, 1, 1, 0, 45, 12, 40, 0, 2, 5, 2, 3, 3];

    public static void BuildTown() => Build("sceneqingshi", new Vector3(0, 0, 2));

    public static void BuildShore() => Build("sceneqingshi", new Vector3(-1, 0, -7.5f));

    public static void BuildCourt() => Build("scenezhuyuan", new Vector3(-2, 0, -11));

    public static void Build(string map, Vector3 place, float distance = 12, float pitch = 40)
    {
        SampleGame.Open();
        new SceneObject("Timers").Add<CTimerManager>();
        ViewTree.UICamera = TestScenes.AddCanvas().Camera;
        CameraManager.Instance.OnInitialize();
        GameQualityManager.Instance.SceneLevel = 3;
        SampleGame.Load<SceneAsset>("scenes/" + map).Content!.Copy();
        var hero = MapScene.AddFigure(1001, place, 160, skins: [1001, 1101]);
        hero.Name = "Hero";
        GameLayer.SetLayer(hero, GameLayer.Role, recursive: true);
        CameraSmoothManager.Instance.SetCameraFollowMainTarget(hero);
        // Distance and pitch take the places of View[8] and View[9]; their defaults, 12 and 40,
        // equal the values there.
        CameraSmoothManager.Instance.SetCameraFollowImme(place, [.. View[..8], distance, pitch, .. View[10..]]);
        new SceneObject("Surroundings").Add<Surroundings>();
    }

    /// <summary>Updates light, shadows and weather, as the current scene does in the game.</summary>
    public sealed class Surroundings : Component
    {
        public SceneAssetWrap Wrap { get; } = new();

        protected override void OnCreate() => Wrap.Init(3);

        protected override void OnStep() => Wrap.Update(Clock.FrameTime);

        protected override void OnLateStep()
        {
            ShadowManager.Instance.Render();
            WeatherManager.Instance.Render();
        }

        protected override void OnDestroy() => Wrap.Clear();
    }
}
