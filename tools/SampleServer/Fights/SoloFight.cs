using Client;

namespace SampleServer;

/// <summary>
/// A fight that the client runs: the server rolls the drops again from what the client reports, and hands them out.
/// </summary>
internal class SoloFight(FightGround ground, DesignTables tables, Player player, int type) : Fight(ground, player, type)
{
    /// <summary>Kinds of fights into which all pets of a player go at once.</summary>
    public const int Tower = 39, WorldBoss = 48;

    /// <summary>Runs after a victory, before the result is sent.</summary>
    public Action? Won { get; init; }

    public override void Begin()
    {
        var records = new FighterRecords(tables);
        var character = Player.Character!;
        var hero = records.HeroOf(character, OwnCamp, Ground.PlaceOf(isOwnSide: true, 0), 0);
        int[] pets = Type is Tower or WorldBoss ? [.. tables["Pet"].Select(static row => row.Key)]
            : character.Pet == 0 ? [] : [character.Pet];
        Announce(isSynchronised: false,
            [hero, .. pets.Select((pet, i) => records.PetOf(character, pet, OwnCamp, Ground.PlaceOf(isOwnSide: true, 1 + i), 0))]);
        Player.Send(new m_fight_go_toc());
    }

    public override void Receive(BaseToSC message)
    {
        if (message is not m_fight_result_tos result || IsOver) return;
        if (result.victory_camp == OwnCamp)
        {
            var drops = (result.drop_id_list ?? []).SelectMany(new DropRoll(tables, Seed, Player.Character!).Take);
            Player.Give(drops.Append(RewardOfVictory));
            Won?.Invoke();
        }
        Finish(result.victory_camp == OwnCamp ? OwnCamp : OtherCamp);
    }
}
