namespace MORV.EntityExt;

/// <summary>What a mind does outside its tree: stand about, warn, fight, go home.</summary>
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
