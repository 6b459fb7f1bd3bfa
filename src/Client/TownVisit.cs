/*
 * Loads the town's scene and shows four posed figures before a fixed camera. OnCreate reads the
 * file list before it asks for a name, then loads the scene with Enter as the callback. Enter sets
 * the camera, gathers the meshes of the outfit and builds the figures once the model is there.
 */
using System.Numerics;
using Engine;
using GameLoad;

namespace Client;

/// <summary>Brings the player into the town.</summary>
internal sealed class TownVisit : Component
{
    /// <summary>
    /// The skins that are merged into one mesh for each figure.
    /// </summary>
    private static readonly int[] Outfit = [1001, 1101, 1301];

    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
        ResourceManager.Instance.LoadScene(ResourceManager.Instance.GetAssetName(AssetType.Scene, "qingshi"), "qingshi", Enter);
    }

    private void Enter()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.FieldOfView = 45;
        camera.Clear = ClearMode.Sky;
        camera.Object.Angles = new Vector3(25, 0, 0);
        // Steps back 7 units from the point (0, 1, 7), so that it lies in the middle of the view.
        // The figures stand at the same depth, z = 7.
        camera.Object.Position = new Vector3(0, 1, 7) - camera.Object.Forward * 7;
        var meshes = new List<Mesh>();
        foreach (var id in Outfit)
        {
            ResourceManager.Instance.LoadAsset<Mesh>(AssetType.ModelSkin, ResourceManager.Instance.GetAssetName(AssetType.ModelSkin, id),
                mesh => meshes.Add(mesh!));
        }
        // Asked for after the meshes, since its callback merges those that the list holds by then.
        ResourceManager.Instance.LoadAsset<Template>(AssetType.Model, ResourceManager.Instance.GetAssetName(AssetType.Model, 1001), t =>
        {
            var i = 0;
            EngineLog.Info($"model {t} meshes {meshes.Count} {meshes.Sum(m => m.Positions.Length)}");
            foreach (var (x, state) in new[] { (-2f, "Idle"), (-0.7f, "Run"), (0.7f, "Attack1"), (2f, "Skill1_1") })
            {
                var hero = t!.Copy();
                hero.Position = new Vector3(x, 0, 7);
                // Each figure is turned 20 degrees further: 150, 170, 190 and 210.
                hero.Angles = new Vector3(0, 150 + 20 * i++, 0);
                var skin = hero.GetBelow<SkinnedRenderer>()!;
                var bones = skin.Bones.ToArray();
                skin.Mesh = MeshMerger.Merge("hero", meshes);
                skin.Bones = [.. meshes.SelectMany(_ => bones)];
                skin.SharedMaterials = [new Material(), new Material(), new Material()];
                var animator = hero.Get<Animator>()!;
                animator.Play(state, 0, 0.4f);
                if (state != "Idle") animator.Speed = 0;
                // Applies the pose without moving time on, so that the bounds and bones logged
                // next belong to it. Speed 0 holds all but Idle there.
                animator.Evaluate(0);
                EngineLog.Info($"{hero.Position} {skin.WorldBounds} {skin.Bones.Count} {skin.Bones[3]!.Position} {skin.IsRunning} {skin.Mesh!.BindPoses.Length} {skin.Mesh.Weights.Length} {animator.CurrentState()}");
            }
        });
    }
}
