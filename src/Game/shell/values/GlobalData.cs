/// <summary>Texts that scripts store for the core.</summary>
[ForScripts]
public static class GlobalData
{
    private static readonly bool resets = GameReset.Join(static () => Datas = new string?[1]);

    /// <summary>The first text is the name of monsters in fights against hunted ghosts.</summary>
    public static string?[] Datas = new string?[1];
}
