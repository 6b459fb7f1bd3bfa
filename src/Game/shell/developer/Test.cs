using MORV.InputExt;

/// <summary>Starts the game without its start-up in an empty scene, with the configuration from text files.</summary>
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
        EntityManager.LoadEntityConfig();
        ScenesManager.ParseSceneEntityConfig();
        Object.Add<JoystickManager>();
        if (EntityManager.Instance.CreateEntity(EntityType.Role, -1) is not { } role) return;
        var camera = CameraSmoothManager.GetInstance();
        camera?.SetCameraFollowMainTarget(role.transform);
        // Five switches, two offsets, the field of view, the distance, two angles, and the damping of each value.
        camera?.SetCameraFollow([1, 1, 1, 1, 1, 0.63f, 0, 45, 7.6f, 30, 190, 2, 6, 2, 5, 5]);
        role.InitData(new EntityData
        {
            name = "试手的人",
            entityType = EntityType.Role,
            gid = -1,
            lifeTime = -1,
            attrId = 10001,
            modelId = 10002,
            bodySkinId = 1000201,
            bodyMatId = 1000205,
            weaponSkinId = 1010201,
            weaponMatId = 1010201,
            bodySize = new Vector3(0.5f, 2, 0.5f),
            boxSize = new Vector3(0.5f, 2, 0.5f),
        });
        role.MoveSpeed = 600;
    }
}
