namespace MORV.EntityExt.Buffers;

/// <summary>The orders of buffs. Of equal ones the older comes first.</summary>
public static class BufferComparers
{
    /// <summary>Whatever lasts longest comes first.</summary>
    public static readonly IComparer<BuffBase> Time = Comparer<BuffBase>.Create(static (x, y) =>
        y.SurplusLifeTime.CompareTo(x.SurplusLifeTime) is not 0 and var order ? order : ByAge(x, y));

    /// <summary>The strongest comes first.</summary>
    public static readonly IComparer<BuffBase> Effect = Comparer<BuffBase>.Create(static (x, y) =>
        y.GetEffectIntensity().CompareTo(x.GetEffectIntensity()) is not 0 and var order ? order : Time.Compare(x, y));

    public static readonly IComparer<IRebirth> RebirthPriority =
        Comparer<IRebirth>.Create(static (x, y) => y.Priority.CompareTo(x.Priority));

    /// <summary>Ids are counted away from 0.</summary>
    private static int ByAge(BuffBase x, BuffBase y) => Math.Abs((long)x.GId).CompareTo(Math.Abs((long)y.GId));
}
