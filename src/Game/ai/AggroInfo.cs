namespace MORV.EntityExt;

/// <summary>The aggro of one target.</summary>
[ForScripts]
public sealed class AggroInfo(EntityInfo target) : IComparable<AggroInfo>
{
    public EntityInfo Target => target;

    public int Aggro { get; private set; }

    /// <summary>A pet that was called back counts as gone.</summary>
    public bool IsValid => Target is { IsValid: true, Entity.canBeTarget: true };

    /// <summary>The sum stays within the range of int.</summary>
    public void Add(int aggro) => Aggro = (int)Math.Clamp((long)Aggro + aggro, int.MinValue, int.MaxValue);

    /// <summary>Above 0 if this target has more aggro. A target that is gone comes last.</summary>
    public int CompareTo(AggroInfo? other)
    {
        var (isValid, isOtherValid) = (IsValid, other is { IsValid: true });
        if (!isValid || !isOtherValid) return isValid.CompareTo(isOtherValid);
        return Target.GID == other!.Target.GID ? 0 : Aggro.CompareTo(other.Aggro);
    }
}
