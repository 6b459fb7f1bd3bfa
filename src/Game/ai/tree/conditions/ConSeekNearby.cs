/*
 * Asks EntityManager whether an entity of the given type and camps lies between 0 and radius from
 * the owner.
 */
namespace BT;

/// <summary>Whether an entity of a type and of certain camps is near.</summary>
public sealed class ConSeekNearby : ConditionNode
{
    /// <summary>
    /// Keeps the shift between 0 and 31: type 3 gives the mask 8, and type 33 wraps round to the
    /// mask 2.
    /// </summary>
    private const int TypeBits = 31;

    public int campMask = EntityCampMask.All;
    public int type;
    public float radius;

    public ConSeekNearby() => tips = "条件节点:查询指定的类型的单位";

    public void ConSeekNearbyInit(bool isTrue, int campMask, int type, float radius) =>
        (this.isTrue, this.campMask, this.type, this.radius) = (isTrue, campMask, type, radius);

    protected override bool IsMet(AICtrl agent) => EntityManager.Instance.HasEntityInRange(
        agent.Entity.position, agent.Entity.gid, agent.Entity.camp, 0, radius, campMask, 1 << (type & TypeBits));
}
