namespace MORV.EntityExt.Buffers;

/// <summary>The orders of buffs in a group. Of equal buffs the older comes first.</summary>
public static class BufferComparers
{
    /// <summary>The buff that lasts longest comes first.</summary>
    public static readonly IComparer<BuffBase> Time = Comparer<BuffBase>.Create(static (x, y) =>
        y.SurplusLifeTime.CompareTo(x.SurplusLifeTime) is not 0 and var order ? order : ByAge(x, y));

    /// <summary>The strongest buff comes first.</summary>
    public static readonly IComparer<BuffBase> Effect = Comparer<BuffBase>.Create(static (x, y) =>
        y.GetEffectIntensity().CompareTo(x.GetEffectIntensity()) is not 0 and var order ? order : Time.Compare(x, y));

    public static readonly IComparer<IRebirth> RebirthPriority =
        Comparer<IRebirth>.Create(static (x, y) => y.Priority.CompareTo(x.Priority));

    /// <summary>Newer buffs have ids farther from 0: the server's count up, those made here count down.</summary>
    private static int ByAge(BuffBase x, BuffBase y) => Math.Abs((long)x.GId).CompareTo(Math.Abs((long)y.GId));
}
