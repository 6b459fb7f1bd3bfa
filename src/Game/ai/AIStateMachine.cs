namespace MORV.EntityExt;

/// <summary>The states of an AI: idle, alert, combat, leave. In combat the behaviour tree runs.</summary>
public sealed class AIStateMachine : FiniteStateMachine<AICtrl, AIState>
{
    public AIStateMachine(AICtrl owner) : base(owner)
    {
        RegisterState(new AIStateIdle());
        RegisterState(new AIStateAlert());
        RegisterState(new AIStateCombat());
        RegisterState(new AIStateLeave());
        ChangeState(AIState.Idle);
    }
}
