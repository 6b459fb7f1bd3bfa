/*
 * Runs developer commands through TestClientExeCmd and the GmView panel and checks what comes out:
 * messages at the test server, events for the scripts, or static switches of ScenesManager. Run
 * hands over the text and passes one frame. Tests that expect a message go online first, wait with
 * Until for the server's journal and decode its entries with Sent. The journal keeps messages in
 * order of arrival, so the tests use its length and indices to prove order and absence.
 */
using Game.Tests.Net;
using SampleServer;
using UIExtend;

namespace Game.Tests.Shell;

public sealed class CommandTests : ConnectionTest
{
    private readonly TestClientExeCmd tool;

    public CommandTests()
    {
        // The timer manager is in place before the command tool, and one frame passes so that both
        // exist for a frame before a test sets a command.
        new SceneObject("Timers").Add<CTimerManager>();
        tool = new SceneObject("Commands").Add<TestClientExeCmd>();
        Pass(0.01);
    }

    [Fact]
    public void All_lines_run_in_one_frame_in_order()
    {
        GoOnline();
        Run("test_short\nitem,1,2\nconvert", "7", "5,6");
        // After the frame the tool holds the last of the three lines and has reset its own
        // trigger.
        Assert.Equal(("convert", false), (tool.Cmd, tool.RunNow));
        Until(() => Server.Journal.Length == 3);
        Assert.Equal(1031, Sent<m_cultivate_land_test_hehe_tos>(0).type);
        Assert.Equal("item,1,2", Sent<m_client_exe_cmd_tos>(1).cmd);
        var transfer = Sent<m_hero_transfer_tos>(2);
        Assert.Equal(7, transfer.target_id);
        // The second parameter "5,6" fills keys 1 and 2; the keys up to 6 that have no number get
        // 0.
        Assert.Equal([(1, 5), (2, 6), (3, 0), (4, 0), (5, 0), (6, 0)], transfer.equip_sels!.Select(static e => (e.key, e.value)));
    }

    [Fact]
    public void A_bad_number_stops_all_later_lines()
    {
        GoOnline();
        Run("ChangeMap\nnever", "x1");
        // Ten more frames give the second line time to run if it had been kept in a queue.
        for (var i = 0; i < 10; i++) Pass(0.01);
        Assert.Single(LoggedErrors);
        Assert.Equal(("ChangeMap", false), (tool.Cmd, tool.RunNow));
        Run("test_short");
        Until(() => Server.Journal.Length == 1);
        // A single message from the new run shows that neither "ChangeMap" nor "never" sent
        // anything, and that the tool still works after the error.
        Assert.Equal(6714, Server.Journal[0].Id);
    }

    /// <summary>
    /// A null name means that no event may be sent. Names are compared exactly, including the
    /// trailing space of the guide events.
    /// </summary>
    [Theory]
    [InlineData("guide,0", "C2L_STOP_GUIDE_BY_CMD ", null)]
    [InlineData("guide,12", "C2L_START_GUIDE_BY_CMD ", "C2L_START_GUIDE_BY_CMD ,12")]
    [InlineData("guideclear", "C2L_GUIDE_CLEAR", null)]
    [InlineData("showwd,10001", "WINDOW_EVENT_SHOW_WINDOW", 10001)]
    [InlineData("qdlog,any", "C2L_SAVE_LOG", null)]
    [InlineData("qdlogopen,net,1", "C2L_QD_LOG", "net,1")]
    [InlineData("clearchatmsg", "C2L_TEST_CHAT_CLEAR_MSG", 1)]
    [InlineData("slt,3", "C2L_TEST_SHI_LIAN_TOWER", 3)]
    [InlineData("slt", null, null)]
    [InlineData("clearchatmsg,x", null, null)]
    [InlineData("guideupt,1", null, null)]
    [InlineData("puremode,2", null, null)]
    public void Commands_send_events_to_the_scripts(string line, string? name, object? value)
    {
        Run(line);
        Assert.Equal(name is null ? [] : [(name, value)], ScriptEvents);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Commands_change_settings_of_the_game()
    {
        Run("puremode\nautotask\nguide,-1");
        Assert.Equal((true, false, true, 0.5f), ReadSwitches());
        Run("puremode,-1\nautotask,off");
        Assert.Equal((false, false, false, 999f), ReadSwitches());
    }

    [Fact]
    public void A_series_of_requests_ends_at_an_unknown_number()
    {
        GoOnline();
        Run("upfashion,2");
        // The frames are slightly longer than 0.2 s, so each can let one step of a timed series
        // fall due.
        for (var i = 0; i < 4; i++) Pass(0.201);
        Run("upfashion,4");
        for (var i = 0; i < 10; i++) Pass(0.201);
        Run("qdlogger");
        // The message of "qdlogger" marks the end: once it is last in the journal, the earlier
        // requests have arrived too. It is cut off before counting.
        Until(() => Server.Journal.Length > 0 && Server.Journal[^1].Id == 206);
        var requests = Server.Journal[..^1];
        Assert.InRange(requests.Length, 4, 6);
        Assert.All(requests, request => Assert.Equal(3604, request.Id));
    }

    [Fact]
    public void The_panel_runs_its_line_at_a_click()
    {
        GoOnline();
        var view = new SceneObject("View").Add<GmView>();
        var field = view.inputField = new SceneObject("Field").Add<UiInputField>();
        view.btn = new SceneObject("Run").Add<UiButton>();
        Pass(0.01);
        // The first click comes before the test sets any text, so the expected "exp,10000" is the
        // panel's own default.
        Click();
        Until(() => Server.Journal.Length == 1);
        Assert.Equal("exp,10000", Sent<m_client_exe_cmd_tos>(0).cmd);

        field.Text = "log:0";
        Click();
        Assert.False(EngineLog.Enabled);
        field.Text = "log:1";
        Click();
        Assert.True(EngineLog.Enabled);
        field.Text = "no command";
        Click();
        Assert.Empty(LoggedErrors);
        // The journal still holds just the first command: the two log lines act locally and the
        // unknown text is not sent.
        Assert.Single(Server.Journal);

        void Click()
        {
            view.btn.Object.Get<UIEventHandlerBase>()!.OnPointerClick(new PointerEvent());
            Pass(0.5);
        }
    }

    private static (bool PureMode, bool DontUseGuide, bool AutoDoTask, float NpcTalkTime) ReadSwitches() =>
        (ScenesManager.pureMode, ScenesManager.dontUseGuide, ScenesManager.autoDoTask, ScenesManager.npcTalkTime);

    /// <summary>
    /// The empty defaults also clear parameters left by an earlier run.
    /// </summary>
    private void Run(string text, string first = "", string second = "")
    {
        (tool.Cmd, tool.Param1, tool.Param2, tool.RunNow) = (text, first, second, true);
        Pass(0.01);
    }

    /// <summary>
    /// Wait for the journal to reach the index first, or the access throws. The cast by way of
    /// object lets the compiler accept an unconstrained T.
    /// </summary>
    private T Sent<T>(int index) => (T)(object)MessageCodec.Decode(typeof(T), Server.Journal[index].Body);
}
