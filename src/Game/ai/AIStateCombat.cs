namespace MORV.EntityExt;

/// <summary>Lets the behaviour tree fight. Some entities also change their side of the target now and then.</summary>
public sealed class AIStateCombat : FSMState<AICtrl, AIState>
{
    private const int Directions = 6;

    private ActionType CurrentAction;
    private float OverlayAdjustInterval;
    private float OverlayAdjustTick;
    private float lastTime;

    private enum ActionType
    {
        None,
        RandomMove,
        Max,
    }

    public override AIState StateID => AIState.Combat;

    public override void Enter()
    {
        entity.ResetBTree();
        CurrentAction = ActionType.None;
        lastTime = entity.Time;
        if (entity.ConfAI!.CombatAction is not [var kind, .. var rest]) return;
        if ((uint)kind >= (uint)ActionType.Max)
        {
            GameLogManager.Instance.LogWarning(GameLogDefine.Default, $"AI {entity.ConfAI.ID} 的 CombatAction 无效: {kind}");
            return;
        }
        // Without an interval there is no action.
        if ((ActionType)kind != ActionType.RandomMove || rest is not [var interval, ..]) return;
        CurrentAction = ActionType.RandomMove;
        OverlayAdjustInterval = OverlayAdjustTick = interval / Constants.UnitOfTime;
    }

    public override void Execute()
    {
        if (entity.GetCurrValidTarget() is not { } target) entity.ChangeState(AIState.Leave);
        else if (CurrentAction == ActionType.RandomMove
            && (entity.Entity.power & ~(EntityPowerMask.General | EntityPowerMask.Elite)) == 0) ChangePlace(target);
    }

    /// <summary>Ends what the tree had begun, such as an escape or a wait that forbids skills.</summary>
    public override void Exit()
    {
        entity.ResetBTree();
        entity.CanDoBTree = true;
    }

    /// <summary>Walks to another side of the target; the tree waits meanwhile.</summary>
    private void ChangePlace(EntityBase target)
    {
        var self = entity.Entity;
        if (!self.isPathing) OverlayAdjustTick -= entity.Time - lastTime;
        lastTime = entity.Time;
        if (OverlayAdjustTick <= 0 && entity.CanDoBTree && !self.isPathing)
        {
            var direction = Vector3.Transform(Vector3.UnitZ, Space.FromAngles(0, RandomSource.Range(0, 360), 0));
            var distance = target.position.DistanceOnXZ(self.position);
            var place = AICtrl.CircleScanReachablePoint(direction, target.position, distance, Directions, true);
            if (!self.PathTo(place, null, false)) return;
            OverlayAdjustTick = OverlayAdjustInterval;
            entity.CanDoBTree = false;
        }
        else if (!entity.CanDoBTree && !self.isPathing)
        {
            entity.CanDoBTree = true;
        }
    }
}
