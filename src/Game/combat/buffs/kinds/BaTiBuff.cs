namespace MORV.EntityExt.Buffers;

/// <summary>After its master's death the bearer can't be thrown back, but has less defence.</summary>
[BuffKind(BuffTypeEnum.Pet_A_BaTi)]
public sealed class BaTiBuff : MasterEventBuff
{
    protected override int LeastArgs => 2;

    protected override void Begin()
    {
        Raise(static fighter => ref fighter.mBati);
        ChangeAttr(FightAttrId.PhyDefx, -GetArgs(0));
        ChangeAttr(FightAttrId.PhyDef, -GetArgs(1));
        ChangeAttr(FightAttrId.MagDefx, -GetArgs(0));
        ChangeAttr(FightAttrId.MagDef, -GetArgs(1));
    }
}
