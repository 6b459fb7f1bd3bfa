/*
 * Makes the bearer summon once, at the moment the buff becomes active, with arguments 0 to 4 as
 * the settings; a 1 in argument 3 turns on random placing.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Summons helpers, which stay when the buff ends.</summary>
[BuffKind(BuffTypeEnum.PassiveSummon)]
public sealed class SummonBuff : LocalBuff
{
    private static readonly Vector3 Beside = new(0.1f);

    protected override int LeastArgs => 5;

    protected override void OnActive() => Entity.Summon(new SummonData
    {
        summonId = GetArgs(0),
        count = GetArgs(1),
        max = GetArgs(2),
        random = GetArgs(3) == 1,
        randomRange = GetArgs(4) / Constants.UnitOfDistance,
        summonPoint = Beside,
    });
}
