/*
 * Raises two fields of the fighter once, when it becomes active: the proportional reduction by
 * argument 0, the fixed one by argument 1.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Shortens harmful buffs on its bearer.</summary>
[BuffKind(BuffTypeEnum.QingXinJue)]
public sealed class QingXinJue : LocalBuff
{
    protected override int LeastArgs => 2;

    protected override void OnActive()
    {
        Raise(static fighter => ref fighter.mNegativeBuffTimeRedPro, GetArgs(0));
        Raise(static fighter => ref fighter.mNegativeBuffTimeRedValue, GetArgs(1));
    }
}
