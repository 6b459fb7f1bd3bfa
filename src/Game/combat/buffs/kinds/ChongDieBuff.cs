namespace MORV.EntityExt.Buffers;

/// <summary>Every successful roll strengthens the next hits; the first failed roll resets the bonus.</summary>
[BuffKind(BuffTypeEnum.Pet_A_ChongDie)]
public sealed class ChongDieBuff : HitBuff
{
    protected override int LeastArgs => 2;

    protected override void Normal(ComputeContext context)
    {
        if (context.DamageResults.Count == 0) return;
        if (Succeeds(GetArgs(0))) ChangeAttr(FightAttrId.DmgAddx, GetArgs(1));
        else TakeBack();
    }
}
