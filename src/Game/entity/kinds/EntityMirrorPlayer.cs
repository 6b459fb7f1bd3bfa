namespace MORV.EntityExt;

/// <summary>A copy of a player that fights on its own with the strength of a monster.</summary>
public sealed class EntityMirrorPlayer : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId);
        AICtrl!.loadDataByID(data.aiId);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        BuildModel(data.modelEffect);
        RunDustCtrl!.InitRunDustCtrl(data.SoleDustId);
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        if (power != EntityPowerMask.Boss) ShowPlate(entityData.name, "", 0);
    }
}
