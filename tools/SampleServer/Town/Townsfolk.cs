/*
 * Builds the people whom the server moves itself, each as a role for the clients to show and a
 * closed way to walk. `All` puts them together from `Stroller`, `Member` and `Traveller`, which
 * get their roles from `Person`. Each read of `All` makes new people at their first places, so a
 * caller must keep the array to keep their progress.
 */
using System.Numerics;
using Client;

namespace SampleServer;

/// <summary>The people who stroll about the maps, so that a single player is not alone.</summary>
internal static class Townsfolk
{
    /// <summary>The guild to which all players belong.</summary>
    public const int HomeGuild = 7001;

    /// <summary>The map on which people carry chests.</summary>
    public const int TreasureZone = 1004;

    private const int HostileGuild = 8001;
    private const int Guild = 1003, BattleRoyale = 1006, GuildWar = 1008;
    private const float StrollRadius = 2;
    private const int Corners = 5;

    public static Townsperson[] All =>
    [
        Stroller(Maps.Home, 1, "卖伞的阿婆", new Vector2(4, 3), Wardrobe.Granny, 3),
        Stroller(Maps.Home, 2, "钓鱼郎", new Vector2(-3, -3), Wardrobe.Fisher, 4),
        Stroller(Maps.North, 3, "夜渡客", new Vector2(3.4f, -7.6f), Wardrobe.Fisher, 5),
        Member(HomeGuild, "义馆", Stroller(Guild, 5, "帮众阿虎", new Vector2(0, -0.5f), Wardrobe.Swordsman, 4)),
        Stroller(TreasureZone, 6, "寻宝客", new Vector2(0, -5), Wardrobe.Fisher, 6),
        Stroller(BattleRoyale, 7, "独行客", new Vector2(2, -5), Wardrobe.Sorceress, 3),
        Member(HomeGuild, "义馆", Stroller(GuildWar, 8, "帮众小石", new Vector2(-4, -4), Wardrobe.Fisher, 3)),
        Member(HostileGuild, "赤焰帮", Stroller(GuildWar, 9, "洪七", new Vector2(3.6f, 3.6f), Wardrobe.Swordsman, 3)),
        Member(HostileGuild, "赤焰帮", Stroller(GuildWar, 10, "焰娘", new Vector2(-1.4f, 6), Wardrobe.Sorceress, 4)),
        Traveller(),
    ];

    /// <summary>
    /// The role starts at `home`, the middle of the ring, but the way holds only the corners:
    /// around (4, 3) they begin with (6, 3) and about (4.6, 4.9).
    /// </summary>
    private static Townsperson Stroller(int map, int id, string name, Vector2 home, p_fashion_style clothes, int pause) =>
        new(
            map, Person(id, name, home, clothes), [.. Enumerable.Range(0, Corners).Select(i => home + Turned(i) * StrollRadius)], pause);

    /// <summary>
    /// Changes the role of the person it is given and returns that same person, so that it can wrap
    /// a call of `Stroller`.
    /// </summary>
    private static Townsperson Member(int guild, string name, Townsperson person)
    {
        (person.Role.guild_id, person.Role.guild_name) = (guild, name);
        return person;
    }

    /// <summary>A rider with a fox, who comes to the town and leaves it again by turns.</summary>
    private static Townsperson Traveller()
    {
        const int ox = 501, snowFox = 2;
        // The last two places repeat the second and third backwards, so the step from the end to
        // the start is a short one. Six places at 4 seconds make a round of 24, and 48 seconds
        // hold two.
        Vector2[] way = [new(0, 14), new(-2.4f, 10.4f), new(-1.6f, 5.4f), new(-3.2f, 0.9f), new(-1.6f, 5.4f), new(-2.4f, 10.4f)];
        var role = Person(4, "牧云生", way[0], Wardrobe.Swordsman);
        (role.level, role.hero_type, role.horse_id) = (24, Character.FirstHero, ox);
        role.pet = new p_map_pet { type_id = snowFox, level = 12 };
        return new Townsperson(Maps.Home, role, way, 4) { Visits = (48, 16) };
    }

    private static Vector2 Turned(int corner)
    {
        var (sin, cos) = MathF.SinCos(corner * MathF.Tau / Corners);
        return new Vector2(cos, sin);
    }

    /// <summary>
    /// The hero follows from the body skin, since `Wardrobe` makes a new style at each read and the
    /// objects themselves would never be equal.
    /// </summary>
    private static p_map_role Person(int id, string name, Vector2 place, p_fashion_style clothes) => new()
    {
        role_id = id,
        role_name = name,
        level = 0,
        hero_type = clothes.body_skin == Wardrobe.Sorceress.body_skin ? Character.FirstHero + 1 : Character.FirstHero,
        pos = new p_pos { tx = place.X, tz = place.Y },
        fashion = clothes,
        move_speed_peace = Maps.WalkingSpeed,
    };
}
