namespace MORV.EntityExt;

/// <summary>Whom or what place a cast is meant for.</summary>
public sealed class AttackTarget(EntityBase attacker)
{
    // Gap: targets are chosen, and points and directions found by them.

    private static AttackTarget? sTempAttackTarget;

    public bool HasTarget => TEntity is { IsDead: false };

    public EntityBase? TEntity { get; private set; }

    public Vector3? TPoint { get; private set; }

    public long TGId { get; private set; }

    public long SGId => attacker.gid;

    /// <summary>Where the target stood when it was chosen, and where it stands.</summary>
    public Vector3 InitialPoint { get; private set; }

    public Vector3 CurPoint => TEntity?.position ?? InitialPoint;

    public Vector3 CurDir => TEntity?.forward ?? attacker.forward;

    public List<EntityTargetData>? TargetList { get; private set; }

    /// <summary>One for all who need it for a moment.</summary>
    public static AttackTarget GetTemp(EntityBase attacker) => sTempAttackTarget = new AttackTarget(attacker);

    public void SetTarget(long targetId, Vector3 targetPos, long[]? targetGIds) { }

    public void SetTarget(long targetId, Vector3? targetPos, List<EntityTargetData>? targetList) { }

    public void Clear() { }

    public Vector3? GetPoint(SKILL_POS_TYPE type) => null;

    /// <summary>Where the caster turns when the cast begins.</summary>
    public Vector3 GetDir(SKILL_DIR_TYPE type, int faceType) => attacker.forward;

    /// <summary>Where an event of the cast points.</summary>
    public Vector3? GetDir(SKILL_DIR_TYPE2 type) => null;
}
