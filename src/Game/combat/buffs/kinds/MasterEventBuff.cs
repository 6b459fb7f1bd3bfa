namespace MORV.EntityExt.Buffers;

/// <summary>Is in force only after the birth of its bearer's master, or only after that master's death.</summary>
public abstract class MasterEventBuff : LocalBuff
{
    private readonly EventScope events = new();

    protected bool IsInForce { get; private set; }

    /// <summary>Whether the birth of the master puts the buff into force, instead of the master's death.</summary>
    protected virtual bool NeedsLivingMaster => false;

    protected abstract void Begin();

    /// <summary>Called before the buff's changes are taken back.</summary>
    protected virtual void End() { }

    protected override void OnActive()
    {
        IsInForce = false;
        events.Listen<EntityBase>(CoreEvent.ENTITY_BORN, entity => OnMaster(entity, isAlive: true));
        events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, entity => OnMaster(entity, isAlive: false));
    }

    protected override void OnDeActive()
    {
        events.Clear();
        Switch(isInForce: false);
    }

    private void OnMaster(EntityBase entity, bool isAlive)
    {
        if (IsEnabled && entity.gid == Entity.entityData.ownerId && entity.IsDead != isAlive)
            Switch(isAlive == NeedsLivingMaster);
    }

    private void Switch(bool isInForce)
    {
        if (IsInForce == isInForce) return;
        IsInForce = isInForce;
        if (isInForce)
        {
            Begin();
            return;
        }
        End();
        TakeBack();
    }
}
