namespace MORV.EntityExt.Buffers;

/// <summary>Every blow that succeeds makes the next ones stronger; the first that doesn't ends it.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ChongDie)]
public sealed class ChongDieBuff : BlowBuff
{
    protected override int LeastArgs => 2;

    protected override void Normal(ComputeContext context)
    {
        if (context.DamageResults.Count == 0) return;
        if (Succeeds(GetArgs(0))) ChangeAttr(FightAttrId.DmgAddx, GetArgs(1));
        else TakeBack();
    }
}
