using System.Buffers.Binary;
using SampleServer;

namespace Game.Tests.Net;

public sealed class UnreliableRoadTests : ConnectionTest
{
    /// <summary>Each side keeps only so many messages to repeat them; the client a hundred.</summary>
    private const int MostUnderWay = 90;

    [Fact]
    public void Every_counted_message_arrives_once_and_in_order()
    {
        const int messages = 300;
        var random = new Random(1);
        using var road = new UnreliableRoad(Server.Port, seed: 1);
        ChooseServer(road.Port);
        GoOnline();
        int asked = 0, told = 0;
        while (Asked().Length < messages || Told().Length < messages)
        {
            for (var i = random.Next(10); i > 0 && asked < Math.Min(messages, Asked().Length + MostUnderWay); i--)
            {
                if (random.Next(3) == 0) Net.SendTos(new m_map_move_tos());
                Net.SendTos(new m_client_exe_cmd_tos { cmd = $"{++asked}".PadRight(random.Next(2000)) });
            }
            for (var i = random.Next(10); i > 0 && told < Math.Min(messages, Told().Length + MostUnderWay); i--)
            {
                if (random.Next(3) == 0) Server.SendToAll(PacketType.Script, 403);
                var body = new byte[sizeof(int) + random.Next(2000)];
                BinaryPrimitives.WriteInt32BigEndian(body, ++told);
                Server.SendToAll(PacketType.Script, 302, body);
            }
            if (random.Next(10) == 0) road.Cut();
            Thread.Sleep(1);
            Pass(random.NextDouble() * 0.2);
            // After three failed retries the player wants three more.
            if (Host.Alerts is [var alert])
            {
                Assert.EndsWith("重新连接 重新登入", alert);
                Host.Alerts.Clear();
                Host.PressFirst!(null);
            }
        }
        Assert.Equal(Enumerable.Range(1, messages), Asked());
        Assert.Equal(Enumerable.Range(1, messages), Told());
        Assert.Empty(Server.Faults);
    }

    private int[] Asked() => [.. Server.Journal.Where(message => message.Id == 206)
        .Select(message => int.Parse(((m_client_exe_cmd_tos)MessageCodec.Decode(typeof(m_client_exe_cmd_tos), message.Body)).cmd))];

    private int[] Told() => [.. ScriptEvents.Where(e => e is { Name: CoreEvent.C2L_PROTO_TO_LUA, Value: byte[] and [1, 46, ..] })
        .Select(e => BinaryPrimitives.ReadInt32BigEndian(((byte[])e.Value!).AsSpan(2)))];
}
