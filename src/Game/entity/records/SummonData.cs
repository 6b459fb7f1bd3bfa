namespace MORV.EntityExt;

/// <summary>A request to summon helpers.</summary>
public struct SummonData
{
    /// <summary>The row of "MonsterGroup"; the limit applies to each row.</summary>
    public int summonId;
    public int count;
    public int max;
    public bool random;
    public float randomRange;

    /// <summary>The place relative to the summoner; zero for the place in the group's row.</summary>
    public Vector3 summonPoint;

    /// <summary>If there are too many helpers: 0 removes the oldest one, any other value summons no more.</summary>
    public int Mode;
}
