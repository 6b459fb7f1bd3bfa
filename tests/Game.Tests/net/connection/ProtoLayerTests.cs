/*
 * Tests the protocol layer down to the bytes: handshake, resumption, size limits and faulty input.
 * Where a test must decide each byte or keep silent, a scripted peer takes the server's place; the
 * rest use the sample server. Connect brings the client up to its first handshake message, and
 * ShakeHands completes the handshake and answers the first ping, so that a test starts with both
 * message counts at zero. From then on the peer's frames are made with the seed from the handshake
 * reply and the count of earlier messages.
 */
using System.Diagnostics;
using SampleServer;

namespace Game.Tests.Net;

public sealed class ProtoLayerTests : ConnectionTest
{
    /// <summary>
    /// So close to the largest int that adding 2 overflows. The handshake replies below carry it as
    /// their last four bytes, 7F FF FF FE.
    /// </summary>
    private const int Seed = int.MaxValue - 1;

    private readonly ScriptedPeer peer = new(Mask);
    private readonly List<ConnectResultEnum> results = [];

    public override void Dispose()
    {
        base.Dispose();
        peer.Dispose();
    }

    [Fact]
    public void The_reply_to_the_handshake_may_come_in_pieces_and_together_with_messages()
    {
        Connect();
        Assert.Equal([2], peer.Receive());
        byte[] reply = [2, 7, 7, 7, 0x7F, 0xFF, 0xFF, 0xFE];
        // The client learns the seed only from the reply, so the reply itself is framed with seed
        // 0; the messages after it use Seed and the counts 0 and 1.
        byte[] bytes =
        [
            .. Session.Frame(Mask, reply, 0, 0),
            .. Session.Frame(Mask, [4, 1, 46, 1], Seed, 0),
            .. Session.Frame(Mask, [4, 1, 47, 2], Seed, 1),
        ];
        // Pieces of three bytes ignore the borders of frames, so a frame may be split anywhere and
        // a piece may hold parts of two.
        foreach (var piece in bytes.Chunk(3))
        {
            peer.SendRaw(piece);
            Pass(0.001);
        }
        Until(() => IsOnline && ScriptMessages().Length == 2);
        Assert.Equal([302, 303], ScriptMessages());
    }

    [Theory]
    [InlineData(new byte[] { 2, 1, 2, 3 })]
    [InlineData(new byte[] { 3, 1, 2, 3, 4, 5 })]
    [InlineData(null)]
    public void A_wrong_reply_or_none_fails_the_handshake(byte[]? reply)
    {
        // The first wrong reply lacks the four bytes of the seed, the second starts with 3 instead
        // of 2, and null means silence beyond the time limit.
        Connect(watch: true);
        if (reply is null) Pass(4.1);
        else peer.Send(reply);
        Until(() => results.Count > 0);
        Assert.Equal([ConnectResultEnum.FailCanReconnect], results);
        Assert.False(Net.IsReconnect());
    }

    /// <summary>
    /// Three messages are sent offline. An arrived count of 3 leaves none to repeat and 0 leaves
    /// all; -1 and 4 cannot be true, so the session is given up.
    /// </summary>
    [Theory]
    [InlineData(3, ConnectResultEnum.Succ)]
    [InlineData(0, ConnectResultEnum.Succ)]
    [InlineData(-1, ConnectResultEnum.FailCanNotReconnect)]
    [InlineData(4, ConnectResultEnum.FailCanNotReconnect)]
    public void A_resumed_session_repeats_the_messages_that_the_server_lacks(int arrived, ConnectResultEnum expected)
    {
        ShakeHands();
        peer.Disconnect();
        Until(() => !IsOnline);
        for (short i = 1; i <= 3; i++) LoginFlowTests.SendFromScript(301, i.ToString());

        Until(peer.HasReceived);
        // The 3 agrees with the messages sent so far, and 7, 7, 7 are the bytes from the first
        // reply.
        Assert.Equal([2, 0, 0, 0, 0, 0, 0, 0, 3, 0, 0, 0, 0, 7, 7, 7], peer.Receive());
        Net.SetConnectBack(results.Add);
        peer.Send([2, .. BitConverter.GetBytes(arrived).Reverse()], Seed);
        Until(() => results.Count > 0);
        Assert.Equal([expected], results);
        if (expected != ConnectResultEnum.Succ) return;
        for (var i = arrived; i < 3; i++) Assert.Equal([4, 1, 45, 0, 0, 0, 0, 0, 0, 0, (byte)(i + 1)], peer.Receive(Seed, i));
        Assert.False(peer.HasReceived());
    }

