namespace MORV.EntityExt.Buffers;

/// <summary>A buff that can bring its owner back to life.</summary>
public interface IRebirth
{
    /// <summary>The buff with the highest priority is tried first.</summary>
    int Priority { get; }

    bool TryRebirth();
}

/// <summary>A buff whose remaining damage can be dealt at once.</summary>
public interface IClosing
{
    int AffectClosing();
}

/// <summary>A buff that other buffs can strengthen for a while.</summary>
public interface IIntensify
{
    void Intensify(int[] intParam);

    void UnIntensify(int[] intParam);
}
