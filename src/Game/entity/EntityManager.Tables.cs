/*
 * Holds the entity tables as static fields and turns their rows, or records from the server, into
 * `Charactor` objects. `LoadEntityConfig` must run before the lookups, which otherwise return null
 * as they do for a missing table; the talisman table alone is loaded by its first lookup. The
 * `GetCharactor` overloads build on these lookups: one takes the race by the kind of player
 * record, the other combines a monster's row with its record or base attributes.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>The tables that describe entities, and the creation of `Charactor` objects from them.</summary>
public sealed partial class EntityManager
{
    /// <summary>
    /// The initializer hands over the callback when the statics of the class are initialized; the
    /// field itself only keeps the result. A new table must be added to the callback too, or its
    /// rows outlive the others.
    /// </summary>
    private static readonly bool forgetsTables = GameReset.Join(static () =>
    {
        (_ConfigSerRoleLevelUp, _ConfigSerMonster, _ConfigSerMonsterBase, _ConfigSerHero) = (null, null, null, null);
        (_ConfigSerServant, _ConfigSerPet, _ConfigSerLookPhase) = (null, null, null);
        (_ConfigSerEquip, _ConfigSerFigure, _ConfigSerTalisman) = (null, null, null);
    });

    private static ConfigSerCsv<ConfigSerDataRoleLevelUp>? _ConfigSerRoleLevelUp;
    private static ConfigSerCsv<ConfigSerDataMonster>? _ConfigSerMonster;
    private static ConfigSerCsv<ConfigSerDataMonsterBase>? _ConfigSerMonsterBase;
    private static ConfigSerCsv<ConfigSerDataHero>? _ConfigSerHero;
    private static ConfigSerCsv<ConfigSerDataServant>? _ConfigSerServant;
    private static ConfigSerCsv<ConfigSerDataPet>? _ConfigSerPet;
    private static ConfigSerCsv<ConfigSerDataLookPhase>? _ConfigSerLookPhase;
    private static ConfigSerCsv<ConfigSerDataEquip>? _ConfigSerEquip;
    private static ConfigSerCsv<ConfigSerDataFigure>? _ConfigSerFigure;
    private static ConfigSerCsv<ConfigSerDataTalisman>? _ConfigSerTalisman;

    public static void LoadEntityConfig()
    {
        _ConfigSerRoleLevelUp = new("RoleLevelUp", true);
        _ConfigSerMonster = new("Monster", true);
        _ConfigSerMonsterBase = new("MonsterBase", true);
        _ConfigSerHero = new("Hero", true);
        _ConfigSerServant = new("Servant", true);
        _ConfigSerPet = new("Pet", true);
        _ConfigSerLookPhase = new("LookPhase", true);
        _ConfigSerEquip = new("Equip", true);
        _ConfigSerFigure = new("Figure", true);
    }

    [NotForScripts]
    public static ConfigSerDataMonster? GetMonsterConf(int attrId) => _ConfigSerMonster?[attrId];

    [NotForScripts]
    public static ConfigSerDataHero? GetHero(int career) => _ConfigSerHero?[career];

    /// <summary>
    /// Rows are found by a text key of both numbers, so look 12 at level 3 is "12,3". The invariant
    /// culture keeps the key independent of the device's language.
    /// </summary>
    [NotForScripts]
    public static ConfigSerDataLookPhase? GetLookPhase(int lookId, int lookLevel) =>
        _ConfigSerLookPhase?[string.Create(CultureInfo.InvariantCulture, $"{lookId},{lookLevel}")];

    /// <summary>
    /// Creates the table again on the first call after the reset callback has cleared it.
    /// </summary>
    [NotForScripts]
    public static ConfigSerDataTalisman? GetTalismanConfig(int talismanId) =>
        (_ConfigSerTalisman ??= new("Talisman", true))[talismanId];

    [NotForScripts]
    public static ConfigSerDataEquip? GetEquip(int equipId) => _ConfigSerEquip?[equipId];

    [NotForScripts]
    public static ConfigSerDataFigure? GetFigure(int figureId) => _ConfigSerFigure?[figureId];

    /// <summary>
    /// Searches row by row, since a hero type and a level together identify the row; the first
    /// match wins, and null means no match or no table.
    /// </summary>
    [NotForScripts]
    public static ConfigSerDataRoleLevelUp? GetRoleLevelUp(int heroType, int level)
    {
        if (_ConfigSerRoleLevelUp is null) return null;
        foreach (var row in _ConfigSerRoleLevelUp)
            if (row.ID == heroType && row.Level == level) return row;
        return null;
    }

    /// <summary>For a monster from the tables. If a row is missing, its values keep their defaults.</summary>
    [NotForScripts]
    public static Charactor GetCharactor(int attrBaseId, int attrId) => GetCharactor(attrBaseId, attrId, null, null);

    /// <summary>For a player, servant or pet.</summary>
    [NotForScripts]
    public static Charactor GetCharactor(int attrBaseId, int attrId, p_player? player)
    {
        // Heroes are looked up by `attrBaseId`, servants and pets by the record's `hero_type`. A
        // missing row gives null, which leaves `mRace` untouched below, while an unlisted
        // `ai_type` sets it to 0.
        var race = player?.ai_type switch
        {
            null or 0 => GetHero(attrBaseId)?.Race,
            1 => _ConfigSerServant?[player.hero_type]?.Race,
            2 => _ConfigSerPet?[player.hero_type]?.Race,
            _ => 0,
        };
        var charactor = new Charactor { mData = player is null ? new FightData() : new FightData(player) };
        if (player is not null) charactor.mLevel = player.level;
        if (race is { } known) charactor.mRace = known;
        return charactor;
    }

    /// <summary>For a monster from the server's record, or without a record from the tables.</summary>
    [NotForScripts]
    public static Charactor GetCharactor(int attrBaseId, int attrId, p_monster? monster, int[]? addAttribute)
    {
        var charactor = new Charactor();
        var row = GetMonsterConf(attrId);
        if (row is null) GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "Monster配置不存在id为{0}的字段", attrId);
        else (charactor.mRace, charactor.mLevel) = (row.Race, row.Level);
        // With a server record, `attrBaseId` and `addAttribute` have no effect. Without one, an
        // `attrBaseId` of 0 or less means no base row. `row` may be null in both cases.
        charactor.mData = monster is not null
            ? new FightData(monster, row)
            : new FightData(row, attrBaseId > 0 ? _ConfigSerMonsterBase?[attrBaseId] : null, addAttribute);
        return charactor;
    }
}
