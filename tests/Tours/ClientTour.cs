/*
 * Drives the complete client in the test's own process against a sample server, with taps, keys
 * and typed text, and checks both what the screen shows and what the server received. Each test
 * hands a script to Play, which installs the game, starts the server, waits for the login panel
 * and only then runs the script. The helpers go on from the panel that the step before left open,
 * so their order matters. Because the test holds the server's object too, it can refuse
 * connections, cut them, send messages and read the journal directly.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

/// <summary>The whole client against the sample server, driven as a player drives it.</summary>
public sealed partial class ClientTour : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tour").FullName;

    public void Dispose()
    {
        // The source is static and would outlive the test: without the reset, later tests would
        // read the 64 that the channel's test sets.
        Device.BatterySource = null;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_player_starts_the_game_logs_in_walks_through_the_town_and_survives_lost_connections()
    {
        Play(static server =>
        {
            TryGallery();
            LogIn();
            // LogIn returns right after pressing the button. The assertion stands inside the
            // condition, so it must hold at each check and not just at the end.
            Player.Await(static () =>
            {
                // The buttons don't go before the loading picture comes.
                Assert.True(ScenesManager.Instance.IsLoading || World.Find("LoginPanel") is not null);
                return ScenesManager.Instance.IsLoading;
            }, "the way to the town");
            // Makes sure that the town is still absent when the newcomer is announced. The client
            // has to keep that role until the scene can show it as the object "77".
            Assert.Null(World.Find("MainPanel"));
            SendNewcomer(server, 77);
            var hero = Player.Await("10001");
            Player.Await("77");
            AwaitTown();
            SceneHost.Picture("town-first");
            SceneHost.Picture("town-arrival", 60);
            var card = World.Find("MainPanel/BtnCard")!;
            Assert.Equal(("云游客1", "青石镇"), (Player.TextOf(card.Find("TxtName")), Player.TextOf(card.Find("TxtPlace"))));
            Assert.Null(World.Find("LoginPanel"));
            var elder = ConfigHelper<ConfigSerDataSceneEntity>.Default[1]!;
            var place = ScenesManager.Instance.currentScene!.GetLocalEntityByConfigId(1)!.position;
            Assert.True(Vector3.Distance(place, new Vector3(elder.BornPos)) < 0.1f);
            Walk(hero);
            // Walk proves only that the hero moves on the client. Message 403 in the journal
            // proves that the steps were also sent.
            Player.Await(() => server.Journal.Any(static m => m.Id == 403), "the steps at the server");

            // Refusing comes before cutting. In the other order the client could reconnect in
            // between, and the question would not come.
            server.AcceptsConnections = false;
            server.CutConnections();
            Player.AwaitUnseen(static () => World.Find("AlertBox") is not null, "the question after some attempts");
            SceneHost.Picture("town-question");
            server.AcceptsConnections = true;
            Player.Press("AlertBox/BtnGrid/Btn_Ok");
            Player.Await(() => LoginControl.Instance.curConnectState == LoginControl.ConnectState.Listening, "the connection");
            // This is the object found before the loss: a resumed connection must not rebuild the
            // hero.
            Assert.True(hero.Exists());

            // This time the server takes the connection but not the old session, so Ok leads to
            // the login panel instead of back into the town.
            server.AllowsResuming = false;
            server.CutConnections();
            Player.Await("AlertBox");
            SceneHost.Picture("town-refused");
            Player.Press("AlertBox/BtnGrid/Btn_Ok");
            Player.Await("LoginPanel");
            SceneHost.Picture("login-again", 60);
            Player.Press("LoginPanel/BtnEnter");
            AwaitTown();
            SceneHost.Picture("town-again", 60);

            Input.Press(Key.Escape);
            Player.Await("AlertBox");
            SceneHost.Picture("exit-question", 10);
            Input.Release(Key.Escape);
            Input.Press(Key.Escape);
            Player.Await(static () => World.Find("AlertBox") is null, "the end of the question");
            SceneHost.Picture("exit-cancelled", 10);
        });
    }

    [Fact]
    public void A_player_of_a_channel_logs_in_without_typing()
    {
        // Set before Play, so that the value is there when the game starts. TryServices expects it
        // on the phone panel as "64%".
        Device.BatterySource = static () => 64;
        Play(static server =>
        {
            Assert.Equal("阿青", World.Find("LoginPanel/InputAccount")!.Get<UiInputField>()!.Text);
            SceneHost.Picture("channel-login");
            Player.Press("LoginPanel/BtnEnter");
            AwaitTown();
            SceneHost.Picture("channel-town", 60);
            TryServices();

            // Logging out of the channel leads back to the login panel, whose button then opens the channel's own login.
            Player.Press("PhonePanel/Window/Buttons/BtnLogout");
            Player.Await("LoginPanel");
            Assert.False(SDK.isLogin);
            Assert.Null(World.Find("PhonePanel") ?? World.Find("GalleryPanel"));
            Player.Await(() => CountReceived<m_client_logout_tos>(server) == 1, "the logout at the server");
            SceneHost.Picture("channel-left", 30);
            Player.Press("LoginPanel/BtnEnter");
            // The next press must enter the game and not open the channel's login again, so both
            // the account and the server's name have to be there first.
            Player.Await(static () => SDK.isLogin && Player.TextOf("LoginPanel/BtnServer/TxtServer") == "青石镇",
                "the channel's account");
            Player.Press("LoginPanel/BtnEnter");
            AwaitTown();

            Input.Press(Key.Escape);
            Player.Await("AlertBox");
            SceneHost.Picture("channel-exit", 10);
            // First picks the login from before the logout. The body is binary, but ASCII text
            // inside it survives the decoding as UTF-8 even beside bytes that are not valid text.
            var login = server.Journal.First(static m => m.Id == 202).Body;
            Assert.Contains("qs-10001", System.Text.Encoding.UTF8.GetString(login));
        }, static flags => flags.Replace("IsSdk = 0", "IsSdk = 1"));
    }

    /// <summary>Installs the game, starts a server, and plays on from the login.</summary>
    private void Play(Action<GameServer> play, Func<string, string>? changeFlags = null)
    {
        // The server comes first because the installation needs the port of its web side. The
        // channel's test uses changeFlags to turn "IsSdk = 0" into "IsSdk = 1".
        using var server = new SampleHost(Path.Combine(AppContext.BaseDirectory, "settings"), folder);
        SampleGame.Install(folder, server.Web.Port, changeFlags);
        SceneHost.Visit(() => SampleGame.Start(folder), () =>
        {
            // The object has to survive the changes of scene between the start and the town, or
            // the clock would be gone after the first of them.
            new SceneObject("ServerClock") { SurvivesSceneChange = true }.Add<ServerClock>().Server = server.Game;
            ReachLogin();
            play(server.Game);
            return true;
        });
        Assert.Empty(server.Game.Faults);
    }

    private static void ReachLogin()
    {
        SceneHost.Picture("start-splash", 70);
        Player.Await("Movie/Film");
        SceneHost.Picture("start-film", 90);
        Input.Tap(Screen.Size / 2);
        Player.Await("LoadingPanel");
        SceneHost.Picture("start-loading", 5);
        Player.Await("LoginPanel");
        // The panel can stand before the servers are known. The name on its button shows that they
        // have come, and LogIn needs them to choose from.
        Player.Await(static () => World.Find("LoadingPanel") is null && Player.TextOf("LoginPanel/BtnServer/TxtServer") == "青石镇",
            "the servers");
        SceneHost.Picture("start-login", 30);
    }

    /// <summary>A panel that scripts alone build, bind and move. Closed, it leaves nothing behind.</summary>
    private static void TryGallery()
    {
        // A first opening may leave things that stay loaded. It happens before the counting, so
        // that the comparison at the end sees only what the second opening leaves behind.
        OpenAndClose();
        var (functions, tweens) = (CountHeldFunctions(), Tween.RunningCount);
        ViewTree.ShowView(ModulePanelID.TEST_UI);
        SceneHost.Picture("gallery-panel", 40);
        Player.Press("GalleryPanel/Window/Buttons/BtnMain");
        Assert.Equal("一\n二\n三", Player.TextOf("GalleryPanel/Window/Stage/TxtLog"));
        // With the clock at a thousandth of its speed the lantern must still change its height.
        // The scale is static and is set back to 1 before the next steps, which would otherwise
        // crawl.
        Clock.TimeScale = 0.001f;
        var lantern = World.Find("GalleryPanel/Window/Stage/Lantern")!;
        var height = lantern.LocalPosition.Y;
        Player.Press("GalleryPanel/Window/Buttons/BtnQuiet");
        SceneHost.Picture("gallery-toast", 20);
        Assert.NotEqual(height, lantern.LocalPosition.Y);
        Clock.TimeScale = 1;
        Player.Press("GalleryPanel/Window/Buttons/BtnWarning");
        SceneHost.Picture("gallery-exit", 10);
        string[] texts = ["AlertBox/Msg", "AlertBox/BtnGrid/Btn_Ok/Text", "AlertBox/BtnGrid/Btn_Cancle/Text"];
        Assert.Equal(["是否退出游戏？", "确定", "取消"], texts.Select(Player.TextOf));
        Player.Press("AlertBox/BtnGrid/Btn_Cancle");
        Player.Press("GalleryPanel/Window/BtnClose");
        Player.Await(static () => World.Find("TipsText") is null && World.Find("QuickTips") is null, "the toast's end");
        Assert.Null(World.Find("GalleryPanel"));
        // Other scripts may hold functions and tweens of their own for a moment.
        Player.Await(() => CountHeldFunctions() <= functions && Tween.RunningCount <= tweens, "the panel's end");

        static void OpenAndClose()
        {
            ViewTree.ShowView(ModulePanelID.TEST_UI);
            ViewTree.CloseView(ModulePanelID.TEST_UI);
            GameWindow.ShowFrame(1 / 60f);
        }
    }

    /// <summary>Scripts call every service of the phone and the channel, and get the answers.</summary>
    private static void TryServices()
    {
        const string Log = "PhonePanel/Window/Stage/TxtLog";
        // Opens the phone from the gallery and leaves it open: the test goes on with this panel's
        // logout button.
        Player.Press("MainPanel/Buttons/BtnGallery");
        Player.Press("GalleryPanel/Window/BtnPhone");
        Press("BtnPay");
        Player.Await(static () => World.FindAll<UiText>().Any(static t => t.Text == "已支付6.00元：荷花灯"), "the channel's receipt");
        SceneHost.Picture("phone-paid", 5);
        Press("BtnShare");
        Player.Await(static () => Player.TextOf(Log) == "分享成功", "the channel's answer");
        Press("BtnRecord");
        Assert.Equal("停止", Player.TextOf("PhonePanel/Window/Buttons/BtnRecord/Text"));
        // These steps lie between the start and the stop of the recording and give it its length,
        // which the log below states as 3 seconds.
        for (var i = 0; i < 100; i++) World.StepUnseen();
        Press("BtnRecord");
        Press("BtnPlay");
        Press("BtnShot");
        Player.Await(static () => World.Find("PhonePanel/Window/Frame/Shot") is not null, "the picture of the screen");
        // Compares the whole log, so the order of the answers counts too, and the sharing's answer
        // must still be its first line.
        Player.AwaitUnseen(static () => Player.TextOf(Log) == "分享成功\n今晚去湖边看灯吗？（3秒）\n正在播放……\n播放完了", "the recording's end");
        Press("BtnVibrate");
        Press("BtnCopy");
        Assert.Equal("10001", Input.Clipboard);
        Assert.Contains("64%\n无线  -48 dBm", Player.TextOf("PhonePanel/Window/Stage/TxtFacts"));
        SceneHost.Picture("phone-panel", 5);

        static void Press(string button) => Player.Press("PhonePanel/Window/Buttons/" + button);
    }

    /// <summary>How many functions of scripts the core still holds once all garbage is gone.</summary>
    private static int CountHeldFunctions()
    {
        var scripts = LuaScrManager.Instance.GetMainState()!;
        // An object of the scripts can be held from the .NET side and the other way round, so one
        // collector can free some things only after the other has run. Hence several rounds, each
        // with finalizers and a frame. TryGallery calls this inside a waiting condition, so the
        // four rounds run again at each check.
        for (var i = 0; i < 4; i++)
        {
            scripts.CollectAll();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GameWindow.ShowFrame(1 / 60f);
        }
        return scripts.ReferenceCount;
    }

    private static void LogIn()
    {
        Player.Press("LoginPanel/BtnServer");
        SceneHost.Picture("start-servers", 10);
        // Single throws unless exactly one button bears the name. Buttons without a TxtName child
        // are passed over.
        var second = World.FindAll<UiButton>()
            .Single(static b => b.Object.Find("TxtName") is { } name && Player.TextOf(name) == "竹院听风");
        Player.Press(second.Object);
        Player.Write("LoginPanel/InputAccount", "阿青");
        SceneHost.Picture("start-account", 2);
        Player.Press("LoginPanel/BtnEnter");
    }

    private static void AwaitTown()
    {
        // The hero's object is named after its role's number. It can exist while the loading
        // picture still covers it and before it is born, hence three waits.
        Player.Await("10001");
        Player.Await(static () => World.Find("LoadingPanel") is null, "the town behind the loading picture");
        // A hero that is not born yet takes no orders.
        Player.AwaitUnseen(static () => EntityManager.Instance.EntityRole is { isBorn: true }, "the hero");
    }

    /// <summary>Lets another player arrive, who must appear even when the town still loads.</summary>
    private static void SendNewcomer(GameServer server, long id, float x = -2)
    {
        var clothes = new p_fashion_style { model_id = 1001, body_skin = 1002, body_mat = 1001 };
        var role = new p_map_role
        {
            role_id = id,
            role_name = "小满",
            hero_type = 10001,
            fashion = clothes,
            pos = new p_pos { tx = x, tz = 3 },
        };
        Send(server, 402, new m_map_enter_toc { return_self = false, map_id = 1001, other_roles = [role] });
    }

    /// <summary>
    /// The number and the message come separately and nothing compares them: a number that belongs
    /// to another type would make the client read the body wrongly.
    /// </summary>
    private static void Send(GameServer server, int id, IWireObject message)
    {
        var body = new ByteStream();
        CProto.EncodeProto(body, message);
        server.SendToAll(PacketType.Script, id, body.Written.ToArray());
    }

    private static void Walk(SceneObject hero)
    {
        // Kept from before the tap. The target lies right of the middle, at 0.6 of the width, so
        // after more than 2 units of way X must have grown.
        var start = hero.Position;
        // No townsperson's way leads past this place: a tap on a person would open a panel.
        Input.Tap(new Vector2(Screen.Width * 0.6f, Screen.Height * 0.2f));
        Player.Await(() => Vector3.Distance(hero.Position, start) > 2, "the hero's steps");
        SceneHost.Picture("town-walk");
        Assert.True(hero.Position.X > start.X);
    }
}
