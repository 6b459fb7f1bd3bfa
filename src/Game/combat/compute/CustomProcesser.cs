namespace MORV.EntityExt;

/// <summary>Changes the damage of hits: before it is computed, after that of each target is known, and at the end.</summary>
public interface IComputeDamage
{
    void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs) { }

    void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs) { }

    void ComputeDamageAfter(ComputeContext context, List<EntityBase> defs) { }
}

/// <summary>Acts before and after a hit's results are applied.</summary>
public interface IComputeSettle
{
    void ComputeSettleBefore(ComputeContext context) { }

    void ComputeSettleAfter(ComputeContext context) { }
}

/// <summary>
/// The hooks that are called for every hit, or for the hits of one attacker, in the order in which they were registered. A hook
/// that is added or removed during a call counts from the next call on.
/// </summary>
public sealed class CustomProcesser : IComputeDamage, IComputeSettle
{
    private readonly Hooks<IComputeDamage> damage = new();
    private readonly Hooks<IComputeSettle> settle = new();

    private static readonly bool resets = GameReset.Join(static () => Instance = new CustomProcesser());

    public static CustomProcesser Instance { get; private set; } = new();

    public void Register(IComputeDamage processer) => damage.Add(null, processer);

    public void UnRegister(IComputeDamage processer) => damage.Remove(null, processer);

    public void Register(EntityBase entity, IComputeDamage processer) => damage.Add(entity, processer);

    public void UnRegister(EntityBase entity, IComputeDamage processer) => damage.Remove(entity, processer);

    public void Register(IComputeSettle processer) => settle.Add(null, processer);

    public void UnRegister(IComputeSettle processer) => settle.Remove(null, processer);

    public void Register(EntityBase entity, IComputeSettle processer) => settle.Add(entity, processer);

    public void UnRegister(EntityBase entity, IComputeSettle processer) => settle.Remove(entity, processer);

    public void ComputeDamageBefore(ComputeContext context, List<EntityBase> defs)
    {
        foreach (var hook in damage.Of(context.Attacker)) hook.ComputeDamageBefore(context, defs);
    }

    public void ComputeDamageNormal(ComputeContext context, List<EntityBase> defs)
    {
        foreach (var hook in damage.Of(context.Attacker)) hook.ComputeDamageNormal(context, defs);
    }

    public void ComputeDamageAfter(ComputeContext context, List<EntityBase> defs)
    {
        foreach (var hook in damage.Of(context.Attacker)) hook.ComputeDamageAfter(context, defs);
    }

    public void ComputeSettleBefore(ComputeContext context)
    {
        foreach (var hook in settle.Of(context.Attacker)) hook.ComputeSettleBefore(context);
    }

    public void ComputeSettleAfter(ComputeContext context)
    {
        foreach (var hook in settle.Of(context.Attacker)) hook.ComputeSettleAfter(context);
    }

    /// <summary>The hooks for all hits, and those for the hits of single attackers.</summary>
    private sealed class Hooks<T> where T : class
    {
        // Arrays are replaced, never changed, so that a running enumeration isn't disturbed.
        private T[] global = [];
        private readonly Dictionary<EntityBase, T[]> own = [];

        public void Add(EntityBase? entity, T hook)
        {
            if (entity is null) global = [.. global, hook];
            else own[entity] = [.. OwnOf(entity), hook];
        }

        public void Remove(EntityBase? entity, T hook)
        {
            if (entity is null)
            {
                global = Without(global, hook);
                return;
            }
            if (!own.TryGetValue(entity, out var hooks)) return;
            hooks = Without(hooks, hook);
            if (hooks.Length == 0) own.Remove(entity);
            else own[entity] = hooks;
        }

        public Enumerator Of(EntityBase attacker) => new(this, attacker);

        private static T[] Without(T[] hooks, T hook)
        {
            var place = Array.IndexOf(hooks, hook);
            return place < 0 ? hooks : [.. hooks[..place], .. hooks[(place + 1)..]];
        }

        /// <summary>Skips hooks that were removed after the enumeration began.</summary>
        public struct Enumerator(Hooks<T> hooks, EntityBase attacker)
        {
            private readonly T[] global = hooks.global;
            private readonly T[] own = hooks.OwnOf(attacker);
            private int next = -1;

            public readonly T Current => next < global.Length ? global[next] : own[next - global.Length];

            public readonly Enumerator GetEnumerator() => this;

            public bool MoveNext()
            {
                while (++next < global.Length + own.Length)
                    if (IsStillRegistered()) return true;
                return false;
            }

            private readonly bool IsStillRegistered()
            {
                var (before, now) = next < global.Length ? (global, hooks.global) : (own, hooks.OwnOf(attacker));
                return before == now || Array.IndexOf(now, Current) >= 0;
            }
        }

        private T[] OwnOf(EntityBase entity) => own.GetValueOrDefault(entity, []);
    }
}
