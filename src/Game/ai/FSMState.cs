namespace MORV.EntityExt;

/// <summary>One state of a machine, with what happens when it begins, goes on and ends.</summary>
public abstract class FSMState<T, U> where U : notnull
{
    /// <summary>Whose state it is, once the machine knows it.</summary>
    public T entity = default!;

    public abstract U StateID { get; }

    public virtual void Enter() { }

    public virtual void Execute() { }

    public virtual void Exit() { }
}
