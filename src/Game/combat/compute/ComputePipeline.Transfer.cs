namespace MORV.EntityExt;

public static partial class ComputePipeline
{
    public static void ComputeDamageTransfer(ComputeContext context, EntityBase def, ref int damage) { }
}
