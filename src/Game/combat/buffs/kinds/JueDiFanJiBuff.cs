/*
 * Before damage is applied, `Normal` walks both result lists and removes the results that would
 * bring the bearer to 0 HP, if `Resist` agrees. `Resist` rolls the chance, starts the protection
 * and its cooldown, and `OnUpdate` counts both down.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>A hit that would kill the bearer does no damage, and neither do further hits for a while.</summary>
[BuffKind(BuffTypeEnum.Pet_A_JueDiFanJi)]
public sealed class JueDiFanJiBuff : HitBuff
{
    private float GodTick;
    private float TriggerTick;

    protected override int LeastArgs => 3;

    /// <summary>
    /// Lets every context through, as the bearer is looked for among the targets of the results.
    /// </summary>
    protected override bool Concerns(ComputeContext context) => true;

    protected override void Normal(ComputeContext context)
    {
        var check = new CheckFor(context, this);
        // Backwards, so that `RemoveAt` doesn't shift results still to be checked.
        for (var i = context.DamageResults.Count - 1; i >= 0; i--)
        {
            if (check.Negates(context.DamageResults[i].Target, context.DamageResults[i].Final))
                context.DamageResults.RemoveAt(i);
        }
        for (var i = context.ExtDamageResults.Count - 1; i >= 0; i--)
        {
            if (check.Negates(context.ExtDamageResults[i].Target, context.ExtDamageResults[i].Final))
                context.ExtDamageResults.RemoveAt(i);
        }
    }

    protected override void OnActive()
    {
        (GodTick, TriggerTick) = (0, 0);
        base.OnActive();
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (GodTick > 0 && (GodTick -= deltaTime) <= 0) TakeBack();
        if (TriggerTick > 0) TriggerTick -= deltaTime;
    }

    private bool Resist(ComputeContext context)
    {
        if (TriggerTick > 0 || !Succeeds(GetArgs(0))) return false;
        TakeBack();
        (GodTick, TriggerTick) = (GetArgs(1) / Constants.UnitOfTime, GetArgs(2) / Constants.UnitOfTime);
        if (GodTick > 0) Raise(static fighter => ref fighter.mGod);
        context.Gods.Add(Entity);
        return true;
    }

    /// <summary>The check for one hit: the chance is rolled once, when it first matters.</summary>
    private struct CheckFor(ComputeContext Context, JueDiFanJiBuff Buff)
    {
        /// <summary>
        /// Falls with each result on the bearer, across both lists. With 100 HP and results of 60
        /// and 50, the 50 is checked first and passes; the 60 then leads to -10 and needs `Resist`.
        /// </summary>
        private int CurrentHp = Buff.Entity.Hp;
        private bool? Result;

        public bool Negates(EntityBase target, int damage) =>
            target == Buff.Entity && (CurrentHp -= damage) <= 0 && (Result ??= Buff.Resist(Context));
    }
}