    [Fact]
    public void The_largest_message_arrives_and_a_too_long_one_is_never_sent()
    {
        ShakeHands();
        var largest = new byte[ushort.MaxValue];
        largest[0] = (byte)PacketType.Script;
        peer.Send(largest, Seed);
        Until(() => ScriptMessages().Length == 1);

        // Too long by one byte, and the command below by more: both are logged and not counted, so
        // the count stays in step with what was sent.
        Net.Send(new byte[CProto.LongestPayload + 1], null, ifSync: true);
        var tooLong = new m_client_exe_cmd_tos { cmd = new string('x', ushort.MaxValue + 1) };
        Net.SendTos(tooLong);
        Assert.Equal(0, Net.proto.m_sendPackID);
        Assert.Equal(2, LoggedErrors.Count());
        Net.Send(new byte[CProto.LongestPayload], null, ifSync: true);
        Assert.Equal(1, Net.proto.m_sendPackID);
    }

    [Fact]
    public void A_bad_message_does_not_affect_others()
    {
        var handled = 0;
        Net.AddTocHandle(typeof(m_fight_load_finish_toc), _ => throw new InvalidOperationException("a bad handler"));
        Net.AddTocHandle(typeof(m_fight_go_toc), _ => handled++);
        Script = (name, value) =>
        {
            if (value is byte[] and [1, 46, ..]) throw new InvalidOperationException("a bad script");
        };
        GoOnline();
        Server.SendUnknownMessage();
        Server.SendToAll(PacketType.Core, 207);
        Server.SendToAll(PacketType.Script, 302);
        Server.SendToAll(PacketType.Sparse, 505, 1);
        Server.SendToAll(PacketType.Core, 505, 1);
        Server.SendToAll(PacketType.Core, 506, 1);
        Until(() => handled == 1);
        Assert.True(LoggedErrors.Count() >= 4);

        // All messages were counted, so the session goes on without a repetition.
        Server.CutConnections();
        // Both waits are needed: right after the cut the client still believes itself online, so
        // the second alone could pass at once.
        Until(() => !IsOnline);
        Until(() => IsOnline);
        Server.SendToAll(PacketType.Core, 506, 1);
        Until(() => handled == 2);
        Assert.Empty(Server.Faults);
    }

