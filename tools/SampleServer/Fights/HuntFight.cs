/*
 * Begins as a solo fight does, then sends the client a fixed list of hunters; they are names only,
 * and no fighters are made for them here.
 */
using Client;

namespace SampleServer;

/// <summary>A fight against the dragon; other hunters join it.</summary>
internal sealed class HuntFight(FightGround ground, DesignTables tables, Player player) : SoloFight(ground, tables, player, Kind)
{
    private const int Kind = 1;
    private const long FirstHunter = 700_001;

    private static readonly string[] Hunters = ["听雨楼·燕七", "义馆·阿虎", "独行客"];

    public override void Begin()
    {
        base.Begin();
        // The ids count up from the first: 700001, 700002, 700003.
        Player.Send(new m_fight_enter_dragon_copy_toc
        {
            dragon_killer_list =
            [
                .. Hunters.Select(static (name, i) => new p_guild_dragon_killer { role_id = FirstHunter + i, role_name = name }),
            ],
        });
    }
}
