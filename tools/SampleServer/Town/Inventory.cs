using Client;

namespace SampleServer;

/// <summary>A player's goods, weapon, mount and pet, and what the player gathers in the town.</summary>
internal sealed class Inventory(DesignTables tables, Maps maps)
{
    private const int Ox = 501;
    private const int RestSeconds = 20;
    private const float ArmLength = 4;

    private readonly Dictionary<(long, int), DateTime> gathered = [];

    public void AddRules(RuleBook book)
    {
        book.On<m_bag_get_bag_info_tos>((player, _) => player.Send(new m_bag_get_bag_info_toc
        {
            capacity = 60,
            goods_list = [.. player.Character!.Bag.Select(static goods => Goods(goods.Key, goods.Value))],
        }));
        book.On<m_equip_load_on_tos>((player, wish) => Wear(player, wish.equip_id));
        book.On<m_horse_query_data_tos>((player, _) => player.Send(new m_horse_query_data_toc
        {
            horses = [new p_horse_info { horse_id = Ox }],
            level = 1,
            selected_horse = player.Role!.horse_id,
        }));
        book.On<m_horse_select_horse_tos>((player, wish) =>
        {
            var isOwn = wish.horse_id is 0 or Ox;
            player.Send(new m_horse_select_horse_toc { horse_id = wish.horse_id, succ = isOwn });
            if (!isOwn) return;
            player.Role!.horse_id = player.Character!.Horse = wish.horse_id;
            maps.Show(player.Role);
        });
        book.On<m_pet_info_tos>((player, _) => player.Send(new m_pet_info_toc
        {
            pet_list = [.. tables["Pet"].Select(pet => new p_pet { type_id = pet.Key, name = pet["Name"], level = player.Character!.Level })],
            follow_pet_id = player.Character!.Pet,
        }));
        book.On<m_pet_set_follow_tos>((player, wish) =>
        {
            if (wish.type_id != 0 && tables.Find("Pet", wish.type_id) is null) return;
            var character = player.Character!;
            character.Pet = wish.type_id;
            player.Role!.pet = wish.type_id == 0 ? null : new p_map_pet { type_id = wish.type_id, level = character.Level };
            player.Send(new m_pet_set_follow_toc { type_id = wish.type_id });
            maps.Show(player.Role);
        });
        book.On<m_common_data_tos>((player, note) =>
        {
            if (note.data is { } entry) player.Character!.Notes[entry.key] = entry.value;
        });
        book.On<m_play_collect_thing_tos>((player, wish) => Gather(player, wish.thing_id));
    }

    private static p_goods Goods(int kind, int count) => new() { id = kind, type_id = kind, num = count };

    private void Wear(Player player, int weapon)
    {
        var character = player.Character!;
        var isOwn = character.Bag.ContainsKey(weapon) && tables.Find("Equip", weapon) is not null;
        player.Send(new m_equip_load_on_toc { succ = isOwn, equip = isOwn ? Goods(weapon, 1) : null });
        if (!isOwn) return;
        character.Weapon = weapon;
        maps.Show(player.Role!);
    }

    /// <summary>A thing of the town gives one of its goods and rests for a while.</summary>
    private void Gather(Player player, int thing)
    {
        const int collectable = 27;
        if (player.Role is not { } role || tables.Find("SceneEntity", thing) is not { } row || row.Int("BornScene") != player.Map) return;
        if (tables.Find("Char", row.Int("CharIdArr"))?.Int("Type") != collectable) return;
        var place = row.Floats("BornPos");
        var isNear = Math.Abs(place[0] - role.pos!.tx) < ArmLength && Math.Abs(place[2] - role.pos.tz) < ArmLength;
        var isReady = !gathered.TryGetValue((role.role_id, thing), out var last) || (DateTime.UtcNow - last).TotalSeconds >= RestSeconds;
        var count = isNear && isReady ? 1 : 0;
        player.Send(new m_play_collect_thing_toc { thing_id = thing, num = count });
        if (count == 0) return;
        gathered[(role.role_id, thing)] = DateTime.UtcNow;
        player.Give([(row.Int("Thing"), count)]);
    }
}
