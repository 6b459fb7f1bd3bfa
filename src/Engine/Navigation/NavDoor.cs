namespace Engine;

/// <summary>
/// While it is active, paths don't lead through it. The navigation mesh is built with open doors, and leaves out the fields of
/// closed ones.
/// </summary>
public sealed partial class NavDoor : Component
{
    private static readonly List<NavDoor> Running = [];

    /// <summary>0 to 31; each number can be used once in a scene.</summary>
    [Stored] public int Number { get; set; }

    /// <summary>A bit for each closed door.</summary>
    internal static int Shut { get; private set; }

    internal int Bit => 1 << Number;

    protected override void OnEnable()
    {
        Running.Add(this);
        Count();
    }

    protected override void OnDisable()
    {
        Running.Remove(this);
        Count();
    }

    /// <summary>
    /// Counted anew, since doors of the previous scene may disappear after those of the next one have appeared.
    /// </summary>
    private static void Count()
    {
        Shut = 0;
        foreach (var door in Running) Shut |= door.Bit;
    }
}