    /// <summary>Without limits one frame handles nearly all of them.</summary>
    [Fact]
    public void Many_bad_messages_do_not_block_a_frame()
    {
        ShakeHands();
        var flood = new MemoryStream();
        for (var i = 0; i < 20_000; i++) flood.Write(Session.Frame(Mask, [3, 0x7F, 0x7F, 1], Seed, i));
        flood.Write(Session.Frame(Mask, [4, 1, 46, 1], Seed, 20_000));
        // Sending runs beside the test, since a full socket buffer would otherwise block the
        // thread that steps the frames.
        var sending = Task.Run(() =>
        {
            peer.SendRaw(flood.ToArray());
            peer.Disconnect();
        });
        var (before, most) = (0, 0);
        Until(() =>
        {
            // The growth of the count since the last check is the number of messages handled in
            // one frame.
            most = Math.Max(most, Net.proto.m_recvPackID - before);
            before = Net.proto.m_recvPackID;
            return ScriptMessages().Length > 0;
        });
        Assert.InRange(most, 1, 10_000);
        Assert.InRange(LoggedErrors.Count(), 1, 6);
        Assert.Equal(20_001, Net.proto.m_recvPackID);
        Assert.True(sending.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_server_that_reads_nothing_does_not_block_a_frame()
    {
        ShakeHands();
        var payload = new byte[60_000];
        payload[0] = 4;
        // This makes 18 MB that the peer never reads, so the socket's buffers fill up.
        for (var i = 0; i < 300; i++) Net.Send(payload, null, ifSync: true);
        var start = Stopwatch.GetTimestamp();
        Net.proto.ResumeHeartBeat();
        Pass(0.001);
        // To wait for the server would take until the socket's own limit of five seconds.
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 4.5);
        Until(() => !IsOnline);
    }

    [Fact]
    public void Random_messages_neither_stop_the_client_nor_fill_its_memory()
    {
        var random = new Random(5);
        GoOnline();
        var ids = MessageCatalogue.Rows.Select(row => row.id).Append(0).Append(-5).ToArray();
        for (var i = 0; i < 3000; i++)
        {
            // The nested call favours short bodies; the length is between 0 and 2998.
            var body = new byte[random.Next(random.Next(1, 3000))];
            random.NextBytes(body);
            // These bytes give arrays and texts the largest lengths.
            if (i % 3 == 0) body.AsSpan(0, body.Length / 2).Fill(0xFF);
            Server.SendToAll((PacketType)random.Next(0, 10), ids[random.Next(ids.Length)], body);
        }
        Server.SendToAll(PacketType.Script, 302, 1);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        Until(() => ScriptMessages().LastOrDefault() == 302);
        ScriptEvents.Clear();
        Assert.True(IsOnline);
        Assert.True(GC.GetTotalMemory(forceFullCollection: true) < before + (16 << 20));
    }

    [Fact]
    public void Random_bytes_instead_of_frames_fail_the_connection()
    {
        var random = new Random(6);
        var noise = new byte[100_000];
        for (var i = 0; i < 20; i++)
        {
            Connect(watch: true);
            random.NextBytes(noise);
            peer.SendRaw(noise);
            peer.Disconnect();
            Until(() => results.Count > i);
            Net.Close(resetConnect: true);
        }
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_log_contains_no_secrets()
    {
        GameLogManager.Instance.IsEnableLog = true;
        ShakeHands();
        peer.Disconnect();
        Until(() => !IsOnline);
        Until(peer.HasReceived);
        peer.Send([2, 1, 2, 3, 4, 5, 6, 7]);
        Until(() => Host.Alerts.Count > 0);
        Assert.Contains(Logged, line => line.Text.Contains("已拒绝重连"));
        // The three 7s from the handshake are looked for in hex, with and without dashes.
        Assert.DoesNotContain(Logged, line => line.Text.Contains("07-07") || line.Text.Contains("070707"));
    }

    /// <summary>
    /// With watch the test takes the place of the login and gets each result in its own list;
    /// otherwise the login connects and reacts by itself.
    /// </summary>
    private void Connect(bool watch = false)
    {
        ChooseServer(peer.Port);
        if (watch)
        {
            Net.SetConnectBack(results.Add);
            Net.ConnectServer("127.0.0.1", peer.Port);
        }
        else Login.EnterGame();
        Until(peer.HasReceived);
    }

    private void ShakeHands()
    {
        Connect();
        peer.Receive();
        peer.Send([2, 7, 7, 7, 0x7F, 0xFF, 0xFF, 0xFE]);
        Until(() => IsOnline);
        // The first ping is sent at once.
        Until(peer.HasReceived);
        // The ping is read and answered here, so later calls of Receive start with the test's own
        // messages.
        Assert.Equal([5, 1, 0, 0, 0, 0], peer.Receive(Seed)[..6]);
        peer.Send([6], Seed);
    }
}
