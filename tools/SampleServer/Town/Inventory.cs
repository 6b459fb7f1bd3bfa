/*
 * Answers what a client asks about its bag, weapon, mount, pet and notes, and hands out what a
 * player gathers on a map. AddRules hooks the handlers into the RuleBook; they need a player whose
 * Character and Role are set, as Maps.Enter does. A chosen mount or pet goes into the Character,
 * from which Maps.Enter builds the next Role, and into the present Role, which Maps.Show sends to
 * all players. Gathering runs from Gather through FindGift to Maps.Give, and its times are the
 * only state kept here.
 */
using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>A player's goods, weapon, mount and pet, and what the player gathers in the town.</summary>
internal sealed class Inventory(DesignTables tables, Maps maps)
{
    private const int Ox = 501, ChestWeapon = 104;
    private const int RestSeconds = 20;
    private const float ArmLength = 4;

    /// <summary>All notes of a character share one message of limited length.</summary>
    private const int MostNotes = 100, LongestNote = 200;

    /// <summary>
    /// When a role last got something from a thing, in UTC. The key holds the role's id, not the
    /// Player, so logging in again does not shorten the rest, and one player's gathering does not
    /// hold up another.
    /// </summary>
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
            pet_list = [.. tables["Pet"].Select(pet =>
                new p_pet { type_id = pet.Key, name = pet["Name"], level = player.Character!.Level })],
            follow_pet_id = player.Character!.Pet,
        }));
        book.On<m_pet_set_follow_tos>((player, wish) =>
        {
            // 0 skips the lookup because it means that no pet follows.
            if (wish.type_id != 0 && tables.Find("Pet", wish.type_id) is null) return;
            var character = player.Character!;
            character.Pet = wish.type_id;
            player.Role!.pet = wish.type_id == 0 ? null : new p_map_pet { type_id = wish.type_id, level = character.Level };
            player.Send(new m_pet_set_follow_toc { type_id = wish.type_id });
            maps.Show(player.Role);
        });
        book.On<m_common_data_tos>((player, note) =>
        {
            var notes = player.Character!.Notes;
            // Key and value count together: 20 and 180 characters pass, one more and the note is
            // dropped without an answer.
            if (note.data is not { } entry || entry.key.Length + entry.value.Length > LongestNote) return;
            // With 100 notes a known key can still be overwritten; only new keys are turned away.
            if (notes.Count < MostNotes || notes.ContainsKey(entry.key)) notes[entry.key] = entry.value;
        });
        book.On<m_play_collect_thing_tos>((player, wish) => Gather(player, wish.thing_id));
    }

    /// <summary>
    /// The kind serves as id too, since the bag has one entry for each kind.
    /// </summary>
    private static p_goods Goods(int kind, int count) => new() { id = kind, type_id = kind, num = count };

    private void Wear(Player player, int weapon)
    {
        var character = player.Character!;
        // The bag also holds goods that are no weapons, so owning the number is not enough.
        var isOwn = character.Bag.ContainsKey(weapon) && tables.Find("Equip", weapon) is not null;
        player.Send(new m_equip_load_on_toc { succ = isOwn, equip = isOwn ? Goods(weapon, 1) : null });
        if (!isOwn) return;
        character.Weapon = weapon;
        maps.Show(player.Role!);
    }

    /// <summary>A thing or person of the town gives what its row says, and then rests for a while.</summary>
    private void Gather(Player player, int thing)
    {
        if (player.Role is not { } role) return;
        if (FindGift(player, thing) is not { } gift)
        {
            // The carrier of a chest may have just left.
            player.Send(new m_play_collect_thing_toc { thing_id = thing });
            return;
        }
        // Each axis is measured alone, so the reach is a square; height is ignored, and Y of the
        // gift's place is the map's z.
        var isNear = Math.Abs(gift.Place.X - role.pos!.tx) < ArmLength && Math.Abs(gift.Place.Y - role.pos.tz) < ArmLength;
        var isReady = !gathered.TryGetValue((role.role_id, thing), out var last)
            || (DateTime.UtcNow - last).TotalSeconds >= RestSeconds;
        var isGiven = isNear && isReady;
        player.Send(new m_play_collect_thing_toc { thing_id = thing, num = isGiven ? 1 : 0 });
        if (!isGiven) return;
        // Only a success starts the rest, so impatient tries do not prolong it.
        gathered[(role.role_id, thing)] = DateTime.UtcNow;
        maps.Give(player, (gift.Goods, gift.Count));
    }

    /// <summary>
    /// Null if nothing can be gathered there. A table row must belong to the player's map and have
    /// exactly two values in Thing; a BornPos of 3, 0, -5 becomes the place (3, -5).
    /// </summary>
    private (Vector2 Place, int Goods, int Count)? FindGift(Player player, int thing)
    {
        // Chests have the numbers of the people who carry them, and open from afar.
        if (player.Map == Townsfolk.TreasureZone)
        {
            var isThere = maps.FindPlayer(thing)?.Map == player.Map
                || Array.Exists(maps.People, person => person.Role.role_id == thing && person.Map == player.Map);
            // The player's own place makes the distance 0, which passes the check in Gather.
            return isThere ? (new Vector2(player.Role!.pos!.tx, player.Role.pos.tz), ChestWeapon, 1) : null;
        }
        // Portals have a single value: the map behind them.
        return tables.Find("SceneEntity", thing) is { } row && row.Int("BornScene") == player.Map
            && row.Ints("Thing") is [var goods, var count] && row.Floats("BornPos") is [var x, _, var z, ..]
            ? (new Vector2(x, z), goods, count) : null;
    }
}
