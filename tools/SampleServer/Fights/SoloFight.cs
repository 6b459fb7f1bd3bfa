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
        if (result.victory_camp == OwnCamp) HandOut(result.drop_id_list ?? []);
        Finish(result.victory_camp == OwnCamp ? OwnCamp : OtherCamp);
    }

    private void HandOut(int[] treasures)
    {
        var character = Player.Character!;
        var roll = new DropRoll(tables, Seed, character);
        var drops = new Dictionary<int, int>();
        foreach (var (goods, count) in treasures.SelectMany(roll.Take))
        {
            drops[goods] = drops.GetValueOrDefault(goods) + count;
            character.Bag[goods] = character.Bag.GetValueOrDefault(goods) + count;
        }
        if (drops.Count == 0) return;
        Player.Send(new m_common_award_notify_toc { awards = [.. drops.Select(static drop => new p_kvi { key = drop.Key, value = drop.Value })] });
    }
}
