namespace MORV.EntityExt;

/// <summary>Changes the damage of blows: before any is reckoned, after each one's is known, and at the end.</summary>
public interface IComputeDamage
{
    void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs) { }

    void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs) { }

    void ComputeDamageAfter(ComputeContext context, List<EntityBase> defs) { }
}

/// <summary>Acts before and after a blow's results are applied.</summary>
public interface IComputeSettle
{
    void ComputeSettleBefore(ComputeContext context) { }

    void ComputeSettleAfter(ComputeContext context) { }
}

/// <summary>Those who have a say in every blow, or in those of one attacker.</summary>
public sealed class CustomProcesser : IComputeDamage, IComputeSettle
{
    // Gap: they are asked.

    public static CustomProcesser Instance { get; } = new();

    public void Register(IComputeDamage processer) { }

    public void UnRegister(IComputeDamage processer) { }

    public void Register(EntityBase entity, IComputeDamage processer) { }

    public void UnRegister(EntityBase entity, IComputeDamage processer) { }

    public void Register(IComputeSettle processer) { }

    public void UnRegister(IComputeSettle processer) { }

    public void Register(EntityBase entity, IComputeSettle processer) { }

    public void UnRegister(EntityBase entity, IComputeSettle processer) { }
}
