using System.Diagnostics;
using Client;
using Engine;
using GameBase.SingletonExt;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>The whole game without a window, logged in and standing in the town.</summary>
internal sealed class PlayedGame : IDisposable
{
    public PlayedGame(string package)
    {
        GameReset.All();
        (AppFolders.Package, AppFolders.Persistent) = (package, package);
        Preferences.Open(null);
        Launch.Start();
        Await(static () => World.Find("LoginPanel/InputAccount") is not null && World.Find("LoadingPanel") is null, "the login");
        World.Find("LoginPanel/InputAccount")!.Get<UiInputField>()!.Text = "阿青";
        Await(static () => World.Find("LoginPanel/BtnServer/TxtServer")?.Get<UiText>()?.Text == "青石镇", "the servers");
        Visitor.Press(World.Find("LoginPanel/BtnEnter")!);
        AwaitTown();
    }

    /// <summary>Steps frames until the condition holds. The server answers in real time, so each frame waits a little.</summary>
    public void Await(Func<bool> condition, string what)
    {
        var clock = Stopwatch.StartNew();
        while (!condition())
        {
            if (clock.Elapsed.TotalSeconds > 60) throw new InvalidOperationException($"Waited 60 seconds in vain for {what}.");
            World.StepUnseen();
            Thread.Sleep(1);
            if (World.Find("Movie/Film") is not null) Input.Tap(Screen.Size / 2);
            // After some failed connections an alert asks whether to try again.
            if (World.Find("AlertBox/BtnGrid/Btn_Ok") is { } again) Visitor.Press(again);
        }
    }

    public void AwaitTown() => Await(static () =>
        ScenesManager.Instance is { IsLoading: false, currentScene: SceneCity } && EntityManager.Instance.EntityRole is not null
        && World.Find("LoadingPanel") is null, "the town");

    public void Dispose() => GameReset.All();
}
