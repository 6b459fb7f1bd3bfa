namespace Engine;

/// <summary>The 32 layers: their names, and which of them may touch. The game hands both over at start.</summary>
public static class Layers
{
    public const int Count = 32;
    public const uint All = uint.MaxValue;

    private static readonly string[] Names = new string[Count];
    private static readonly uint[] Meets = new uint[Count];
    private static readonly uint[] Passes = new uint[Count];

    static Layers() => Reset();

    /// <summary>The number of a layer; -1 when no layer has the name.</summary>
    public static int Find(string name) => name.Length == 0 ? -1 : Array.IndexOf(Names, name);

    public static string NameOf(int layer) => layer is >= 0 and < Count ? Names[layer] : "";

    public static void SetName(int layer, string name) => Names[layer] = name;

    public static void SetMeeting(int a, int b, bool meet) => Set(Meets, a, b, meet);

    /// <summary>Lets those of two meeting layers walk through each other; their triggers still notice.</summary>
    public static void SetPassing(int a, int b, bool pass) => Set(Passes, a, b, pass);

    /// <summary>Whether they touch at all.</summary>
    public static bool Meet(int a, int b) => (MaskOfMet(a) & 1u << b) != 0;

    /// <summary>Whether they stand in each other's way.</summary>
    public static bool Block(int a, int b) => (MaskOfBlocking(a) & 1u << b) != 0;

    /// <summary>All layers that touch this one.</summary>
    internal static uint MaskOfMet(int layer) => Meets[layer];

    /// <summary>All layers that stand in its way.</summary>
    internal static uint MaskOfBlocking(int layer) => Meets[layer] & ~Passes[layer];

    /// <summary>Unnamed layers that all meet and block each other.</summary>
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
