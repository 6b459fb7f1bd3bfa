namespace MORV.EntityExt;

/// <summary>The choice of the target by aggro and by the common target of the entity's group.</summary>
public sealed partial class AICtrl
{
    /// <summary>A range beyond the size of every scene.</summary>
    internal const float SeekEverywhere = 10000;

    private const int AttentionEffect = 12;
    private const int AttentionPoint = 1;
    private const float AttentionSeconds = 1.5f;

    private AggroSet? _AggroSet;
    private float _AggroCheckTick;
    private EntityInfo? newAggroTarget;
    private GroupBlackBoard? _groupBlackBoard;
    private int groupBlackBoardId;

    public AggroSet? AggroSet => _AggroSet;

    /// <summary>The present target; this method doesn't look for a new one.</summary>
    public EntityBase? GetCurrValidTarget()
    {
        if (FindFocus() is { } focus)
        {
            if (_blackBoard.CurrTarget != focus) SetCurrValidTarget(new EntityInfo(focus));
            return focus;
        }
        var current = Present(_blackBoard.CurrTarget);
        if (Present(_blackBoard.SearchMainTarget) is { } main)
        {
            if (current is null) SetCurrValidTarget(_blackBoard.SearchMainTarget);
            return main;
        }
        if (current is not null) return current;
        if (Entity.targetAIGId == 0) return null;
        if (EntityManager.Instance.GetUpdateEntity(Entity.targetAIGId) is { IsDead: false, canBeTarget: true } remembered)
            return remembered;
        Entity.targetAIGId = 0;
        return null;
    }

    /// <summary>The present target, or else the nearest enemy, which then becomes the target.</summary>
    public EntityBase? FindCurrValidTarget(float seekRange)
    {
        if (GetCurrValidTarget() is { } known) return known;
        var nearest = FindNearestEnemy(seekRange);
        SetCurrValidTarget(nearest is null ? null : new EntityInfo(nearest));
        Entity.targetAIGId = nearest?.gid ?? 0;
        return nearest;
    }

    /// <summary>Stores the nearest enemy in `targetAIGId`.</summary>
    public void FindTarget() => Entity.targetAIGId = FindNearestEnemy(SeekEverywhere)?.gid ?? 0;

    [NotForScripts]
    public void SetCurrValidTarget(EntityInfo? newTarget)
    {
        var (before, now) = ((EntityBase?)_blackBoard.CurrTarget, (EntityBase?)newTarget);
        _blackBoard.CurrTarget = newTarget;
        if (before is not null && now is not null && before != now && Entity.entityType == EntityType.Monster)
            Entity.StartEffect(AttentionEffect, AttentionSeconds, AttentionPoint, isFollow: true, Entity.localScale);
    }

    public void AddAggroTarget(EntityBase? entity, int aggro) => SetValidTarget(entity, aggro);

    public void SetValidTarget(EntityBase? target, int aggro)
    {
        if (target is not null && aggro != 0 && _AggroSet is not null && IsEnemy(target)) _AggroSet.OnBeHurt(target, aggro);
    }

    /// <summary>
    /// Called by the aggro set with the target that has the most aggro. The next update makes it the entity's target.
    /// </summary>
    [NotForScripts]
    public void OnAggroTargetChanged(EntityInfo? target) => newAggroTarget = target;

    [NotForScripts]
    public void OnBeHitAfter(ComputeContext context, DamageResult damageResult) =>
        SetValidTarget(context.Attacker, damageResult.Aggro);

    public void OnBeHitAfter(EntityBase atk, int aggro) => SetValidTarget(atk, aggro);

    [NotForScripts]
    public void OnHitAfter(ComputeContext context)
    {
        var struck = ListHelper<EntityBase>.DefaultList;
        foreach (var result in context.DamageResults) struck.Add(result.Target);
        OnHitAfter(struck);
        struck.Clear();
    }

    /// <summary>A target that the leader of a group hits repeatedly becomes the target of the whole group.</summary>
    [NotForScripts]
    public void OnHitAfter(List<EntityBase> entities)
    {
        if (_groupBlackBoard is not { } board || board.OwnerGId != Entity.gid) return;
        EntityBase? nearest = null;
        var best = int.MaxValue;
        foreach (var entity in entities)
        {
            if (entity.gid == board.TargetGID)
            {
                board.AttackNum++;
                return;
            }
            var distance = (int)entity.position.DistanceOnXZSquare(Entity.position);
            if (IsEnemy(entity) && distance < best) (nearest, best) = (entity, distance);
        }
        if (nearest is not null) (board.TargetGID, board.AttackNum) = (nearest.gid, 1);
    }

