namespace MORV.EntityExt.Buffers;

/// <summary>Changes the damage of hits while it is computed: of its bearer's own hits, unless a class says otherwise.</summary>
public abstract class HitBuff : LocalBuff, IComputeDamage
{
    /// <summary>Whether the buff is called only for its bearer's hits, after the buffs that are called for all hits.</summary>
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
