namespace MORV.EntityExt;

/// <summary>How much one enemy is hated.</summary>
public sealed class AggroInfo(EntityInfo target) : IComparable<AggroInfo>
{
    public EntityInfo Target => target;

    public int Aggro { get; private set; }

    /// <summary>A pet that was called back is as good as gone.</summary>
    public bool IsValid => Target is { IsValid: true, Entity.canBeTarget: true };

    /// <summary>Hatred has its limits, and stays there.</summary>
    public void Add(int aggro) => Aggro = (int)Math.Clamp((long)Aggro + aggro, int.MinValue, int.MaxValue);

    /// <summary>Above 0 when this one is hated more. Those who are gone are hated least.</summary>
    public int CompareTo(AggroInfo? other)
    {
        var (isValid, isOtherValid) = (IsValid, other is { IsValid: true });
        if (!isValid || !isOtherValid) return isValid.CompareTo(isOtherValid);
        return Target.GID == other!.Target.GID ? 0 : Aggro.CompareTo(other.Aggro);
    }
}