    /// <summary>Null for a target that is gone or hidden.</summary>
    private static EntityBase? Present(EntityInfo? info) => (EntityBase?)info is { canBeTarget: true } present ? present : null;

    private EntityBase? FindFocus() =>
        mConfAI is { FocusAttackMax: > 0 and var enough }
        && _groupBlackBoard is { TargetGID: not 0 } board && board.AttackNum >= enough
        && EntityManager.Instance.GetUpdateEntity(board.TargetGID) is { IsDead: false, canBeTarget: true } focus ? focus : null;

    private EntityBase? FindNearestEnemy(float range) => EntityManager.Instance.GetNearestEntity(
        out var found, Entity.position, Entity.gid, Entity.camp, range, EntityCampMask.Enemy, -1) ? found.entity : null;

    private bool IsEnemy(EntityBase other) =>
        EntityManager.IsTargetCamp(EntityCampMask.Enemy, Entity.gid, Entity.camp, other.gid, other.camp);

    /// <summary>
    /// While the present target is there, it is kept for `AggroCheckTime`; otherwise the new one is adopted at once.
    /// </summary>
    private void AdoptAggroTarget()
    {
        if (newAggroTarget is not { } target || (_AggroCheckTick > 0 && Present(_blackBoard.CurrTarget) is not null)) return;
        _AggroCheckTick = mConfAI!.AggroCheckTime / Constants.UnitOfTime;
        if (Present(target) is { IsDead: false })
        {
            SetCurrValidTarget(target);
            ChangeState(AIState.Combat);
        }
        newAggroTarget = null;
    }

    private void InitAggro()
    {
        if (_AggroSet is not null) throw new InvalidOperationException($"GID:{Entity.gid} already exist!");
        _AggroSet = AggroManager.Instance.GetAggro(new AIAgentInfo(this), GroupId);
        if (_AggroSet.Biggest is { IsValid: true } biggest) OnAggroTargetChanged(biggest.Target);
        InitDefaultAggro();
    }

    /// <summary>Gives aggro to certain enemies from the start, also to those that enter the scene later.</summary>
    private void InitDefaultAggro()
    {
        if (mConfAI!.InitAggro.Length < 2) return;
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_BORN, DefaultAggroHandler);
        var pairs = mConfAI.InitAggro;
        foreach (var entity in EntityManager.Instance.AllRegistered)
        {
            for (var i = 0; i + 1 < pairs.Length; i += 2)
                if (pairs[i] == entity.entityData.configId && !entity.entityData.isUIEntity) AddAggroTarget(entity, pairs[i + 1]);
        }
    }

    private void DefaultAggroHandler(EntityBase entity)
    {
        // A listener called before this one may have removed the AI's own entity.
        if (mConfAI is not { InitAggro: var pairs }) return;
        for (var i = 0; i + 1 < pairs.Length; i += 2)
        {
            if (pairs[i] != entity.entityData.configId) continue;
            AddAggroTarget(entity, pairs[i + 1]);
            return;
        }
    }

    private void LeaveAggro()
    {
        if (_AggroSet is { } set)
        {
            _AggroSet = null;
            AggroManager.Instance.ReclaimAggro(set, Entity.aiAggroGroupId);
            CoreDispatcher.RemoveEventListener<EntityBase>(CoreEvent.ENTITY_BORN, DefaultAggroHandler);
        }
        newAggroTarget = null;
    }

    /// <summary>
    /// The hero leads a group. Partners join it, and in fights without the server also all other entities on the hero's side.
    /// </summary>
    private void JoinGroup()
    {
        var (group, owner) = Entity.entityType switch
        {
            EntityType.Role => (GroupId, Entity.gid),
            EntityType.RoleMirror or EntityType.Pet or EntityType.Robot => (GroupId, 0),
            _ when Entity.camp == EntityCampMask.Friend && !FightHelper.IsNeedSync() =>
                (EntityManager.Instance.EntityRole?.aiAggroGroupId ?? 0, 0),
            _ => (0, 0L),
        };
        groupBlackBoardId = group;
        _groupBlackBoard = GroupBBFactory.Instance.Get(group, owner);
    }

    private void LeaveGroup()
    {
        if (_groupBlackBoard is not null) GroupBBFactory.Instance.Release(groupBlackBoardId);
        _groupBlackBoard = null;
    }
}
