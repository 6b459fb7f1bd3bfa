using System.Diagnostics;
using MORV.EntityExt;
using MORV.SceneExt;
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    private const long Rival = 900_001;

    [Fact]
    public void A_player_fights_a_hero_whom_the_server_moves()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            Player.Press("MainPanel/Buttons/BtnPlaces");
            Player.Await("PlacesPanel");
            Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "切磋").Object.Parent!);
            Player.Await(static () => ScenesManager.Instance.IsLoading, "the way");
            SceneHost.Picture("duel-loading", 20);
            Player.Await(static () => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight }, "the fight");
            SceneHost.Picture("duel-begin", 30);
            for (var i = 0; i < 20; i++)
            {
                var clock = Stopwatch.StartNew();
                while (clock.ElapsedMilliseconds < 1000)
                {
                    World.StepUnseen();
                    Thread.Sleep(16);
                }
                if (World.Find("ResultPanel") is not null) break;
                if (i == 3) Player.Press(World.Find("UIFight/SkillButtons/Auto/btnAuto")!);
                Console.WriteLine("@@ places " + string.Join(" ", EntityManager.Instance.GetAllEntity().Select(e => $"{e.gid}:{e.position.X:0.0},{e.position.Z:0.0}")));
                SceneHost.Picture($"duel-{i:00}");
            }
            foreach (var m in server.Journal) Console.WriteLine($"{m.Type} {m.Id}");
        });
    }
}
