namespace MORV.EntityExt.Buffers;

/// <summary>Is in force only after the birth of its bearer's master, or only after that master's death.</summary>
public abstract class MasterEventBuff : LocalBuff
{
    private readonly EventCallback<EntityBase> onBorn;
    private readonly EventCallback<EntityBase> onDie;

    protected MasterEventBuff()
    {
        onBorn = entity => OnMaster(entity, isAlive: true);
        onDie = entity => OnMaster(entity, isAlive: false);
    }

    protected bool IsInForce { get; private set; }

    /// <summary>Whether the birth of the master puts the buff into force, instead of the master's death.</summary>
    protected virtual bool NeedsLivingMaster => false;

    protected abstract void Begin();

    /// <summary>Called before the buff's changes are taken back.</summary>
    protected virtual void End() { }

    protected override void OnActive()
    {
        IsInForce = false;
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_BORN, onBorn);
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_DIE, onDie);
    }

    protected override void OnDeActive()
    {
        CoreDispatcher.RemoveEventListener(CoreEvent.ENTITY_BORN, onBorn);
        CoreDispatcher.RemoveEventListener(CoreEvent.ENTITY_DIE, onDie);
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
