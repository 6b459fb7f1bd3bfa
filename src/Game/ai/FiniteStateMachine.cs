namespace MORV.EntityExt;

/// <summary>Changes its owner's states. The global state, if there is one, is updated beside the current one.</summary>
public class FiniteStateMachine<T, U>(T owner, IEqualityComparer<U>? comparer = null) where U : notnull
{
    private readonly Dictionary<U, FSMState<T, U>> stateRef = new(comparer);

    public T Owner => owner;

    public FSMState<T, U>? CurrentState { get; private set; }

    public FSMState<T, U>? PreviousState { get; private set; }

    public FSMState<T, U>? GlobalState { get; set; }

    public void Clear() => (CurrentState, PreviousState, GlobalState) = (null, null, null);

    public void Update()
    {
        GlobalState?.Execute();
        CurrentState?.Execute();
    }

    public void ChangeState(FSMState<T, U>? newState)
    {
        var ended = PreviousState = CurrentState;
        ended?.Exit();
        // A listener to what the state ended may have removed the owner, which clears the machine.
        if (CurrentState != ended) return;
        CurrentState = newState;
        newState?.Enter();
    }

    public void ChangeState(U id) => ChangeState(stateRef.TryGetValue(id, out var state) ? state
        : throw new InvalidOperationException("There is no State assiciated with that definition"));

    public void RevertToPreviousState()
    {
        if (PreviousState is not null) ChangeState(PreviousState);
    }

    public FSMState<T, U>? GetCurrentState() => CurrentState;

    public FSMState<T, U> RegisterState(FSMState<T, U> state)
    {
        state.entity = Owner;
        stateRef.Add(state.StateID, state);
        return state;
    }

    public void UnregisterState(FSMState<T, U> state) => stateRef.Remove(state.StateID);
}
