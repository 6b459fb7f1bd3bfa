namespace DAruviva;

/// <summary>Shows films over the game, which stands still and silent meanwhile; only the connection is served.</summary>
[ForScripts]
public sealed class MovieManager
{
    private static readonly bool resets = GameReset.Join(static () => instance = null);
    private static MovieManager? instance;

    private MovieScreen? screen;

    public static MovieManager Instance => instance ??= new MovieManager();

    /// <param name="movieName">A file of the package.</param>
    public void PlayMovie(string movieName) => PlayMovie(movieName, static () => { });

    /// <summary>It ends with the film, or when the player touches the screen or a key. One that is on already gives way.</summary>
    [NotForScripts]
    public void PlayMovie(string movieName, Action ended)
    {
        GameLogManager.Instance.Log(GameLogDefine.Default, "PlayMovie Start" + movieName);
        screen.IfExists()?.Object.Destroy();
        Clock.IsHeld = true;
        screen = MovieScreen.Play(Path.Combine(AppFolders.Package, movieName), Color.Black, () =>
        {
            Clock.IsHeld = false;
            GameLogManager.Instance.Log(GameLogDefine.Default, "PlayMovie End");
            ended();
        });
    }
}
