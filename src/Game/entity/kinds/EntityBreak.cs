namespace MORV.EntityExt;

/// <summary>A breakable object. Hits reach it, but no search for targets finds it.</summary>
public sealed class EntityBreak : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId);
        BuildModel(data.modelEffect);
    }
}
