namespace MORV.EntityExt;

/// <summary>Shows a player's state in the city, as the server reports it.</summary>
public sealed class EntityStateShowCtrl : EntityCtrlBase
{
    private const int BattleMark = 10182;
    private const int SeatMark = 60004;
    private const int ProtectMark = 30022;
    private const float GhostAlpha = 0.5f;

    /// <summary>Death comes first: a player may be revived and sit down at the same time.</summary>
    private static readonly EntityState[] All =
        [EntityState.Dead, EntityState.Battle, EntityState.Sit, EntityState.Protect, EntityState.Ghost];

    private int _curState;

    /// <summary>The bits of the state, by their numbers.</summary>
    public enum EntityState
    {
        Battle,
        Patrol,
        Sit,
        Dead,
        Protect,
        Ghost,
    }

    internal bool IsGhost => Has(_curState, EntityState.Ghost);

    public override void OnReset() => _curState = 0;

    public override void OnDispose() => _curState = 0;

    public override void OnUpdate(float deltaTime) { }

    public void SetCurEntityState(int state)
    {
        if (!ScenesManager.Instance.IsInCity) return;
        var changed = state ^ _curState;
        // A player that is revived stands and has a plate again, even if it still sits or is a ghost.
        if (Has(changed, EntityState.Dead)) changed |= state & (1 << (int)EntityState.Sit | 1 << (int)EntityState.Ghost);
        _curState = state;
        foreach (var member in All)
        {
            if (Has(changed, member)) Show(member, Has(state, member));
            // A death may have removed the entity, which must not keep marks.
            if (!Entity.IsRegistered) return;
        }
    }

    /// <summary>
    /// Called at the end of each path. The last report of a player's position may come after the player has sat down. But the own
    /// hero gets up to walk before the server knows of it.
    /// </summary>
    public void RefleshCurEntityState()
    {
        if (Has(_curState, EntityState.Sit) && Entity is not EntityRole)
            SetAnimatorState((int)EntityAnimationTransitionValue.Sit);
    }

    public void AddPosEffect(int posId, int effectId) => Entity.SetModeEffect(posId, effectId, replay: false);

    public void SetAnimatorState(int stateId)
    {
        if (!Entity.IsDead) Entity.SetAnimatorState(stateId);
    }

    private static bool Has(int states, EntityState state) => (states & 1 << (int)state) != 0;

    private void Show(EntityState state, bool isOn)
    {
        switch (state)
        {
            case EntityState.Battle: AddPosEffect(1, isOn ? BattleMark : 0); break;
            case EntityState.Sit:
                if (isOn)
                {
                    Entity.StopPath();
                    SetAnimatorState((int)EntityAnimationTransitionValue.Sit);
                }
                else if (Entity.IsAnimatorState((int)EntityAnimationTransitionValue.Sit))
                {
                    SetAnimatorState((int)EntityAnimationTransitionValue.Idle);
                }
                if (Entity.gid == Global.Instance.roleId) AddPosEffect(3, isOn ? SeatMark : 0);
                break;
            case EntityState.Dead when isOn: Entity.Kill(); break;
            case EntityState.Dead: Entity.Rebirth(0); break;
            case EntityState.Protect: AddPosEffect(2, isOn ? ProtectMark : 0); break;
            case EntityState.Ghost:
                Entity.SetModelTransparent(isOn, isOn ? GhostAlpha : 1);
                Entity.ShowHud(!isOn);
                break;
        }
    }
}
