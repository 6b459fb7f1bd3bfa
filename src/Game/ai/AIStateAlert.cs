namespace MORV.EntityExt;

/// <summary>Warns enemies that came too near, and attacks them if they stay.</summary>
public sealed class AIStateAlert : FSMState<AICtrl, AIState>
{
    private float _AttackTime;

    public override AIState StateID => AIState.Alert;

    public override void Enter()
    {
        _AttackTime = entity.Time + entity.ConfAI!.AlertTime / Constants.UnitOfTime;
        entity.SetAlertVisible(true);
        entity.SetGuardVisible(true);
        if (entity.AlertEntities is [var first, ..] && (EntityBase?)first is { } intruder)
            entity.Entity.RotateByEntity(intruder, 0);
    }

    public override void Execute()
    {
        var hasTargets = entity.Time > _AttackTime ? AddAggroForIntruders() : entity.DoCombatArea() || entity.DoGuardArea();
        if (!hasTargets) entity.ChangeState(AIState.Idle);
    }

    public override void Exit()
    {
        entity.SetAlertVisible(false);
        entity.SetGuardVisible(false);
    }

    /// <summary>
    /// Adds aggro for the intruders at each step, until the AI adopts one of them as its target; false when all are gone.
    /// </summary>
    private bool AddAggroForIntruders()
    {
        var any = false;
        foreach (var info in entity.AlertEntities)
        {
            // An intruder that can't be attacked any more counts as gone.
            if ((EntityBase?)info is not { canBeAttack: true } intruder) continue;
            entity.AddAggroTarget(intruder, 1);
            any = true;
        }
        return any;
    }
}
