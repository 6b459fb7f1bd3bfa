/*
 * Tests the way from the login to the town and back, with the client driven as the game's scripts
 * would drive it: by reacting to events, and by sending messages that SendFromScript packs by
 * hand. A typical test goes online, changes how the server behaves, cuts the connections and steps
 * frames until the client reacts. The outcome is read from the recorded script events, from the
 * server's journal and faults, or from the questions that the host was asked to show.
 */
using LuaSocket;
using SampleServer;

namespace Game.Tests.Net;

public sealed class LoginFlowTests : ConnectionTest
{
    [Fact]
    public void The_player_logs_in_and_enters_the_town()
    {
        // The scripts log in as soon as the client is connected, and choose the first role.
        Script = (name, value) =>
        {
            if (name == CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA) LoginManager.Instance.LoginServer("阿青", 1);
            // Script messages start with their id in two bytes, high byte first: 0, 202 is 202,
            // and 1, 146 below is 256 + 146 = 402.
            if (name == CoreEvent.C2L_PROTO_TO_LUA && value is byte[] and [0, 202, ..]) SendFromScript(217, "10001");
        };
        GoOnline();
        Until(() => ScriptMessages().Length >= 4);
        Assert.Equal([202, 217, 205, 402], ScriptMessages()[..4]);
        Assert.Empty(Server.Faults);

        var town = (m_map_enter_toc)MessageCodec.Decode(
            typeof(m_map_enter_toc), ((byte[])ScriptEvents.First(e => e.Value is byte[] and [1, 146, ..]).Value!).AsSpan(2));
        Assert.Equal(10001, town.map_role!.role_id);
        Assert.NotEmpty(town.other_roles!);
    }

    [Fact]
    public void Players_see_each_other_arrive_and_move()
    {
        GoOnline();
        SendFromScript(217, "10001");
        // The second connection is used as another player on the same server.
        Cross.ConnectServer("127.0.0.1", Server.Port);
        Until(() => Cross.isCrossServer && ScriptMessages().Contains(402));
        ScriptEvents.Clear();
        var other = Net.crossServerProto;
        // The connection is passed explicitly, because SendTos picks one by the message, and a map
        // move would go to the main server.
        Net.Send(other.ProtoToBytes(new m_client_login_tos { account = "other" })!, other, ifSync: true);
        Net.Send(other.ProtoToBytes(new m_client_select_tos())!, other, ifSync: true);
        Net.Send(other.ProtoToBytes(new m_map_move_tos { map_id = 1001, x = 1.5f })!, other, ifSync: false);
        Until(() => Moves().Any(move => move is { role_id: 10002, x: 1.5f }));
        Assert.Empty(Server.Faults);

        // The query is evaluated anew at each call, so Until sees messages that have arrived since
        // the last frame.
        IEnumerable<m_map_move_toc> Moves() => ScriptEvents.Select(e => e.Value).OfType<byte[]>()
            .Where(message => message is [1, 147, ..])
            .Select(message => (m_map_move_toc)MessageCodec.Decode(typeof(m_map_move_toc), message.AsSpan(2)));
    }

    [Theory]
    [InlineData(false, "typed", "typed", "")]
    [InlineData(true, "typed", "channel-uid", "shop")]
    public void The_channel_account_replaces_the_typed_one(bool isUsed, string typed, string sent, string channel)
    {
        Host.Login = new ChannelAccount(isUsed, isUsed, "channel-uid", "shop", "c-1", "secret-token", "p-1", 7);
        Host.Device.push_device_token = "secret-push";
        Host.Device.cpu = "octa";
        GameLogManager.Instance.IsEnableLog = Util.EnableProto = true;
        GoOnline();
        LoginManager.Instance.LoginServer(typed, 3);
        Until(() => Server.Journal.Length > 0);

        var login = (m_client_login_tos)MessageCodec.Decode(typeof(m_client_login_tos), Server.Journal[0].Body);
        Assert.Equal((sent, channel, isUsed, 3, 7),
            (login.account, login.channel, login.is_release, login.server_id, login.agent_id));
        Assert.Equal("octa", login.machine_info!.cpu);
        Assert.Equal("secret-push", login.machine_info.push_device_token);
        Assert.Contains(Logged, line => line.Text.EndsWith("machine_info.cpu:octa"));
        Assert.Contains(Logged, line => line.Text.Contains("m_client_login_tos {") && line.Text.Contains($"account={sent}"));
        // The push token was found in the server's message above, so it was sent and only the log
        // leaves it out.
        Assert.DoesNotContain(Logged, line => line.Text.Contains(login.token) || line.Text.Contains("secret-push"));
    }

