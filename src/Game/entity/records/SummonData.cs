namespace MORV.EntityExt;

/// <summary>One call for helpers.</summary>
public struct SummonData
{
    /// <summary>The row of "MonsterGroup"; limits count by it.</summary>
    public int summonId;
    public int count;
    public int max;
    public bool random;
    public float randomRange;

    /// <summary>Seen from the caller; zero leaves the group's own place.</summary>
    public Vector3 summonPoint;

    /// <summary>0 sends the oldest away when there are too many; any other asks for no more then.</summary>
    public int Mode;
}
