/*
 * Argument 0 names the event to act on and argument 1 who is handed to `Execute`. Entering and
 * leaving are found by comparing the pet's waiting state with that of the last update, death when
 * the buff ends.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Acts when a pet is called into the fight, is sent away, or dies.</summary>
public abstract class PetEventBaseBuff : LocalBuff
{
    private int Type;
    private int Owner;

    /// <summary>Whether the pet was waiting at the last check.</summary>
    private bool IsAwait;

    public enum EventType
    {
        Enter = 1,
        Exit = 2,
        Die = 3,
    }

    public enum OwnerType
    {
        Self = 1,
        Owner = 2,
    }

    private bool IsAwaiting => Entity is EntityRobot pet && pet.GetAwait();

    protected abstract void Execute(EntityBase owner);

    protected override void OnActive()
    {
        (Type, Owner) = (GetArgs(0), GetArgs(1));
        // Taken as the starting point, so a pet already waiting doesn't count as just sent away.
        IsAwait = IsAwaiting;
    }

    protected override void OnDeActive()
    {
        // A buff that ends while its bearer lives does nothing here.
        if (Entity.IsDead) ExecuteFor(EventType.Die);
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (IsAwaiting == IsAwait) return;
        IsAwait = !IsAwait;
        ExecuteFor(IsAwait ? EventType.Exit : EventType.Enter);
    }

    private void ExecuteFor(EventType what)
    {
        if (Type != (int)what) return;
        // An unknown owner type or a missing master gives null, and nothing is done.
        var owner = (OwnerType)Owner switch { OwnerType.Self => Entity, OwnerType.Owner => Master, _ => null };
        if (owner is not null) Execute(owner);
    }
}
