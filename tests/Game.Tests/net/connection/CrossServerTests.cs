/*
 * Tests the client with two servers on real sockets: the main one that the base class owns, and a
 * second one reached through the cross-server manager. A test first goes online with the main
 * server, then connects the second, then cuts, silences or replaces a connection and steps frames
 * until the client reacts. The servers' journals show which connection a message took, and the two
 * connect states show what the client believes.
 */
using SampleServer;

namespace Game.Tests.Net;

public sealed class CrossServerTests : ConnectionTest
{
    /// <summary>
    /// Field initialisers run before the base constructor, which works here because Mask is static.
    /// </summary>
    private readonly GameServer second = new(Mask);

    public override void Dispose()
    {
        base.Dispose();
        second.Dispose();
    }

    [Fact]
    public void Fight_messages_go_to_the_second_server_while_it_is_in_use()
    {
        // An error in the scripts must not end the connection.
        Script = (name, _) =>
        {
            if (name == CoreEvent.C2L_CROSS_SERVER_CONNECT_SUCCESS) throw new InvalidOperationException("a bad script");
        };
        GoOnline();
        ConnectSecondServer();
        Net.SendTos(new m_fight_skill_tos { skill_id = 1 });
        Net.SendTos(new m_fight_move_tos());
        Net.SendTos(new m_map_move_tos());
        // The two connections have no common order, so the test waits for both journals before it
        // compares them.
        Until(() => second.Journal.Length == 2 && Server.Journal.Length == 1);
        Assert.Equal([510, 507], second.Journal.Select(message => message.Id));
        Assert.Equal(403, Server.Journal[0].Id);
        // Only the skill is counted, and would be repeated after a lost connection.
        Assert.Equal((0, 1), (Net.proto.m_sendPackID, Net.crossServerProto.m_sendPackID));

        Cross.Close(resetConnect: true);
        Net.SendTos(new m_fight_skill_tos { skill_id = 2 });
        // The map move and this skill make two; after the close the main server gets fight
        // messages too.
        Until(() => Server.Journal.Length == 2);
        Assert.Equal(2, second.Journal.Length);
    }

    [Fact]
    public void Fight_messages_wait_for_the_main_connection_and_keep_their_order()
    {
        GoOnline();
        ConnectSecondServer();
        // Refusing comes before cutting, or the client could be back before the loop sees it
        // offline.
        Server.AcceptsConnections = false;
        Server.CutConnections();
        Until(() => !IsOnline);
        for (var i = 1; i <= 3; i++) Net.SendTos(new m_fight_skill_tos { skill_id = i });
        // The condition never holds, so this just lets about ten frames of 0.1 s pass.
        PassUntil(() => false, most: 1);
        Assert.Empty(second.Journal);

        // The event sends a ping at once, which must not overtake the waiting messages.
        Script = (name, _) =>
        {
            if (name == CoreEvent.SOCKET_CONNECT_SUCCESS_TO_LUA) CoreDispatcher.Dispatch(CoreEvent.SOCKET_RESUME_HEART_BEAH);
        };
        Server.AcceptsConnections = true;
        PassUntil(() => IsOnline, most: 10);
        Net.SendTos(new m_fight_skill_tos { skill_id = 4 });
        Until(() => second.Journal.Length == 4);
        Assert.Equal([1, 2, 3, 4], second.Journal.Select(message => Decode(message).skill_id));
        Assert.Empty(second.Faults);
    }

    [Fact]
    public void A_silent_second_server_ends_the_main_connection_once()
    {
        GoOnline();
        ConnectSecondServer();
        second.AnswersPings = false;
        PassUntil(() => !IsOnline, most: 30);
        // PassUntil returns quietly at its limit, so the state has to be checked.
        Assert.False(IsOnline);
        Assert.False(Net.IsConnected(Net.crossServerProto));
        Until(() => IsOnline);
        // The condition runs before each 0.1 s frame, so its inner wait holds back the next long
        // step until the pong is there.
        PassUntil(
            () =>
            {
                // Game time runs much faster here, so a busy machine would make the first server look silent too.
                Until(() => !Net.proto.IsAwaitingPong);
                return !IsOnline;
            },
            most: 30);
        Assert.True(IsOnline);
    }

    [Fact]
    public void A_refused_session_is_given_up_and_another_server_gets_a_new_handshake()
    {
        GoOnline();
        ConnectSecondServer();
        second.AllowsResuming = false;
        second.CutConnections();
        Until(() => Cross.curConnectState == CrossServerManager.ConnectState.Disconnect);
        Assert.True(Cross.isCrossServer);
        Cross.ConnectServer("127.0.0.1", second.Port);
        Until(() => Cross.curConnectState == CrossServerManager.ConnectState.Disconnect);
        // The session is forgotten by now, so the next connect succeeds although the server still
        // refuses to resume.
        Assert.False(Net.IsReconnect(Net.crossServerProto));
        ConnectSecondServer();

        using var third = new GameServer(Mask);
        Cross.ConnectServer("127.0.0.1", third.Port);
        Until(() => Cross.curConnectState == CrossServerManager.ConnectState.Listening);
        Net.SendTos(new m_fight_skill_tos());
        Until(() => third.Journal.Length == 1);
    }

    [Fact]
    public void A_late_result_of_an_abandoned_attempt_is_ignored()
    {
        GoOnline();
        using var silent = new ScriptedPeer(Mask);
        Cross.ConnectServer("127.0.0.1", silent.Port);
        Cross.ConnectServer("127.0.0.1", second.Port);
        Until(() => Cross.curConnectState == CrossServerManager.ConnectState.Listening);
        // An unanswered handshake fails within 4.1 s, so five seconds leave the abandoned attempt
        // time to report.
        PassUntil(() => false, most: 5);
        Assert.Equal(CrossServerManager.ConnectState.Listening, Cross.curConnectState);
        Assert.Single(ScriptEvents, e => e.Name == CoreEvent.C2L_CROSS_SERVER_CONNECT_SUCCESS);
    }

    private static m_fight_skill_tos Decode(Heard message) =>
        (m_fight_skill_tos)MessageCodec.Decode(typeof(m_fight_skill_tos), message.Body);

    private void ConnectSecondServer()
    {
        Cross.ConnectServer("127.0.0.1", second.Port);
        Until(() => Cross.curConnectState == CrossServerManager.ConnectState.Listening);
    }
}
