/*
 * Sends a message that lacks its last byte and then the same one intact: the first has to leave
 * exactly one fault that starts with the message's name, and the second still has to work.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class RuleFaultTests
{
    [Fact]
    public void An_error_in_a_rule_is_reported_with_its_message_and_the_game_goes_on()
    {
        using var server = new GameServer(Mask.Read(Path.Combine(AppContext.BaseDirectory, "settings", "mask.txt")));
        using var client = ByteClient.InTown(server);
        client.SendDamaged(new m_map_change_map_tos { change_id = 1002 });
        client.Send(new m_map_change_map_tos { change_id = 1002 });
        client.Await<m_map_enter_toc>();
        Assert.StartsWith("m_map_change_map_tos: ", Assert.Single(server.Faults));
    }
}
