using Engine;
using GameData;
using MORV.SceneExt;

/// <summary>Starts the game without its start-up, in an empty scene, from the configuration as texts.</summary>
public sealed class Test : Component
{
    protected override void OnStart()
    {
        ConfigManager.isResourcesLoad = ConfigImporter.isResourcesLoad = true;
        Object.Add<ConfigImporter>().SetCompleteHandler(Begin);
    }

    private void Begin()
    {
        CameraManager.Instance.OnInitialize();
        Object.Add<GlobalTimer>();
        Object.Add<CTimerManager>();
        ScenesManager.ParseSceneEntityConfig();
        // Gap: the joystick comes, and a role stands at the origin with the camera behind it.
    }
}