    [Fact]
    public void Messages_sent_while_the_socket_is_down_arrive_once_and_in_order()
    {
        GoOnline();
        Assert.True(Net.proto.IsSocketConnected());
        SendFromScript(301, "1");
        Until(() => Server.Journal.Length == 1);
        Server.CutConnections();
        Server.AcceptsConnections = false;
        Until(() => !IsOnline);

        // Message 1 has arrived and must not be repeated; 2 to 4 are kept until the session is
        // resumed, and 5 must not overtake them.
        for (var i = 2; i <= 4; i++) SendFromScript(301, i.ToString());
        // No connection is open at this moment, so the client gets 302 only if the server repeats
        // it after the resumption.
        Server.SendToAll(PacketType.Script, 302, 9);
        Server.AcceptsConnections = true;
        PassUntil(() => Server.Journal.Length >= 4 && ScriptMessages().Length > 0, most: 10);
        SendFromScript(301, "5");
        Until(() => Server.Journal.Length >= 5);
        Assert.Equal(["1", "2", "3", "4", "5"], Server.Journal.Select(message => new ByteBuffer(message.Body).ReadLong()));
        Assert.Equal([302], ScriptMessages());
        Assert.Empty(Server.Faults);
    }

    [Fact]
    public void After_three_unanswered_pings_the_client_connects_again_and_keeps_its_session()
    {
        GoOnline();
        // After four answers, a measured interval replaces the initial one.
        PassUntil(() => Net.proto.HeartBeatInterval != 0.033f, most: 30);
        Assert.InRange(Net.proto.HeartBeatInterval, 0, 0.5f);

        Server.AnswersPings = false;
        // PassUntil returns the game time that passed. If the client never noticed the silence,
        // this would be about 40 and miss the range.
        Assert.InRange(PassUntil(() => !IsOnline, most: 40), 12, 12 + 5 + 1);
        Server.AnswersPings = true;
        Until(() => IsOnline);
        PassUntil(() => !IsOnline, most: 15);
        Assert.True(IsOnline);
        Assert.Empty(Server.Faults);
    }

    [Fact]
    public void The_player_is_asked_after_three_failed_retries()
    {
        Server.AcceptsConnections = false;
        Login.EnterGame();
        // The first retry follows at once, the other two after a pause each. On a busy machine time passes as the server refuses.
        Assert.InRange(PassUntil(() => Host.Alerts.Count > 0, most: 60), 8, 59);
        Assert.Equal(["您网络已断开，请检查网络！ 重新连接 重新登入"], Host.Alerts);

        // The first button starts a new round of retries, which fails like the first and ends in a
        // second question.
        Host.PressFirst!(null);
        PassUntil(() => Host.Alerts.Count > 1, most: 60);
        Server.AcceptsConnections = true;
        Host.PressFirst!(null);
        Until(() => IsOnline);
        Assert.Equal(2, Host.Alerts.Count);
    }

    /// <summary>The question's first button would connect although no server is chosen, or end the next login.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_logout_closes_the_question_how_to_go_on(bool isSessionRefused)
    {
        GoOnline();
        Server.AllowsResuming = false;
        // With true the server accepts the socket but refuses the session; with false no
        // connection comes about. Both end in a question.
        Server.AcceptsConnections = isSessionRefused;
        Server.CutConnections();
        PassUntil(() => Host.Alerts.Count > 0, most: 60);
        LoginManager.Instance.ReturnLogin();
        Assert.Equal(1, Host.ClosedQuestions);
    }

