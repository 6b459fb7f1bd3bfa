/*
 * Builds by hand the camera, timers, tables and input for a scene, and only then adds two entities
 * on opposite sides: a Role in camp 1 and a Player in camp 2.
 */
using System.Globalization;
using MORV.InputExt;

/// <summary>Lets two fighters meet in an empty scene, to test their AIs.</summary>
public sealed class AITest : Component
{
    protected override void OnStart()
    {
        CameraManager.Instance.OnInitialize();
        Object.Add<GlobalTimer>();
        Object.Add<CTimerManager>();
        EntityManager.LoadEntityConfig();
        Object.Add<JoystickManager>();
        if (Camera.Main is { } camera) UIHudManager.Instance.InitHud(camera, active: true);
        SkillCfgMgr.Initialize();
        AddEntity(1, EntityType.Role, 1);
        AddEntity(2, EntityType.Player, 2);
    }

    private static EntityBase? AddEntity(long gid, EntityType type, int camp)
    {
        var entity = EntityManager.Instance.CreateEntity(type, gid);
        // The gid also serves as the name, so gid 1 is called "1"; if no entity was created, this
        // step is skipped.
        entity?.InitData(
            new EntityData { gid = gid, name = gid.ToString(CultureInfo.InvariantCulture), camp = camp, entityType = type });
        return entity;
    }
}
