namespace MORV.EntityExt.Buffers;

/// <summary>Forbids the bearer to move, to turn, or both.</summary>
[BuffKind(BuffTypeEnum.BanMotion)]
public sealed class MotionStateBuff : BuffBase
{
    protected override int LeastArgs => 2;

    protected override void OnActive() => Ctrl.IncBanRef(GetArgs(0), GetArgs(1));

    protected override void OnDeActive() => Ctrl.IncBanRef(-GetArgs(0), -GetArgs(1));
}
