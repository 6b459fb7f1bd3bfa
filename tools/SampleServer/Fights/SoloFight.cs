using Client;

namespace SampleServer;

/// <summary>A fight that the client runs: the server rolls the drops again from what the client reports, and hands them out.</summary>
internal sealed class SoloFight(FightGround ground, DesignTables tables, Player player, int type) : Fight(ground, player, type)
{
    public override void Begin()
    {
        var muster = new Muster(tables);
        var character = Player.Character!;
        var hero = muster.HeroOf(character, OwnCamp, Ground.PlaceOf(isOwnSide: true, 0), 0);
        p_player[] pets = character.Pet == 0 ? []
            : [muster.PetOf(character, OwnCamp, Ground.PlaceOf(isOwnSide: true, 1), 0)];
        Announce(isSynchronised: false, [hero, .. pets]);
        Player.Send(new m_fight_go_toc());
    }

    public override void Hear(BaseToSC message)
    {
        if (message is not m_fight_result_tos result || IsOver) return;
        if (result.victory_camp == OwnCamp) Player.Give((result.drop_id_list ?? []).SelectMany(new DropRoll(tables, Seed, Player.Character!).Take));
        Finish(result.victory_camp == OwnCamp ? OwnCamp : OtherCamp);
    }
}
