using System.Diagnostics;
using Client;
using Engine.Generated;
using GameCore.LayerExt;
using GameData;
using SampleServer;
using Tours.Scenes;

namespace Tours;

/// <summary>The whole client against the sample server, driven as a player drives it.</summary>
public sealed class ClientTour
{
    private static readonly string Project = Path.GetFullPath(Path.Combine(SceneHost.PictureFolder, "..", ".."));

    [Fact]
    public void A_visitor_enters_the_town_walks_and_comes_back_after_a_lost_connection()
    {
        var folder = Directory.CreateTempSubdirectory("tour").FullName;
        using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
        Pack(folder, server.Web.Port);
        var errors = EngineLog.ErrorCount;
        SceneHost.Visit(() => Start(folder), () =>
        {
            StepUntil(() => World.Find("Canvas/Loading") is null && World.Find("10001") is not null, "the town");
            var hero = World.Find("10001")!;
            SceneHost.Picture("town-arrival", 60);
            var elder = ConfigHelper<ConfigSerDataSceneEntity>.Default[1]!;
            Assert.True(Vector3.Distance(World.Find(elder.Name)!.Position, new Vector3(elder.BornPos)) < 0.1f);

            var start = hero.Position;
            Input.Tap(new Vector2(Screen.Width * 0.35f, Screen.Height * 0.45f));
            StepUntil(() => Vector3.Distance(hero.Position, start) > 2, "the hero's steps");
            SceneHost.Picture("town-walk");
            Assert.True(hero.Position.X < start.X);
            StepUntil(() => server.Game.Journal.Any(static m => m.Id == 403), "the steps at the server");

            server.Game.AcceptsConnections = false;
            server.Game.CutConnections();
            StepUntil(() => World.Find("Canvas/Question") is not null, "the question after three failed tries");
            SceneHost.Picture("town-question");

            server.Game.AcceptsConnections = true;
            Answer();
            StepUntil(() => LoginControl.Instance.curConnectState == LoginControl.ConnectState.Listening, "the connection");
            Assert.Null(World.Find("Canvas/Question"));
            Assert.True(hero.Exists());

            server.Game.AllowsResuming = false;
            server.Game.CutConnections();
            StepUntil(() => World.Find("Canvas/Question") is not null, "the way back to the login");
            SceneHost.Picture("town-refused");
            Answer();
            StepUntil(() => World.Find("10001") is { } anew && anew != hero, "the town once more");
            SceneHost.Picture("town-again", 60);
            Assert.NotNull(World.Find("10001"));
            return true;
        });
        Assert.Equal(errors, EngineLog.ErrorCount);
        Assert.Empty(server.Game.Faults);
        Directory.Delete(folder, recursive: true);
    }

    private static void Answer()
    {
        var place = World.Find("Canvas/Question/Answers/First")!.Position;
        Input.Tap(new Vector2(place.X, place.Y));
    }

    private static void Pack(string folder, int webPort)
    {
        SampleGame.CopyTo(folder);
        var flags = Path.Combine(folder, "game.txt");
        File.WriteAllText(flags, File.ReadAllText(flags).Replace("{web}", webPort.ToString()));
    }

    private static void Start(string folder)
    {
        (AppFolders.Package, AppFolders.Persistent) = (folder, folder);
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        Launch.Start();
    }

    /// <summary>Sockets and downloads take real time, so frames are shown as they are in the window.</summary>
    private static void StepUntil(Func<bool> condition, string what)
    {
        var clock = Stopwatch.StartNew();
        var last = clock.Elapsed;
        while (!condition())
        {
            Assert.True(clock.Elapsed.TotalSeconds < 60, $"{what} did not come");
            var now = clock.Elapsed;
            GameWindow.ShowFrame((float)Math.Clamp((now - last).TotalSeconds, 0.001, 0.1));
            last = now;
        }
    }
}
