/*
 * Checks the limit on shown people: the tour leaves room for one more figure, sends four
 * newcomers, sees the first one shown, then lets that one quit and waits for the place to be
 * filled again. Only players with a visible model are counted, not those who are present but
 * hidden.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    private const int FirstNewcomer = 71;

    [Fact]
    public void No_more_people_are_shown_than_the_settings_allow_and_the_next_one_takes_a_free_place()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            Player.Press("MainPanel/Buttons/BtnSettings");
            // The townspeople show already; some of them may leave meanwhile.
            var wanted = Shown.Length + 1;
            World.Find("SettingsPanel/Window/SliderPeople")!.Get<UiSlider>()!.Value = wanted;
            Player.Press("SettingsPanel/Window/BtnClose");
            for (var i = 0; i < 4; i++) SendNewcomer(server, FirstNewcomer + i, i * 1.4f - 2.1f);
            // The last of 71 to 74 has to be there too, or the limit could seem kept only because
            // the others had not come yet.
            Player.Await("74");
            Player.Await(() => Shown.Length == wanted && Shown.Contains(FirstNewcomer), "the first newcomer");
            SceneHost.Picture("crowd-limited", 10);
            Send(server, 405, new m_map_role_quit_toc { role_id = FirstNewcomer });
            // The count alone would hold even before the quit has arrived.
            Player.Await(() => Shown.Length == wanted && !Shown.Contains(FirstNewcomer), "the next one");
            SceneHost.Picture("crowd-next", 10);
        });
    }

    /// <summary>Other players whose figures can be seen.</summary>
    private static long[] Shown =>
    [
        .. EntityManager.Instance.GetAllEntityPlayer()
            .Where(static player => player is { AvatarCtrl.IsModelShow: true } and not EntityRole)
            .Select(static player => player.gid),
    ];
}
