namespace MORV.EntityExt;

/// <summary>Whom it means, and what makes it change its mind: aggro, and the target that its group agrees on.</summary>
public sealed partial class AICtrl
{
    private const float SeekEverywhere = 10000;
    private const int AttentionEffect = 12;
    private const int AttentionPoint = 1;
    private const float AttentionSeconds = 1.5f;

    private AggroSet? _AggroSet;
    private float _AggroCheckTick;
    private EntityInfo? newAggroTarget;
    private GroupBlackBoard? _groupBlackBoard;
    private int groupBlackBoardId;

    public AggroSet? AggroSet => _AggroSet;

    /// <summary>Whom it means now. It looks for nobody new.</summary>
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
        if (EntityManager.Instance.GetUpdateEntity(Entity.targetAIGId) is { IsDead: false, canBeTarget: true } remembered) return remembered;
        Entity.targetAIGId = 0;
        return null;
    }

    /// <summary>Whom it means now, else the nearest enemy, who is meant from then on.</summary>
    public EntityBase? FindCurrValidTarget(float seekRange)
    {
        if (GetCurrValidTarget() is { } known) return known;
        var nearest = FindNearestEnemy(seekRange);
        SetCurrValidTarget(nearest is null ? null : new EntityInfo(nearest));
        Entity.targetAIGId = nearest?.gid ?? 0;
        return nearest;
    }

    /// <summary>Remembers the nearest enemy.</summary>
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

    /// <summary>Tells it whom its aggro set hates most, at every look at the set. It turns to him when it next thinks.</summary>
    [NotForScripts]
    public void OnAggroTargetChanged(EntityInfo? target) => newAggroTarget = target;

    [NotForScripts]
    public void OnBeHitAfter(ComputeContext context, DamageResult damageResult) => SetValidTarget(context.Attacker, damageResult.Aggro);

    public void OnBeHitAfter(EntityBase atk, int aggro) => SetValidTarget(atk, aggro);

    [NotForScripts]
    public void OnHitAfter(ComputeContext context)
    {
        var struck = ListHelper<EntityBase>.DefaultList;
        foreach (var result in context.DamageResults) struck.Add(result.Target);
        OnHitAfter(struck);
        struck.Clear();
    }

    /// <summary>Whom the leader of a group strikes again and again, all of the group strike.</summary>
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

    /// <summary>Null for whoever is gone, or hides: nobody fights the place where he was.</summary>
    private static EntityBase? Present(EntityInfo? info) => (EntityBase?)info is { canBeTarget: true } present ? present : null;

    private EntityBase? FindFocus() =>
        mConfAI is { FocusAttackMax: > 0 and var enough } && _groupBlackBoard is { TargetGID: not 0 } board && board.AttackNum >= enough
        && EntityManager.Instance.GetUpdateEntity(board.TargetGID) is { IsDead: false, canBeTarget: true } focus ? focus : null;

    private EntityBase? FindNearestEnemy(float range) => EntityManager.Instance.GetNearestEntity(
        out var found, Entity.position, Entity.gid, Entity.camp, range, EntityCampMask.Enemy, -1) ? found.entity : null;

    private bool IsEnemy(EntityBase other) =>
        EntityManager.IsTargetCamp(EntityCampMask.Enemy, Entity.gid, Entity.camp, other.gid, other.camp);

    /// <summary>A living target keeps it busy for a while; without one it turns to the next at once.</summary>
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

    /// <summary>Some enemies are hated from the beginning, whenever they come.</summary>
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
        var pairs = mConfAI!.InitAggro;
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

    /// <summary>The hero leads his group; his partners join it, and in the client's own fights all others of their camp.</summary>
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
