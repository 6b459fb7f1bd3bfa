/*
 * Only builds the model named in the entity's data.
 */
namespace MORV.EntityExt;

public sealed class EntityBuild : EntityBase
{
    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);
}
