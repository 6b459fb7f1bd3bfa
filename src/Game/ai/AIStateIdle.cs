namespace MORV.EntityExt;

/// <summary>Stands, wanders about or walks from area to area until an enemy comes near.</summary>
public sealed class AIStateIdle : FSMState<AICtrl, AIState>
{
    private const int Wander = 1;
    private const int WalkAreas = 2;
    private const int WalkAreasRound = 3;

    /// <summary>The time until which the entity rests.</summary>
    private float _PatrolExpire;
    private Vector3 _centerPoint;

    /// <summary>The index of the next area in the row's list, which begins with the kind of walk.</summary>
    private int _patrolIndex = 1;
    private Action? _restAfterWalk, _arriveInArea;

    public override AIState StateID => AIState.Idle;

    public override void Enter()
    {
        _PatrolExpire = entity.Time;
        _centerPoint = entity.Entity.position;
        entity.SetGuardVisible(true);
        // A patrol that was ordered during the fight may have lost its walk, so the walk begins anew.
        entity.IsPatrolling = false;
    }

    public override void Execute()
    {
        // The aggro set names the new target in the next update.
        if (entity.DoCombatArea()) return;
        if (entity.DoGuardArea()) entity.ChangeState(AIState.Alert);
        else if (!entity.ContinuePatrol(false)) DoIdleAction();
    }

    public override void Exit()
    {
        entity.SetGuardVisible(false);
        entity.BlackBoard.BeforeBattlePos = entity.Entity.position;
        if (entity.IsPatrolling) entity.StopPatrol(false, false);
    }

    private void DoIdleAction()
    {
        if (entity.Time < _PatrolExpire || entity.Entity.isPathing) return;
        var action = entity.ConfAI!.IdleAction;
        if (action is [Wander, var radius, ..])
        {
            var offset = RandomSource.OnUnitSphere with { Y = 0 } * (radius / Constants.UnitOfDistance);
            entity.Entity.PathTo(_centerPoint + offset, _restAfterWalk ??= () => Rest(1.5f, 3.5f), false);
        }
        else if (action is [WalkAreas or WalkAreasRound, ..] && FindNextArea(action) is { } place)
        {
            entity.Entity.PathTo(place, _arriveInArea ??= ArriveInArea, false);
        }
    }

    private void ArriveInArea()
    {
        _patrolIndex++;
        Rest(0.5f, 1.5f);
    }

    private void Rest(float shortest, float longest) => _PatrolExpire = entity.Time + RandomSource.Range(shortest, longest);

    /// <summary>Skips areas that the scene lacks.</summary>
    private Vector3? FindNextArea(int[] action)
    {
        var areas = ScenesManager.Instance.currentScene?.areaRoot?.movePosList;
        for (var tries = 1; tries < action.Length; tries++, _patrolIndex++)
        {
            if (_patrolIndex >= action.Length && action[0] == WalkAreasRound) _patrolIndex = 1;
            if (_patrolIndex >= action.Length) return null;
            var area = action[_patrolIndex] - 1;
            if (areas is not null && (uint)area < (uint)areas.Count) return areas[area].position;
        }
        return null;
    }
}
