namespace MORV.EntityExt;

/// <summary>Something to break. Blows hit it, but nobody aims at it.</summary>
public sealed class EntityBreak : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId);
        BuildModel(data.modelEffect);
    }
}
