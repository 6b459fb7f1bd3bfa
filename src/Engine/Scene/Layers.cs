namespace Engine;

/// <summary>The 32 layers: their names, and which of them collide. The game sets both at its start.</summary>
public static class Layers
{
    public const int Count = 32;
    public const uint All = uint.MaxValue;

    private static readonly string[] Names = new string[Count];
    private static readonly uint[] Meets = new uint[Count];
    private static readonly uint[] Passes = new uint[Count];

    static Layers() => Reset();

    /// <summary>The number of a layer; -1 for an unknown name.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    public static string NameOf(int layer) => layer is >= 0 and < Count ? Names[layer] : "";

    public static void SetName(int layer, string name) => Names[layer] = name;

    public static void SetMeeting(int a, int b, bool meet) => Set(Meets, a, b, meet);

    /// <summary>Whether objects of two colliding layers pass through each other; triggers still detect them.</summary>
    public static void SetPassing(int a, int b, bool pass) => Set(Passes, a, b, pass);

    /// <summary>Whether objects of the layers collide at all.</summary>
    public static bool Meet(int a, int b) => (MaskOfMet(a) & 1u << b) != 0;

    /// <summary>Whether objects of the layers stop each other.</summary>
    public static bool Block(int a, int b) => (MaskOfBlocking(a) & 1u << b) != 0;

    /// <summary>All layers that collide with this one.</summary>
    internal static uint MaskOfMet(int layer) => Meets[layer];

    /// <summary>All layers that stop objects of this one.</summary>
    internal static uint MaskOfBlocking(int layer) => Meets[layer] & ~Passes[layer];

    /// <summary>Resets the layers: without names, all colliding and stopping each other.</summary>
    public static void Reset()
    {
        Array.Fill(Names, "");
        Array.Fill(Meets, All);
        Array.Clear(Passes);
    }

    private static void Set(uint[] table, int a, int b, bool on)
    {
        table[a] = on ? table[a] | 1u << b : table[a] & ~(1u << b);
        table[b] = on ? table[b] | 1u << a : table[b] & ~(1u << a);
    }
}
