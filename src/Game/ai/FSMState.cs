namespace MORV.EntityExt;

/// <summary>One state of a state machine: what happens when it begins, at each update, and when it ends.</summary>
public abstract class FSMState<T, U> where U : notnull
{
    /// <summary>The owner of the state, set by the machine.</summary>
    public T entity = default!;

    public abstract U StateID { get; }

    public virtual void Enter() { }

    public virtual void Execute() { }

    public virtual void Exit() { }
}
