namespace MORV.EntityExt;

/// <summary>A hero in a panel that shows a skill.</summary>
public sealed class EntitySkillShow : EntityHero
{
    /// <summary>Always reports success: a showcase has no tips for refused skills.</summary>
    public override SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto)
    {
        SkillCtrl!.UseSkill(skillId, skillLv, targetId, targetPos, forceAuto, lockTarget: false);
        return SkillResult.None;
    }

    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.player);
        BuildModel(data.modelEffect);
    }

    protected override void OnModelLoaded(Animator? animator) => AnimatorCtrl!.InitAnimator(animator);
}
