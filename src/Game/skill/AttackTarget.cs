namespace MORV.EntityExt;

/// <summary>
/// The entity or place that a cast aims at. A target that has left the scene is gone, even if another
/// entity now uses the same object.
/// </summary>
public sealed class AttackTarget(EntityBase attacker)
{
    private static readonly List<EntityTargetData> None = [];

    private EntityBase? _TEntity;

    public bool HasTarget => TEntity is { IsDead: false };

    public EntityBase? TEntity => _TEntity?.IsStill(TGId) == true ? _TEntity : null;

    public Vector3? TPoint { get; private set; }

    /// <summary>The target's gid; 0 without a target.</summary>
    public long TGId { get; private set; }

    public long SGId => attacker.gid;

    /// <summary>The place of the target when it was chosen, and its place now.</summary>
    public Vector3 InitialPoint { get; private set; }

    public Vector3 CurPoint => TEntity?.position ?? InitialPoint;

    public Vector3 CurDir => TEntity?.forward ?? attacker.forward;

    /// <summary>All possible targets, while the cast chooses its direction.</summary>
    public List<EntityTargetData> TargetList { get; private set; } = None;

    /// <summary>Chooses the named target, or else the nearest of the list.</summary>
    public void SetTarget(long targetId, Vector3? targetPos, List<EntityTargetData>? targetList)
    {
        TargetList = targetList ?? None;
        if (TargetList.Count > 1) TargetList.Sort();
        var target = targetId != 0 || TargetList.Count == 0
            ? EntityManager.Instance.GetUpdateEntity(targetId) : TargetList[0].entity;
        TPoint = targetPos;
        if (target is not null) InitialPoint = target.position;
        _TEntity = target is { IsDead: false } ? target : null;
        TGId = _TEntity?.gid ?? 0;
    }

    public void SetTarget(EntityBase target) => SetTarget(target.gid, null, null);

    public void ForgetList() => TargetList = None;

    /// <summary>Forgets the target, but not the list.</summary>
    public void Clear() => (TPoint, TGId, _TEntity, InitialPoint) = (null, 0, null, Vector3.Zero);

    public Vector3? GetPoint(SKILL_POS_TYPE type) => type switch
    {
        SKILL_POS_TYPE.Caster => attacker.position,
        SKILL_POS_TYPE.Target when TGId != 0 => CurPoint,
        SKILL_POS_TYPE.TargetInitialPos when TGId != 0 => InitialPoint,
        SKILL_POS_TYPE.TargetPoint => TPoint,
        _ => null,
    };

    /// <summary>The direction into which the caster turns when the cast begins.</summary>
    public Vector3 GetDir(SKILL_DIR_TYPE type, int faceType)
    {
        var forward = attacker.forward;
        switch (type)
        {
            case SKILL_DIR_TYPE.CasterToTargetPoint when TPoint is { } point:
                return attacker.position.DirOnXZ(point, forward);
            case SKILL_DIR_TYPE.CasterToTarget when faceType != 0 && TargetList.Count > 0:
                var ahead = forward.NormalizeOnXZ();
                return faceType switch { 1 => CalcFaceFront(ahead), 2 => CalcFaceMore(ahead), _ => forward };
            case SKILL_DIR_TYPE.CasterToTarget when TGId != 0:
                return attacker.position.DirOnXZ(CurPoint, forward);
            default:
                return forward;
        }
    }

    /// <summary>
    /// The direction of an event of the cast; null if the event's type needs a target or point that the cast lacks.
    /// </summary>
    public Vector3? GetDir(SKILL_DIR_TYPE2 type) => type switch
    {
        SKILL_DIR_TYPE2.CasterForward => attacker.forward,
        SKILL_DIR_TYPE2.CasterToTargetPoint => TPoint is { } point ? attacker.position.DirOnXZ(point) : null,
        _ when TGId == 0 => null,
        SKILL_DIR_TYPE2.TargetInitialPosToCaster => InitialPoint.DirOnXZ(attacker.position),
        SKILL_DIR_TYPE2.TargetToCaster => CurPoint.DirOnXZ(attacker.position),
        SKILL_DIR_TYPE2.TargetForward => CurDir,
        SKILL_DIR_TYPE2.CasterToTargetInitialPos => attacker.position.DirOnXZ(InitialPoint),
        SKILL_DIR_TYPE2.CasterToTarget => attacker.position.DirOnXZ(CurPoint),
        _ => null,
    };

    /// <summary>The direction to the target that deviates least from the given direction.</summary>
    public Vector3 CalcFaceFront(Vector3 forward)
    {
        var best = float.MaxValue;
        var found = forward;
        foreach (var target in TargetList)
        {
            // The list may contain the attacker.
            if (target.entity == attacker) continue;
            var angle = Space.Angle(forward, target.horDir);
            if (angle >= best) continue;
            (best, found) = (angle, target.horDir);
        }
        return found;
    }

    /// <summary>The direction to the target that is closest to the average direction of all targets.</summary>
    public Vector3 CalcFaceMore(Vector3 defaultForward)
    {
        var sum = Vector3.Zero;
        foreach (var target in TargetList)
            if (target.entity != attacker) sum += target.horDir;
        return CalcFaceFront((sum == Vector3.Zero ? defaultForward : sum).NormalizeOnXZ());
    }
}
