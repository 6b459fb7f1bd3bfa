/*
 * Tests the tools around the connection: the recorder with its menu, the byte buffer of the
 * scripts, the registration of handlers, the garbage of an idle frame and the notice of a new
 * version. The recorder takes messages from the live connection and later feeds them to the client
 * again, so the tests either clear the live events first or count both kinds.
 */
using LuaSocket;
using SampleServer;

namespace Game.Tests.Net;

public sealed class MessageToolsTests : ConnectionTest
{
    [Fact]
    public void A_recording_is_played_at_its_original_speed()
    {
        var file = Path.GetTempFileName();
        var recorder = new MsgRecoder(file);
        GoOnline();
        recorder.StartRecording();
        Pass(1);
        // The first message arrives about 1 s into the recording and the second about 3 s. The
        // body is longer than 32,767 bytes, more than a signed 16-bit length could hold.
        Server.SendToAll(PacketType.Script, 302, new byte[40_000]);
        Until(() => ScriptMessages().Length == 1);
        Pass(2);
        Server.SendToAll(PacketType.Script, 303);
        Until(() => ScriptMessages().Length == 2);
        recorder.StopRecording();
        Login.Disconnect();
        ScriptEvents.Clear();

        recorder.StartPlaying();
        Assert.Empty(ScriptMessages());
        Play(1.5);
        Assert.Equal([302], ScriptMessages());
        Assert.Equal(40_002, ((byte[])ScriptEvents.Single(e => e.Name == CoreEvent.C2L_PROTO_TO_LUA).Value!).Length);
        // Without the skip the playback would be at 1.5 + 1.2 = 2.7 s and miss the second message;
        // with it, it is at 3.7 s.
        recorder.skipTime = 1;
        Play(1.2);
        Assert.Equal([302, 303], ScriptMessages());
        recorder.StopPlaying();
        Assert.Null(Net.proto.customReceiver);

        // An empty recording plays nothing, so the count stays at the two messages of before.
        File.WriteAllBytes(file, []);
        recorder.StartPlaying();
        Play(9);
        Assert.Equal(2, ScriptMessages().Length);
        File.Delete(file);

        // Neither played messages nor `ProcessToc` during the handshake may change the count of the server's messages.
        Login.EnterGame();
        Until(() =>
        {
            Thread.Sleep(5);
            Net.ProcessToc();
            return IsOnline;
        });
        Assert.Empty(Host.Alerts);

        void Play(double seconds)
        {
            // The clock has to advance first, because Update plays what has become due.
            Pass(seconds);
            recorder.Update();
        }
    }

    [Fact]
    public void The_menu_records_and_plays()
    {
        const int row = 79;
        var file = Path.GetTempFileName();
        var recorder = new MsgRecoder(file);
        new SceneObject("Tools").Add<Menu>().Draw = recorder.DrawMenu;
        GoOnline();
        Press(0);
        Assert.True(recorder.isRecording);
        Server.SendToAll(PacketType.Script, 302);
        Until(() => ScriptMessages().Length == 1);
        Press(0);
        Assert.False(recorder.isRecording);

        Press(1);
        Type(() => Input.Press(Key.Backspace));
        // One press and three repeats delete four characters, which empties the field; the two
        // pieces typed next then make 12.5.
        for (var i = 0; i < 3; i++) Type(() => Input.Repeat(Key.Backspace));
        Type(() => Input.Type("1"));
        Type(() => Input.Type("2.5"));
        Assert.Equal(12.5f, recorder.skipTime);

        Press(2);
        Assert.True(recorder.isPlaying);
        recorder.Update();
        Assert.Equal([302, 302], ScriptMessages());
        Press(2);
        Assert.False(recorder.isPlaying);
        File.Delete(file);

        // Rows are counted from the top but the screen's y from the bottom: place 1 gives the
        // height - 79 - 39, the middle of the second row.
        void Press(int place) => Type(() => Input.Tap(new Vector2(20, Screen.Height - row * place - row / 2)));

        void Type(Action action)
        {
            action();
            for (var i = 0; i < 3; i++) Pass(0.001);
        }
    }

    [Fact]
    public void Scripts_read_what_they_write()
    {
        var written = new ByteBuffer();
        written.WriteByte(255);
        written.WriteShort(-2);
        written.WriteInt(int.MinValue);
        written.WriteFloat(1.5f);
        written.WriteLong("9007199254740993");
        written.WriteString("青石");
        written.WriteByteArray([1, 2, 0, 3]);
        written.SetBytes([7, 8, 9], 1, 2);

        var read = new ByteBuffer(written.ToBytes());
        Assert.Equal((255, -2, int.MinValue, 1.5f), (read.ReadByte(), read.ReadShort(), read.ReadInt(), read.ReadFloat()));
        // This number is 2^53 + 1, which a double cannot hold, so the scripts handle longs as
        // text. The buffer stores no length for the string, so the reader must pass it: two
        // characters of three UTF-8 bytes each.
        Assert.Equal(("9007199254740993", "青石"), (read.ReadLong(), read.ReadString(6)));
        Assert.Equal([1, 2, 0, 3], read.GetBytes(0, 4));
        // The property is true while bytes are left: 8 and 9 are unread here, and after them it is
        // false.
        Assert.True(read.IsEnd);
        // If the length is larger than the rest, the rest is read.
        Assert.Equal([8, 9], read.ReadByteArray(int.MaxValue));
        Assert.False(read.IsEnd);
        Assert.Equal((-1, 0, "0", ""), (read.ReadByte(), read.ReadUShort(), read.ReadLong(), read.ReadString(-1)));
    }

    [Fact]
    public void A_second_handler_replaces_the_first_and_is_reported()
    {
        var calls = "";
        Net.AddTocHandle(typeof(m_fight_go_toc), _ => calls += "first");
        Net.AddTocHandle(typeof(m_fight_go_toc), _ => calls += "second");
        GoOnline();
        Server.SendToAll(PacketType.Core, 506, 1);
        Until(() => calls.Length > 0);
        Assert.Equal("second", calls);
        Assert.Contains("重复监听", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void An_idle_connection_makes_no_garbage()
    {
        GoOnline();
        Pass(0.1);
        Until(() => Server.ConnectionCount == 1);
        Assert.InRange(GarbageOf(() => StepFrames(1)), 0, 0);
    }

    [Fact]
    public void A_new_version_is_announced_once_and_only_offline()
    {
        using var web = new WebServer(0, () => "newer", "");
        Host.Version = $"http://127.0.0.1:{web.Port}{WebServer.OpenList}";
        Login.ResetLogin(null);
        Login.ResetLogin(null);
        Until(() => Host.Alerts.Count > 0);
        // Two checks before the notice and one after it must still give a single notice.
        Login.ResetLogin(null);
        PassUntil(() => false, most: 2);
        Assert.Equal(["客户端有资源更新，请重新进入游戏 确定"], Host.Alerts);
        Host.PressFirst!(null);
        Assert.True(Host.HasQuit);
    }

    private sealed class Menu : Component
    {
        public Action Draw { get; set; } = static () => { };

        protected override void OnToolGui() => Draw();
    }
}
