namespace GameBase.UtilsExt;

public static class GameConfig
{
    /// <summary>Names the downloaded installation package, among others.</summary>
    public static string GAME_NAME = "morv";
}
