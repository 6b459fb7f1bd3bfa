/*
 * Maps the name of a message to an action that sends it, so that each can be seen on the client
 * without waiting for its natural cause. Show looks the name up and runs the action on this fight.
 * Some actions go through the same methods as real play, such as Cast, Strike and Attach; others
 * send a made-up message and leave the server's state alone, so check which kind one is before
 * relying on its effects. Most are about the rival, the first opponent, or the player's hero.
 * NextThing, Remove and ChangePet also serve the rest of the fight.
 */
using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>Sends any message of a fight on request, and changes the server's own state to match.</summary>
internal sealed partial class ServerFight
{
    /// <summary>
    /// The table is shared by all fights, so each action takes the fight as its argument and
    /// captures nothing.
    /// </summary>
    private static readonly Dictionary<string, Action<ServerFight>> Shows = new()
    {
        ["move"] = static fight =>
        {
            const float east = 90;
            var rival = fight.Rival;
            fight.Player.Send(new m_fight_move_toc { gid = rival.Id, x = rival.Place.X, z = rival.Place.Y, face = east });
            // The server's rival sets off in the same direction as the client's: 90 degrees has
            // sine 1 and cosine 0, which is the X axis.
            rival.Head(rival.Place, Vector2.UnitX);
        },
        ["navmesh_path"] = static fight => fight.Send(fight.Rival, fight.Hero.Place),
        ["path"] = static fight =>
        {
            var (from, to) = (FightGround.CellOf(fight.Rival.Place), FightGround.CellOf(fight.Hero.Place));
            fight.Player.Send(new m_fight_path_toc
            {
                gid = fight.Rival.Id,
                bpx = from.tx,
                bpz = from.tz,
                epx = to.tx,
                epz = to.tz,
            });
            // The message names only cells, while the server's rival walks to the hero's exact
            // place.
            fight.Rival.GoTo(fight.Hero.Place);
        },
        ["skill"] = static fight => fight.Cast(fight.Rival, fight.Rival.Skills[0], fight.Hero),
        ["skill_cd_sync"] = static fight =>
        {
            // The server must forget the cooldowns as well, or it would refuse as still cooling a
            // cast that the client shows as ready.
            fight.Hero.ForgetCooldowns();
            p_skill_cd_sync[] ready = [.. fight.Hero.Skills.Select(static skill => new p_skill_cd_sync { skill_id = skill.Id })];
            fight.Player.Send(new m_fight_skill_cd_sync_toc { gid = fight.Hero.Id, skill_cds = ready });
        },
        ["hit"] = static fight => fight.Strike(fight.Rival, fight.Rival.Skills[0], 1, [fight.Hero]),
        ["take_over"] = static fight =>
        {
            var rival = fight.opponents[0];
            // Flipped first, because the message depends on the new value. While it is on,
            // Opponent still casts but no longer strikes, and the client's reports of the rival's
            // hits are accepted instead.
            rival.IsHandedOver = !rival.IsHandedOver;
            // The client gives a fighter back when `take_over_roleid` is not its own hero.
            fight.Player.Send(new m_fight_take_over_toc
            {
                take_over_roleid = rival.IsHandedOver ? fight.Hero.Id : rival.Fighter.Id,
                roleids = [rival.Fighter.Id],
            });
        },
        ["buff_change"] = static fight =>
        {
            const int stun = 1002001, burn = 1001002;
            // Attach is called directly, so no odds are rolled and both buffs come each time, with
            // the hero as their source.
            foreach (var level in new[] { stun, burn })
                fight.Attach(Buff.Make(fight.tables, ++fight.latestBuff, level, fight.Hero, 0)!, fight.Rival);
        },
        ["buff_remove"] = static fight => fight.Player.Send(new m_fight_buff_remove_toc { gid = fight.Hero.Id, buff_ids = [] }),
        ["attr_change"] = static fight => fight.Player.Send(new m_fight_attr_change_toc
        {
            time = (int)fight.time,
            fight_infos = [.. fight.fighters.Select(fighter => new p_fight_init
            {
                gid = fighter.Id, attr_min = fighter.Condition, pos = FightGround.CellOf(fighter.Place),
            })],
        }),
        ["notify_attr_change"] = static fight =>
        {
            // The change stays and adds up: two requests raise the speed by 200. The message
            // carries the new total, not the step.
            fight.Hero[Trait.FightSpeed] += 100;
            var speed = new p_prop_item_1 { type = (int)Trait.FightSpeed, value = fight.Hero[Trait.FightSpeed] };
            fight.Player.Send(new m_fight_notify_attr_change_toc { gid = fight.Hero.Id, props_1 = [speed] });
        },
        ["rare_notify"] = static fight =>
        {
            // The order of the rows matters, as the type sent is the row's index plus 1: the
            // second row, mana and its maximum, goes out as type 2. Mana and speed are the hero's
            // real values, the other numbers are samples.
            int[][] values =
            [
                [300, 500], [fight.Hero.Mana, fight.Hero[Trait.Mana]], [100], [50],
                [(int)Trait.FightSpeed, fight.Hero[Trait.FightSpeed]], [200, 400],
            ];
            fight.Player.Send(new m_fight_rare_notify_toc
            {
                notifys = [.. values.Select((pars, i) => new p_rare_notify { gid = fight.Hero.Id, type = i + 1, pars = pars })],
            });
        },
        ["relive_char"] = static fight =>
        {
            // Monsters have no record and pets have an owner, so both are left out.
            Fighter[] heroes = [.. fight.fighters.Where(static fighter => fighter is { Record: not null, OwnerId: 0 })];
            foreach (var hero in heroes) hero.Revive();
            // A hero that rises on lit ground gets the ground's buffs anew.
            foreach (var ground in fight.grounds)
                foreach (var hero in heroes) ground.Given.Remove(hero);
            // An end that was already set for the fight is dropped.
            fight.endsAt = null;
            fight.Player.Send(new m_fight_relive_char_toc
            {
                chars = [.. heroes.Select(static hero => new p_char
                {
                    player = hero.Record, poses = FightGround.CellOf(hero.Place), attrs = hero.Condition,
                })],
            });
        },
        ["offline"] = static fight => fight.Player.Send(new m_fight_offline_toc { roleid = fight.Rival.Id }),
        ["online"] = static fight => fight.Player.Send(new m_fight_online_toc { roleid = fight.Rival.Id }),
        ["join"] = static fight =>
        {
            const long id = 900_002;
            // A fixed id allows one such friend at a time; a further request does nothing while it
            // is in the fight.
            if (fight.Find(id) is not null) return;
            var friend = new Character
            {
                Id = id,
                Name = "阿竹",
                Level = fight.Hero.Record!.level,
                Clothes = Wardrobe.Fisher,
                Pet = 0,
            };
            var record = new FighterRecords(fight.tables).HeroOf(friend, OwnCamp, fight.Ground.PlaceOf(isOwnSide: true, 2), 0);
            // Join puts the friend among the fighters, and the Opponent moves it. Being last in
            // the list, it is the one that exit_pvp takes out first.
            fight.opponents.Add(new Opponent(fight.Join(record), fight));
            fight.Player.Send(new m_fight_join_toc { roles = [record] });
        },
        ["exit_pvp"] = static fight =>
        {
            var last = fight.opponents[^1];
            // The first opponent is the rival, on whom many of the actions depend, so it stays.
            if (last == fight.opponents[0]) return;
            fight.Remove(last.Fighter);
            fight.Player.Send(new m_fight_exit_pvp_toc { roleid = last.Fighter.Id });
        },
        ["add_scene_buff"] = static fight =>
        {
            const int skill = 1103, firePit = 30005;
            var place = FightGround.CellOf(fight.Hero.Place);
            // Only the client shows this ground: it is not added to the list of grounds, so it
            // gives no buffs and the server never darkens it.
            fight.Player.Send(new m_fight_add_scene_buff_toc
            {
                gid = fight.NextThing(),
                owner_id = fight.Rival.Id,
                born_pos = new p_kvi { key = place.tx, value = place.tz },
                range = 3,
                effect_id = firePit,
                duration = 5000,
                seg = 1,
                skill_id = skill,
                skill_lv = 1,
            });
        },
        ["enter_dragon_copy"] = static fight => fight.Player.Send(new m_fight_enter_dragon_copy_toc
        {
            dragon_killer_list = [new p_guild_dragon_killer { role_id = fight.NextThing(), role_name = "寻龙客" }],
        }),
        ["add_char"] = static fight =>
        {
            const int copy = 1001, group = 1;
            var monster = new FighterRecords(fight.tables).Monster(
                fight.NextThing(), copy, group, OtherCamp, fight.Ground.PlaceOf(isOwnSide: false, 1), out var traits);
            var fighter = new Fighter(monster, traits, fight.tables);
            // The monster needs both lists: as a fighter it can be found and hit, as an opponent
            // it acts.
            fight.fighters.Add(fighter);
            fight.opponents.Add(new Opponent(fighter, fight));
            fight.Player.Send(new m_fight_add_char_toc { monsters = [monster] });
        },
        ["del_gid"] = static fight =>
        {
            // Takes the latest monster, known by its missing record; without one nothing is sent.
            if (fight.fighters.FindLast(static fighter => fighter.Record is null) is not { } monster) return;
            fight.Remove(monster);
            fight.Player.Send(new m_fight_del_gid_toc { gid = [monster.Id] });
        },
        ["drop"] = static fight => fight.Player.Send(new m_fight_drop_toc
        {
            gid = fight.Rival.Id,
            drop_display = 1,
            drop_monster_id = 2,
            awards = [new p_kvi { key = 1, value = 60 }, new p_kvi { key = 2, value = 1 }],
        }),
        ["notify_block_open"] = static fight => fight.Player.Send(new m_fight_notify_block_open_toc { ids = [1] }),
        ["change_pet"] = static fight =>
        {
            if (fight.fighters.Find(fighter => fighter.OwnerId == fight.Hero.Id) is not { } pet) return;
            // Builds the wish that a client would send, so that the checks and the answer are the
            // same. Each request turns the pet's state round.
            fight.ChangePet(fight.IsPetAway
                ? new m_fight_change_pet_tos { new_gid = pet.Id }
                : new m_fight_change_pet_tos { off_gid = pet.Id });
        },
        ["cultivate_land_test_hehe"] = static fight => fight.Player.Send(new m_cultivate_land_test_hehe_toc { type = 7 }),
    };

