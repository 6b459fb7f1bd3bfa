namespace MORV.EntityExt;

/// <summary>The fight is over: monsters go back to where it began.</summary>
public sealed class AIStateLeave : FSMState<AICtrl, AIState>
{
    private float _ExpireTime;
    private bool _PathFinished;

    public override AIState StateID => AIState.Leave;

    public override void Enter()
    {
        (_PathFinished, _ExpireTime) = (false, entity.Time);
        if (entity.Entity.entityType != EntityType.Monster || entity.ConfAI!.LeaveEnterAction != 0) return;
        entity.Entity.PathTo(entity.BlackBoard.BeforeBattlePos, () => _PathFinished = true, false);
        _ExpireTime += entity.ConfAI.HomeTime / Constants.UnitOfTime;
    }

    public override void Execute()
    {
        if (entity.Time >= _ExpireTime || _PathFinished) entity.ChangeState(AIState.Idle);
    }
}
