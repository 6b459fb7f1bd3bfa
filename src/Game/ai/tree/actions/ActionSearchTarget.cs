/*
 * Searches around the owner once on entry, filters and trims the hits in the blackboard's
 * SearchTargets, and picks the main target from what is left. Excute searches nothing: it reports
 * the outcome that OnEnter stored, so OnEnter must run first.
 */
namespace BT;

/// <summary>Finds entities and stores them on the blackboard; one of them becomes the preferred target.</summary>
public sealed class ActionSearchTarget : ActionNode
{
    /// <summary>
    /// Bit n stands for the EntityType with the value n, which is the form KindMask passes to the
    /// search.
    /// </summary>
    private const int Players = 1 << (int)EntityType.Role | 1 << (int)EntityType.Player
        | 1 << (int)EntityType.PlayerMirror | 1 << (int)EntityType.RoleMirror;

    private const int Pets = 1 << (int)EntityType.Pet | 1 << (int)EntityType.Robot;

    public int campMask;
    public EntityFlags typeMask;
    public float minRange;
    public float maxRange;

    /// <summary>The largest number of entities to store; 0 for all.</summary>
    public int maxCount;
    public MainType mainType;

    /// <summary>
    /// What the range search returned, before the pet filter and the trim to maxCount.
    /// </summary>
    private bool success;

    public enum MainType
    {
        None,
        Nearest,
        Random,
    }

    [Flags]
    public enum EntityFlags
    {
        All = -1,
        Never = 0,
        Player = 1,
        Pet = 2,
    }

    /// <summary>
    /// All gives -1, a mask with every bit set; Player and Pet together join both masks, and Never
    /// gives 0.
    /// </summary>
    private int KindMask => typeMask == EntityFlags.All ? -1
        : (typeMask.HasFlag(EntityFlags.Player) ? Players : 0) | (typeMask.HasFlag(EntityFlags.Pet) ? Pets : 0);

    public void ActionSearchTargetInit(int campMask, EntityFlags typeMask, float minRange, float maxRange,
        int maxCount, MainType mainType)
    {
        (this.campMask, this.typeMask) = (campMask, typeMask);
        (this.minRange, this.maxRange) = (minRange, maxRange);
        (this.maxCount, this.mainType) = (maxCount, mainType);
    }

    public override void OnEnter(AICtrl agent)
    {
        var (self, found) = (agent.Entity, agent.BlackBoard.SearchTargets);
        // The list lives on the blackboard and outlasts this node's run, so hits of an earlier
        // search are removed first.
        found.Clear();
        success = EntityManager.Instance.GetEntityListInRange(
            found, self.position, self.gid, self.camp, minRange, maxRange, campMask, KindMask);
        // Pets, partners and opponents all have the type Robot.
        if (typeMask != EntityFlags.All && typeMask.HasFlag(EntityFlags.Pet))
            found.RemoveAll(static target => target.entity is EntityRobot { IsPet: false });
        while (maxCount > 0 && found.Count > maxCount) found.RemoveAt(RandomSource.Range(0, found.Count));
        // Chosen after the filter and the trim, so that the main target is one of the stored
        // entities.
        var main = ChooseMain(found);
        // The EntityInfo is replaced only when the choice differs from the stored one; a null
        // choice clears it.
        if (agent.BlackBoard.SearchMainTarget != main)
            agent.BlackBoard.SearchMainTarget = main is null ? null : new EntityInfo(main);
    }

    public override State Excute(AICtrl agent) => success ? State.SUCCESS : State.FAIL;

    private EntityBase? ChooseMain(List<EntityTargetData> found)
    {
        if (found.Count == 0 || mainType is not (MainType.Nearest or MainType.Random)) return null;
        if (mainType == MainType.Random) return found[RandomSource.Range(0, found.Count)].entity;
        // The strict comparison keeps the earlier entry on a tie: distances 5, 3, 3 give the
        // second one.
        var nearest = found[0];
        foreach (var target in found)
            if (target.horDis < nearest.horDis) nearest = target;
        return nearest.entity;
    }
}