    /// <summary>
    /// Ground, helpers and monsters draw on the same count, so no two of them share an id; the
    /// first is 800001.
    /// </summary>
    private long latestThing = 800_000;

    /// <summary>The names of all messages that can be asked for.</summary>
    public static IEnumerable<string> Names => Shows.Keys;

    /// <summary>
    /// Needs at least one opponent in the list.
    /// </summary>
    private Fighter Rival => opponents[0].Fighter;

    private bool IsPetAway { get; set; }

    /// <summary>
    /// True means that the name was known and the fight was going on, not that a message went out:
    /// a second join also returns true.
    /// </summary>
    public bool Show(string name)
    {
        if (!isGoing || !Shows.TryGetValue(name, out var show)) return false;
        show(this);
        return true;
    }

    private long NextThing() => ++latestThing;

    /// <summary>
    /// Takes the fighter out of both lists, so that it is neither a target nor acts any more. The
    /// client is not told here, since callers send different messages for it.
    /// </summary>
    private void Remove(Fighter fighter)
    {
        fighters.Remove(fighter);
        opponents.RemoveAll(opponent => opponent.Fighter == fighter);
    }

    private void ChangePet(m_fight_change_pet_tos wish)
    {
        // An id of 0 stands for no pet. A wish that names a fighter the player does not command is
        // dropped without an answer.
        if (wish.new_gid != 0 && OwnOf(wish.new_gid) is null || wish.off_gid != 0 && OwnOf(wish.off_gid) is null) return;
        // A swap names both ids, so the pet counts as away only when no new one comes. The pet
        // stays among the fighters meanwhile, which lets a later wish find it.
        IsPetAway = wish.new_gid == 0;
        Player.Send(new m_fight_change_pet_toc
        {
            new_gid = wish.new_gid,
            off_gid = wish.off_gid,
            attr_min = OwnOf(wish.new_gid)?.Condition,
        });
    }
}
