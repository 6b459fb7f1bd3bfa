/// <summary>Rolls what falls from the fallen, from a seed that the server knows.</summary>
public sealed class DropLogic
{
    // Gap: it rolls.

    public uint RandSeed { get; set; }

    /// <summary>Whose things were rolled for, in order.</summary>
    public int[] DropMonsters => [];

    public void Init() { }
}
