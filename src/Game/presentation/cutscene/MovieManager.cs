namespace DAruviva;

/// <summary>Plays films over the game, which is paused and silent meanwhile; only the connection is updated.</summary>
[ForScripts(Only = "Instance PlayMovie")]
public sealed class MovieManager
{
    private static readonly bool resets = GameReset.Join(static () => instance = null);
    private static MovieManager? instance;

    private MovieScreen? screen;

    public static MovieManager Instance => instance ??= new MovieManager();

    /// <param name="movieName">The path of a file in the package.</param>
    public void PlayMovie(string movieName) => PlayMovie(movieName, static () => { });

    /// <summary>The film can be skipped by a touch or a key. A film that is already playing ends.</summary>
    [NotForScripts]
    public void PlayMovie(string movieName, Action ended)
    {
        GameLogManager.Instance.Log(GameLogDefine.Default, "PlayMovie Start" + movieName);
        screen.IfExists()?.Stop();
        Clock.IsHeld = true;
        MovieScreen? own = null;
        screen = own = MovieScreen.Play(Path.Combine(AppFolders.Package, movieName), Color.Black, () =>
        {
            if (screen == own) Clock.IsHeld = false;
            GameLogManager.Instance.Log(GameLogDefine.Default, "PlayMovie End");
            ended();
        });
    }
}
