namespace MORV.EntityExt;

/// <summary>A pet that only shows its skills. Pets in fights have the type Robot.</summary>
public sealed class EntityPet : EntityBase
{
    public override void UpdateHudInfo()
    {
        var data = entityData;
        HudCtrl?.SetHudInfo(data.power == EntityPowerMask.Boss ? "" : data.name, data.level, 1, 1,
            data.vip, firstTitle, data.team_job, data.state, data.gangName, gid);
    }

    protected override void InitDataByType(EntityData data)
    {
        BuildModel(data.modelEffect);
        SkillCtrl!.InitPassiveSkills();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        ShowPlate(entityData.name, "", 0);
    }
}
