namespace MORV.EntityExt.Buffers;

/// <summary>Has a say in blows while their damage is reckoned; if it doesn't say otherwise, in its bearer's own.</summary>
public abstract class BlowBuff : LocalBuff, IComputeDamage
{
    /// <summary>Asked only for its bearer's blows, after all those that everybody's blows ask.</summary>
    protected virtual bool ComesLast => false;

    void IComputeDamage.ComputeDamageBefore(ComputeContext context, List<EntityBase> defs)
    {
        if (IsEnabled && Concerns(context)) Before(context, defs);
    }

    void IComputeDamage.ComputeDamageNormal(ComputeContext context, List<EntityBase> defs)
    {
        if (IsEnabled && Concerns(context)) Normal(context);
    }

    void IComputeDamage.ComputeDamageAfter(ComputeContext context, List<EntityBase> defs)
    {
        if (IsEnabled && Concerns(context)) After(context);
    }

    protected virtual bool Concerns(ComputeContext context) => context.Attacker == Entity;

    protected virtual void Before(ComputeContext context, List<EntityBase> defs) { }

    protected virtual void Normal(ComputeContext context) { }

    protected virtual void After(ComputeContext context) { }

    protected override void OnActive()
    {
        if (ComesLast) CustomProcesser.Instance.Register(Entity, this);
        else CustomProcesser.Instance.Register(this);
    }

    protected override void OnDeActive()
    {
        if (ComesLast) CustomProcesser.Instance.UnRegister(Entity, this);
        else CustomProcesser.Instance.UnRegister(this);
    }
}