    /// <summary>The start of a fight, for example, would lead away from the login.</summary>
    [Fact]
    public void A_logout_drops_messages_that_no_handler_has_got_yet()
    {
        // These are the low bytes of the ids: 1, 249 is 505 and 1, 250 is 506, while 0, 218 is the
        // close message for the scripts. The byte before the id is the packet type.
        const byte close = 218, loadFinish = 249, go = 250;
        var handled = 0;
        Net.AddTocHandle(typeof(m_fight_load_finish_toc), static _ => LoginManager.Instance.ReturnLogin());
        Net.AddTocHandle(typeof(m_fight_go_toc), _ => handled++);
        Script = static (_, value) =>
        {
            if (value is byte[]) LoginManager.Instance.ReturnLogin();
        };
        // In the first round a typed message comes before a close that makes the script log out;
        // the typed one must be dropped although it came first.
        var packets = new Queue<byte[]>([[3, 1, go], [4, 0, close]]);
        // The lambda captures the variable and not the queue, so the new queue assigned below is
        // read as well. Null means that nothing is left.
        Net.proto.customReceiver = () => packets.TryDequeue(out var packet) ? packet : null;
        Net.ProcessToc();
        packets = new([[3, 1, loadFinish], [3, 1, go]]);
        Net.ProcessToc();
        Assert.Equal(0, handled);
    }

    [Fact]
    public void A_refused_session_leads_back_to_the_login()
    {
        GoOnline();
        Server.AllowsResuming = false;
        Server.CutConnections();
        Until(() => Host.Alerts.Count > 0);
        PassUntil(() => false, most: 20);
        Assert.Equal(["网络异常，与伺服器断开连接！ 重新登入"], Host.Alerts);

        // An error in the scripts must not prevent the return to the login.
        Script = (name, _) =>
        {
            if (name == CoreEvent.LOGIN_RESET_LOGIN) throw new InvalidOperationException("a bad script");
        };
        Host.PressFirst!(null);
        Assert.Contains(ScriptEvents, e => e.Name == CoreEvent.LOGIN_RESET_LOGIN);
        // No server is chosen after the return to the login, so the next login needs a new choice.
        ChooseServer(Server.Port);
        GoOnline();
    }

    [Fact]
    public void A_second_login_with_the_same_role_takes_it_over()
    {
        GoOnline();
        SendFromScript(217, "10001");
        Cross.ConnectServer("127.0.0.1", Server.Port);
        Until(() => Cross.isCrossServer && ScriptMessages().Contains(402));
        var other = Net.crossServerProto;
        // No login as another account goes first, unlike in the arrival test, so the server gets
        // the same role chosen twice.
        Net.Send(other.ProtoToBytes(new m_client_select_tos())!, other, ifSync: true);
        const int closeId = 218;
        Until(() => ScriptMessages().Contains(closeId));
        // The first login cannot be resumed.
        Server.CutConnections();
        Until(() => Host.Alerts.Count > 0);
        Assert.Equal(["网络异常，与伺服器断开连接！ 重新登入"], Host.Alerts);
    }

    [Fact]
    public void Another_server_gets_a_new_handshake()
    {
        GoOnline();
        SendFromScript(301, "1");
        using var other = new GameServer(Mask);
        ChooseServer(other.Port);
        GoOnline();
        SendFromScript(301, "2");
        Until(() => other.Journal.Length > 0);
        Assert.Empty(Host.Alerts);
        Assert.Empty(other.Faults);
    }

    /// <summary>
    /// Packs a message as the scripts do: the packet type, the id in two bytes, high byte first,
    /// and the value as eight bytes. Id 301 with "1" gives 4, 1, 45, seven zeros and 1.
    /// </summary>
    internal static void SendFromScript(short id, string value)
    {
        var message = new ByteBuffer();
        message.WriteByte((byte)PacketType.Script);
        message.WriteShort(id);
        message.WriteLong(value);
        LuaSocketManager.Instance.Send(message.ToBytes());
    }
}
