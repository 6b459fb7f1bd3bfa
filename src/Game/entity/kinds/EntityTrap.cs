namespace MORV.EntityExt;

/// <summary>Something unseen that acts by its passive skills and its mind.</summary>
public sealed class EntityTrap : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.monster, data.addAttribute);
        SkillCtrl!.InitPassiveSkills();
        AICtrl!.loadDataByID(data.aiId);
    }
}
