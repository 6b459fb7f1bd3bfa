namespace Engine;

/// <summary>
/// While it is there, no way leads through it: the navigation mesh, which was built with the scene's doors open, does without
/// the fields that it stands on.
/// </summary>
public sealed partial class NavDoor : Component
{
    private static readonly List<NavDoor> Running = [];

    /// <summary>0 to 31, each once in a scene.</summary>
    [Stored] public int Number { get; set; }

    /// <summary>One bit for each door that is shut now.</summary>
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

    /// <summary>Doors of the last scene may go when those of the next are there already.</summary>
    private static void Count()
    {
        Shut = 0;
        foreach (var door in Running) Shut |= door.Bit;
    }
}
