namespace MORV.EntityExt;

/// <summary>An invisible entity that acts by its passive skills and its AI.</summary>
public sealed class EntityTrap : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.monster, data.addAttribute);
        SkillCtrl!.InitPassiveSkills();
        AICtrl!.loadDataByID(data.aiId);
    }
}
