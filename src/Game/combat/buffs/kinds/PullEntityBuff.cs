/*
 * Each update works out the place anew, since caster and bearer may move, then searches around the
 * bearer and moves what it finds one step towards that place. Without a caster nothing is pulled.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>
/// Pulls the entities around its bearer to a place near its caster. The server's buffs do so on this client too.
/// </summary>
[BuffKind(BuffTypeEnum.PullMonsters)]
public sealed class PullEntityBuff : BuffBase
{
    private readonly List<EntityTargetData> found = [];

    protected override int LeastArgs => 5;

    protected override void OnUpdate(float deltaTime)
    {
        if (Caster is not { } caster) return;
        var step = GetArgs(0) / Constants.UnitOfDistance * deltaTime;
        var offset = new Vector3(GetArgs(2), GetArgs(3), GetArgs(4)) / Constants.UnitOfDistance;
        // The offset starts at the caster but is turned by the bearer's direction.
        var place = caster.position + Vector3.Transform(offset, Space.LookRotation(Entity.forward));
        found.Clear();
        EntityManager.Instance.GetEntityListInRange(found, Entity.position, Entity.gid, Entity.camp,
            0, GetArgs(1) / Constants.UnitOfDistance, EntityCampMask.All, -1);
        foreach (var target in found)
        {
            var entity = target.entity;
            if (entity == Entity || !entity.canBeAttack || entity.UnCapture > 0) continue;
            entity.StopMove();
            entity.StopPath();
            var way = place - entity.position;
            // The step is cut to the distance left, so nothing overshoots: 0.2 away with a step of
            // 0.5, an entity moves 0.2.
            entity.MoveStep(way.Normalized() * Math.Min(step, way.Length()), out _);
        }
    }
}
