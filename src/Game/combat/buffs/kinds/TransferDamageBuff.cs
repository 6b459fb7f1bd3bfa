namespace MORV.EntityExt.Buffers;

/// <summary>
/// Its caster takes some of its bearer's damage, or shares HP with the bearer.
/// Entities under the server's control are affected too.
/// </summary>
[BuffKind(BuffTypeEnum.DamageTransfer)]
public sealed class TransferDamageBuff : BuffBase
{
    private const int WeightOfPriority = 100000;

    protected override int LeastArgs => 2;

    public override int GetEffectIntensity() => GetArgs(0) / 10 + GetArgs(1) * WeightOfPriority;

    protected override void OnActive() => TransferDamageHelper.Add(Entity, AttackGId, Conf);

    protected override void OnDeActive() => TransferDamageHelper.Remove(Entity, AttackGId, Conf);
}
