/// <summary>A free place for texts that the scripts leave to the core.</summary>
[ForScripts]
public static class GlobalData
{
    private static readonly bool resets = GameReset.Join(static () => Datas = new string?[1]);

    /// <summary>The first is the name that monsters bear in fights with hunted ghosts.</summary>
    public static string?[] Datas = new string?[1];
}
