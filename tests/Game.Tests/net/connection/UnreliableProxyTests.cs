/*
 * Sends 300 numbered messages each way through an UnreliableProxy that is cut at random, and
 * checks that both sides receive 1 to 300 without gap, repeat or disorder. The loop sends, cuts
 * and passes time until both sides have everything. What has arrived is read back from the
 * server's journal and the client's script events.
 */
using System.Buffers.Binary;
using SampleServer;

namespace Game.Tests.Net;

public sealed class UnreliableProxyTests : ConnectionTest
{
    /// <summary>Each side can repeat only a limited number of messages; the client keeps the last hundred.</summary>
    private const int MostUnread = 90;

    [Fact]
    public void Every_counted_message_arrives_once_and_in_order()
    {
        const int messages = 300;
        var random = new Random(1);
        using var proxy = new UnreliableProxy(Server.Port, seed: 1);
        ChooseServer(proxy.Port);
        GoOnline();
        int sentToServer = 0, sentToClient = 0;
        while (ReceivedByServer().Length < messages || ReceivedByClient().Length < messages)
        {
            // Sends up to nine messages, but never runs more than MostUnread ahead of the
            // receiver: with 50 received, sending stops at 140.
            for (var i = random.Next(10); i > 0 && sentToServer < Math.Min(messages, ReceivedByServer().Length + MostUnread); i--)
            {
                // Other messages are mixed in; the receiving side's filter leaves them out of the
                // comparison.
                if (random.Next(3) == 0) Net.SendTos(new m_map_move_tos());
                // The padding varies the message's size up to 1999 characters. int.Parse ignores
                // the trailing spaces when the number is read back.
                Net.SendTos(new m_client_exe_cmd_tos { cmd = $"{++sentToServer}".PadRight(random.Next(2000)) });
            }
            for (var i = random.Next(10); i > 0 && sentToClient < Math.Min(messages, ReceivedByClient().Length + MostUnread); i--)
            {
                if (random.Next(3) == 0) Server.SendToAll(PacketType.Script, 403);
                var body = new byte[sizeof(int) + random.Next(2000)];
                // The number fills the first four bytes; the rest stays zero and only varies the
                // size.
                BinaryPrimitives.WriteInt32BigEndian(body, ++sentToClient);
                Server.SendToAll(PacketType.Script, 302, body);
            }
            if (random.Next(10) == 0) proxy.Cut();
            Thread.Sleep(1);
            Pass(random.NextDouble() * 0.2);
            // After three failed retries, the player asks for three more.
            if (Host.Alerts is [var alert])
            {
                Assert.EndsWith("重新连接 重新登入", alert);
                Host.Alerts.Clear();
                // Takes the first button, which reconnects; the second would return to the login.
                Host.PressFirst!(null);
            }
        }
        Assert.Equal(Enumerable.Range(1, messages), ReceivedByServer());
        Assert.Equal(Enumerable.Range(1, messages), ReceivedByClient());
        Assert.Empty(Server.Faults);
    }

    private int[] ReceivedByServer() => [.. Server.Journal.Where(message => message.Id == 206)
        .Select(message =>
            int.Parse(((m_client_exe_cmd_tos)MessageCodec.Decode(typeof(m_client_exe_cmd_tos), message.Body)).cmd))];

    /// <summary>
    /// The value starts with the message's number in two big-endian bytes: 1 * 256 + 46 = 302. The
    /// counter therefore begins at offset 2.
    /// </summary>
    private int[] ReceivedByClient() => [.. ScriptEvents
        .Where(e => e is { Name: CoreEvent.C2L_PROTO_TO_LUA, Value: byte[] and [1, 46, ..] })
        .Select(e => BinaryPrimitives.ReadInt32BigEndian(((byte[])e.Value!).AsSpan(2)))];
}
