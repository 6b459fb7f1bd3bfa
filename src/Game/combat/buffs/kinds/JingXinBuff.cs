/*
 * A hit that passes the roll collects the bearer's harmful buffs and removes randomly chosen ones,
 * until the count in argument 1 or the list is used up.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Some hits on its bearer remove harmful buffs.</summary>
[BuffKind(BuffTypeEnum.Pet_A_JingXin)]
public sealed class JingXinBuff : BeHitBuff
{
    protected override int LeastArgs => 2;

    protected override void After(DamageResult damage)
    {
        if (!Succeeds(GetArgs(0))) return;
        var harmful = new List<BuffBase>();
        Ctrl.GetBuffers(harmful);
        harmful.RemoveAll(buff => !buff.IsUnBenefit || buff.State == (int)BuffTypeEnum.HitBack || buff == this);
        for (var left = GetArgs(1); left > 0 && harmful.Count > 0; left--)
        {
            var choice = RandomSource.Range(0, harmful.Count);
            var gid = harmful[choice].GId;
            // Taken off the list first, so one buff can't be chosen twice.
            harmful.RemoveAt(choice);
            Ctrl.Remove(gid);
        }
    }
}
