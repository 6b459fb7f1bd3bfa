namespace GameBase.UtilsExt;

public static class GameConfig
{
    /// <summary>The name of the downloaded installation package, for example.</summary>
    public static string GAME_NAME = "morv";
}
