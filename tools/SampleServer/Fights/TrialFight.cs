using Client;

namespace SampleServer;

/// <summary>A player without a role tries out a hero. The client runs the fight and reports no result.</summary>
internal sealed class TrialFight(FightGround ground, DesignTables tables, Player player, int hero) : Fight(ground, player, Kind)
{
    public const int Kind = -1;

    public override void Begin()
    {
        var character = Character.Make(Player.ReservedId, tables.Find("Hero", hero)!["Name"], hero);
        var record = new FighterRecords(tables).HeroOf(character, OwnCamp, Ground.PlaceOf(isOwnSide: true, 0), 0);
        Announce(isSynchronised: false, record);
        Player.Send(new m_fight_go_toc());
    }
}
