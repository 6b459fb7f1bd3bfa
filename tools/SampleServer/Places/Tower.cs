using Client;

namespace SampleServer;

/// <summary>试炼塔: floors that are climbed one after another. After the last one the first follows.</summary>
internal sealed class Tower(DesignTables tables, FightHall fights)
{
    private const int Map = 1007, Floors = 3, StageBelow = 2010;

    public void AddRules(RuleBook book)
    {
        book.On<m_tower_personal_info_tos>(static (player, _) =>
        {
            if (player.Character is { } climber)
                player.Send(new m_tower_personal_info_toc { floor = climber.Floor, have_entered = climber.Floor > 1 });
        });
        book.On<m_tower_enter_tos>((player, _) => Climb(player));
    }

    /// <summary>The server names the floor, so that no player skips one.</summary>
    private void Climb(Player player)
    {
        if (player.Character is not { } climber
            || fights.FindGround(player, StageBelow + climber.Floor) is not { } ground) return;
        player.Send(new m_tower_enter_toc
        {
            floor = climber.Floor,
            is_first = climber.Floor == 1,
            remain_secs = (int)ground.Seconds,
        });
        fights.Begin(player, new SoloFight(ground, tables, player, SoloFight.Tower)
        {
            // Back at the tower's entrance, where the fight began, the player would enter the next floor at once.
            LeadsToArrival = player.Map == Map,
            Won = () =>
            {
                climber.Floor = climber.Floor % Floors + 1;
                player.Send(new m_tower_finish_floor_toc());
            },
        });
    }
}
