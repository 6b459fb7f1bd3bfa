namespace MORV.EntityExt;

/// <summary>After a fight monsters walk back to the place where it began.</summary>
public sealed class AIStateLeave : FSMState<AICtrl, AIState>
{
    private float _ExpireTime;
    private bool _PathFinished;
    private Action? _arrive;

    public override AIState StateID => AIState.Leave;

    public override void Enter()
    {
        (_PathFinished, _ExpireTime) = (false, entity.Time);
        if (entity.Entity.entityType != EntityType.Monster || entity.ConfAI!.LeaveEnterAction != 0) return;
        GoHome();
        _ExpireTime += entity.ConfAI.HomeTime / Constants.UnitOfTime;
    }

    public override void Execute()
    {
        if (entity.Time >= _ExpireTime || _PathFinished) entity.ChangeState(AIState.Idle);
        // The attack that killed the target may have kept the entity from walking at first.
        else if (!entity.Entity.isPathing) GoHome();
    }

    private void GoHome() =>
        entity.Entity.PathTo(entity.BlackBoard.BeforeBattlePos, _arrive ??= () => _PathFinished = true, false);
}
