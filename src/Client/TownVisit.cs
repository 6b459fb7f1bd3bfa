using System.Numerics;
using Engine;
using GameLoad;

namespace Client;

/// <summary>Brings the player into the town.</summary>
internal sealed class TownVisit : Component
{
    protected override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
        var town = ResourceManager.Instance.GetAssetName(AssetType.Scene, "qingshi");
        ResourceManager.Instance.LoadScene(town, "qingshi", Enter);
    }

    private void Enter()
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.FieldOfView = 45;
        camera.Clear = ClearMode.Sky;
        camera.Object.Angles = new Vector3(38, 0, 0);
        camera.Object.Position = new Vector3(0, 0, 2) - camera.Object.Forward * 22;
    }
}
