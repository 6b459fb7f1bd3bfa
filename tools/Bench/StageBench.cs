/*
 * Opens the packed sample game in a temporary folder and window, enters one scene, runs a
 * measuring action there and tears everything down. Run takes both measurements in one fight, and
 * their order matters: the first needs the live scene, the second ends that scene before it loads
 * the town's surroundings. The frame is measured by calling the camera, light and sound managers
 * directly, without stepping the world. The pictures are drawn for real, so they need the open
 * window.
 */
using System.Numerics;
using Client;
using Engine;
using GameLoad;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>
/// What surrounds a fight: a moving camera, changing light and the sounds of hits; and the town's picture at two qualities.
/// </summary>
internal static unsafe class StageBench
{
    private const int Hits = 60, Town = 1001, Fight = 2002, Lion = 1003;
    private const float Frame = 1 / 60f;

    private static readonly float[] View = [1, 1, 1, 1, 1, 1, 0, 45, 12, 40, 0, 2, 5, 2, 3, 3];

    public static void Run(Figures figures) => InFight(() =>
    {
        MeasureFrame(figures);
        MeasurePictures(figures);
    });

    /// <summary>Measures in a fight of the sample game to which no fighters have been added.</summary>
    internal static void InFight(Action measure)
    {
        // Both arrays are empty, so the fight starts with no players; MeasureFrame adds the two
        // entities it needs itself.
        object?[] arguments = [0, Array.Empty<p_player>(), Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null];
        InScene(Fight, arguments, measure);
    }

    /// <summary>Measures in the town of the sample game with its usual townspeople.</summary>
    internal static void InTown(Action measure) => InScene(Town, null, measure);

    private static void InScene(int scene, object?[]? arguments, Action measure)
    {
        var folder = Directory.CreateTempSubdirectory("stage").FullName;
        GameWindow.Open("Bench", smoothEdges: false);
        try
        {
            // No server runs here, so port 0 merely fills the placeholder in game.txt.
            StartBench.Pack(folder, 0);
            SampleWorld.Open(folder);
            SampleWorld.Enter(scene, arguments);
            measure();
        }
        finally
        {
            // This runs even if the measurement throws. The world is reset while the window still
            // exists, and the folder goes last because the game was opened from it.
            World.Reset();
            GameWindow.Close();
            Directory.Delete(folder, recursive: true);
        }
    }

    private static void MeasureFrame(Figures figures)
    {
        var field = ScenesManager.Instance.currentScene!;
        var role = field.AddEntity(
            new EntityData { gid = 1, entityType = EntityType.Role, camp = EntityCampMask.Self, soundConfId = 10001 })!;
        var lion = ScenesManager.GetSceneEntityConfig(Lion)!;
        (lion.configId, lion.camp, lion.aiId, lion.bornParam) = (Lion, EntityCampMask.Enemy, 0, null);
        var target = field.AddEntity(lion)!;
        // Repeat puts one and the same p_damage object in all 60 places, so a change through any
        // entry shows in all of them.
        p_damage[] hits = [.. Enumerable.Repeat(
            new p_damage { atk_gid = role.gid, gid = target.gid, buff_base_id = -1, type = [] }, Hits)];

        var cameras = CameraSmoothManager.Instance;
        cameras.SetCameraFollowMainTarget(role.transform);
        cameras.SetCameraFollowImme(Vector3.Zero, View);
        var lights = LightmapTurnManager.Instance;
        var proxy = new SceneObject("Light").Add<SceneProxy>();
        (proxy._LightData0, proxy._LightData1) = (new SceneLightingData(), new SceneLightingData { lightmapId = 1 });
        (proxy._LightmapTurnOpen, proxy._LightmapTurnInterval, proxy._LightmapTurnDuration) = (true, 0, 9);
        lights.LightmapTurnEnable = true;
        lights.SetStart(proxy);
        // These 120 steps, two seconds of game time, keep the costs of first use out of the
        // figures.
        for (var i = 0; i < 120; i++) Step();

        figures.Add($"a moving camera, changing light and {Hits} reported hits", Bench.Figures.Compare(400, Step)[0], "ms", 0.2);
        // Only hits by the hero make sounds.
        foreach (var hit in hits) hit.atk_gid = target.gid;
        // One step after the change of attacker stays uncounted, so that whatever the silent path
        // allocates at first doesn't spoil the aim of zero.
        Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) Step();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        figures.Add("of it bytes allocated while none of the hits makes a sound", garbage / 60d, "bytes", 0);

        void Step()
        {
            // The hero moves before the camera is updated, by 0.05 a step or 3 units a second, so
            // the camera has a new place to follow each time.
            role.transform!.Position += new Vector3(0.05f, 0, 0);
            cameras.cameraCtrl!.OnUpdate(Frame);
            lights.Update(Frame);
            FightSoundManager.Instance.RemoteProcess(hits);
        }
    }

    private static void MeasurePictures(Figures figures)
    {
        ScenesManager.Instance.currentScene!.OnDestory();
        Bundle.Open(ResURL.GetABFullPath("shader" + ResURL.AB_EXTENSION, false, true));
        var file = ResURL.GetABFullPath("scenes/sceneqingshi" + ResURL.AB_EXTENSION, false, true);
        // The scene must be the first asset of its bundle, or the cast throws.
        var scene = (SceneAsset)Bundle.Open(file).LoadAll()[0];
        scene.Content!.Copy();
        var surroundings = new MORV.SceneExt.SceneAssetWrap();
        // The surroundings must be initialised before MeasurePicture sets their level.
        surroundings.Init(3);
        CameraSmoothManager.Instance.SetCameraFollowImme(new Vector3(0, 0, 2), View);
        figures.Add("the town's picture at the lowest quality", MeasurePicture(scene: 1, most: 0, shadow: 0), "ms");
        figures.Add("the same at the highest", MeasurePicture(scene: 3, most: 1, shadow: 1), "ms");

        double MeasurePicture(int scene, int most, int shadow)
        {
            // The texture level stays at 3 in both measurements, so the difference comes from the
            // other four settings and the level of the surroundings.
            GameSettingManager.Instance.UpdateGameSetting(new GameSettingData
            {
                graphicsLevel = scene,
                enviorLevel = scene,
                maxQualityLevel = most,
                shadowLevel = shadow,
                textureLevel = 3,
            });
            surroundings.SetSceneAssetLevel(scene);
            return Bench.Figures.Compare(20, static () =>
            {
                ShadowManager.Instance.Render();
                GameWindow.ShowFrame(Frame);
                // OpenGL only queues commands; waiting until they are done brings the drawing
                // itself into the measured time.
                Gl.Finish();
            })[0];
        }
    }
}
