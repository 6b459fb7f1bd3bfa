namespace MORV.EntityExt;

/// <summary>A building of the scene.</summary>
public sealed class EntityBuild : EntityBase
{
    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);
}
