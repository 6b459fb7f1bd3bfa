/*
 * Runs the game's updater against a local web server and checks what the player sees. The first
 * test goes the whole way from splash to game, with the connection cut halfway; the other two
 * drive UpdateWorkPanel2 directly. A temporary folder holds the served files, the older
 * installation and the device's own files. Start points the game at them and must run after the
 * older package is written. Dispose undoes the static sources that the tests replace.
 */
using GameUpdate;
using Pack.Bundles;
using SampleServer;
using Tours.Scenes;

namespace Tours;

/// <summary>An older installation of the sample game updates itself, and the player watches.</summary>
public sealed class UpdateTour : IDisposable
{
    private const float Megabyte = 1024 * 1024;

    /// <summary>
    /// The test framework makes a new instance for each test, so each has its own folder, and
    /// Dispose removes it.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("update").FullName;

    private string Served => Path.Combine(folder, "served");

    public void Dispose()
    {
        (Clock.RealTimeSource, Device.NetworkSource) = (null, null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void An_older_installation_fetches_what_is_new_and_goes_on_after_a_lost_connection()
    {
        SampleGame.CopyTo(Served);
        PatchFiles.WriteOlderPackage(SampleGame.Content, Served, Path.Combine(folder, "installed"));
        // Port 0 lets the system pick a free one, which Start then writes into the installation's
        // settings.
        var web = new WebServer(0, () => "", "", Served);
        SceneHost.Show(() => Start(web.Port), () =>
        {
            SceneHost.Picture("update-splash", 70);
            Player.Await(() => World.Find("Movie/Film")?.Get<UiRawImage>() is { IsRunning: true }, "the film");
            SceneHost.Picture("update-film", 60);
            Input.Tap(Screen.Size / 2);
            // The label may exist before it has its text, so the wait covers both.
            Player.Await(() => World.Find("Update/Main/Text") is { } label && Player.TextOf(label).StartsWith("更新"), "the offer");
            Player.Press(Tab(1));
            SceneHost.Picture("update-offer", 5);
            Assert.Equal(($"更新{MissingBytes() / Megabyte:F1}M", "版本说明"),
                (Player.TextOf(World.Find("Update/Main/Text")), Player.TextOf(Tab(1).Find("Text"))));

            // Slows the download, so that the progress can be seen and the server can be stopped
            // in the middle of it.
            web.Patches!.BytesPerSecond = 3_000_000;
            Player.Press("Update/Main");
            Player.Await(() => World.Find("Update/Progress")?.Get<UiSlider>()!.Value > 0.3f, "the progress");
            var picture = SceneHost.Picture("update-progress");
            var bar = World.Find("Update/Progress/Fill")!;
            Assert.True(picture.At(bar.PointToWorld(new Vector3(bar.Rect!.Centre, 0))).G > 0.4f);
            Assert.StartsWith("下载中", Player.TextOf(World.Find("Update/Tip")));
            web.Dispose();
            Player.Await(() => World.Find("Alert") is not null, "the question");
            SceneHost.Picture("update-lost");

            // The same port is needed, because the running game already has it in its settings.
            // The variable is shared with the code after the callback, which therefore disposes
            // the second server.
            web = new WebServer(web.Port, () => "", "", Served);
            Player.Press("Alert/Box/Retry");
            Player.Await(() => World.Find("UpdateControl")!.Get<DllLoader>() is not null, "the game");
            Assert.Null(World.Find("Alert"));
            Assert.Equal("1.0.0.2", VersionManager.curVersion.ToString());
            return true;
        });
        web.Dispose();
    }

    /// <summary>
    /// The splash must last at least 2.5 seconds and until the files are known, and end about half
    /// a second later. Files known at 11 give no end at 12.8 and one at 13.2; files known only at
    /// 14 give none at 14.3 and one at 14.7.
    /// </summary>
    [Fact]
    public void The_splash_stays_for_a_while_and_until_the_installed_files_are_known()
    {
        var (now, ends) = (10f, 0);
        Clock.RealTimeSource = () => now;
        SceneHost.Visit(SampleGame.Open, () =>
        {
            foreach (var (known, fades) in new[] { (1f, 2.5f), (4f, 4f) })
            {
                now = 10;
                UpdateWorkPanel2.Open(false);
                UpdateWorkPanel2.Instance.OnFinishSplash = () => ends++;
                StepTo(10 + known);
                UpdateWorkPanel2.Instance.FinishAnalyzeLocalRes();
                StepTo(10 + fades + 0.3f);
                Assert.Equal(0, ends);
                StepTo(10 + fades + 0.7f);
                Assert.Equal(1, ends);
                ends = 0;
                UpdateWorkPanel2.Close();
            }
            return true;
        });

        // Moves real time and frame time on together in steps of 0.05. The local function changes
        // the captured variable that the clock's source reads.
        void StepTo(float time)
        {
            for (; now < time; now += 0.05f) World.StepUnseen(0.05f);
        }
    }

    [Fact]
    public void Large_downloads_by_mobile_network_are_announced_and_the_board_opens_in_the_game_too()
    {
        SceneHost.Visit(SampleGame.Open, () =>
        {
            UpdateWorkPanel2.Open(false);
            var panel = UpdateWorkPanel2.Instance;
            // The limit for the notice lies between 4.9 and 5.1 megabytes and holds for the
            // carrier's network only: 50 by the local one bring no notice. Network and size are
            // set before the state, which is what puts them on the panel.
            foreach (var (network, size, isAnnounced) in new[]
                { (NetworkKind.Carrier, 4.9f, false), (NetworkKind.Carrier, 5.1f, true), (NetworkKind.Local, 50, false) })
            {
                Device.NetworkSource = () => network;
                panel.SetUpdateSize((long)(size * Megabyte));
                panel.SetUpdateWorkState(UpdateWorkState.UpdateResReady, UpdateWorkExceptionState.None);
                Assert.Equal(isAnnounced, World.Find("Update/Tip") is not null);
            }
            panel.SetUpdateWorkState(UpdateWorkState.Exception, UpdateWorkExceptionState.LoadRemoteVersion);
            Assert.Equal(("退出", false), (Player.TextOf(World.Find("Update/Main/Text")), World.Find("Alert") is not null));
            UpdateWorkPanel2.Close();
            GameWindow.ShowFrame(0.05f);

            UpdateWorkPanel2.Open(true);
            // Tab indexes the list of toggles and would throw while the board has none.
            Player.Await(() => World.FindAll<UiToggle>().Count > 0, "the default board");
            SceneHost.Picture("update-board");
            Assert.Equal(("系统公告", "关闭"), (Player.TextOf(Tab(0).Find("Text")), Player.TextOf(World.Find("Update/Main/Text"))));
            Player.Press("Board/Close");
            Assert.Null(World.Find("UpdateWorkPanel2"));
            return true;
        });
    }

    /// <summary>The size of the files that the newer file list names and the installed one does not.</summary>
    private long MissingBytes()
    {
        var newer = Path.Combine(Served, "assetbundles", "filelist.txt");
        var installed = Path.Combine(folder, "installed", "assetbundles", "filelist.txt");
        // Whole rows are compared, so a changed file whose row differs counts with its full new
        // size, not with the difference. The size is the third column; a new row without it makes
        // the test throw.
        return File.ReadLines(newer).Except(File.ReadLines(installed)).Sum(static row => long.Parse(row.Split('\t')[2]));
    }

    private static SceneObject Tab(int place) => World.FindAll<UiToggle>()[place].Object;

    private void Start(int port)
    {
        (AppFolders.Package, AppFolders.Persistent) = (Path.Combine(folder, "installed"), Path.Combine(folder, "device"));
        Directory.CreateDirectory(AppFolders.Persistent);
        var flags = Path.Combine(AppFolders.Package, "game.txt");
        // The port has to be in the file before the launch below. The placeholder is there to be
        // replaced because each test writes its own installation.
        File.WriteAllText(flags, File.ReadAllText(flags).Replace("{web}", port.ToString()));
        BuiltIn.Reset();
        Launch.Start();
    }
}
