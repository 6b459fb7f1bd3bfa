/*
 * Sets up attributes, AI and path finding on the navigation mesh from the entity's data, then
 * builds the model. The HUD follows in `OnModelLoaded`.
 */
namespace MORV.EntityExt;

/// <summary>A hunter that walks about in the dragon hunt and can't be attacked.</summary>
public sealed class EntityDragonRobot : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId);
        AICtrl!.loadDataByID(data.aiId);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        BuildModel(data.modelEffect);
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        var data = entityData;
        // The rates are read here, so the HUD starts with the values at loading time.
        HudCtrl!.InitHudInfo(data.display, hudPoint, data.name, data.level, GetHpRate(), GetArmorRate(),
            data.vip, firstTitle, data.team_job, data.state, "", 0);
    }
}
