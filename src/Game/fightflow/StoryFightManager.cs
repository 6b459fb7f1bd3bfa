/*
 * Builds the fighters of both sides from table rows and hands them to the scene change. StartFight
 * clears the old state, selects the fight's row and swaps the scene with the players from
 * InitFightPlayers. Each player object is remembered together with its row, and WrapEntityData
 * later uses that link to override values of the entity. The current row and the gid counter are
 * shared by these steps, so both must be set before players are created.
 */
using System.Globalization;

/// <summary>Fights of a story, without the server: both sides come from the tables.</summary>
[ForScripts]
public sealed class StoryFightManager : Singleton<StoryFightManager>
{
    public const int CAMP_RED = 1;
    public const int CAMP_BLUE = 2;

    private const int Companion = 1;
    private const int Flying = 1;
    private const int SkillButtons = 6;

    private readonly ConfigSerCsv<ConfigSerDataStoryFight> _fights = new("StoryFight", true);
    private readonly ConfigSerCsv<ConfigSerDataStoryFightRole> _roles = new("StoryFightRole", true);

    /// <summary>The row of each fighter.</summary>
    private readonly Dictionary<p_player, ConfigSerDataStoryFightRole> _PlayerToSFRole = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Each read of NextGID raises this counter. With a RoleGID of 100, the first three reads give
    /// 100, 101 and 102.
    /// </summary>
    private long _GIDOffset;

    /// <summary>The row of the current fight.</summary>
    public ConfigSerDataStoryFight? StoryFightConf { get; set; }

    /// <summary>Gids of the story's fighters; the first one is the player's own.</summary>
    public long NextGID => RoleGID + _GIDOffset++;

    public long RoleGID => Global.Instance.roleId;

    public void StartFight(int storyFightId)
    {
        // The links must go before InitFightPlayers runs below, or the rows of the new fighters
        // would be lost too.
        StopFight();
        _GIDOffset = 0;
        // An unknown id throws after the links are cleared, while StoryFightConf keeps the earlier
        // row.
        StoryFightConf = _fights[storyFightId] ?? throw new KeyNotFoundException($"There is no story fight {storyFightId}.");
        ScenesManager.Instance.SwapScene(StoryFightConf.FightMakeID, 0,
            [0, InitFightPlayers(), Array.Empty<p_kvi>(), StoryFightConf.FightType, false]);
    }

    public void StopFight() => _PlayerToSFRole.Clear();

    /// <summary>Forgets the fighters of a fight that has ended. Fighters of the next fight may exist already.</summary>
    internal void StopFight(p_player?[] fighters)
    {
        // Removes only the given objects, since the dictionary may already hold fighters of the
        // next fight. Null places are skipped.
        foreach (var fighter in fighters)
            if (fighter is not null) _PlayerToSFRole.Remove(fighter);
    }

    /// <summary>Creates the players of both sides, each hero with companions.</summary>
    public p_player[] InitFightPlayers()
    {
        if (StoryFightConf is not { } fight) return [];
        var fighters = new List<p_player>();
        // The red side comes first so that its hero takes offset 0, the player's own gid. The name
        // from the table gives way to the player's name.
        if (AddSide(fight.RoleId, fight.RobotId, CAMP_RED) is { } own) own.role_name = Global.Instance.roleName ?? "";
        AddSide(fight.EnemyRoleId, fight.EnemyRobotId, CAMP_BLUE);
        return [.. fighters];

        p_player? AddSide(int heroId, int[] companions, int camp)
        {
            var hero = GenerateStoryFightRole(heroId, camp, 0, 0);
            if (hero is not null) fighters.Add(hero);
            // Companions are added even if the hero's row is missing; their owner is then 0. With
            // a RoleGID of 100 and two companions, the red side gets 100 to 102 and the enemy hero
            // 103.
            foreach (var id in companions)
                if (GenerateStoryFightRole(id, camp, hero?.role_id ?? 0, Companion) is { } companion) fighters.Add(companion);
            return hero;
        }
    }

    /// <summary>Null if the row is missing.</summary>
    public p_player? GenerateStoryFightRole(int id, int camp, long owner, int ai_type)
    {
        // Returns before NextGID is read, so a missing row uses up no gid.
        if (_roles.Find(id) is not { } row) return null;
        // Skills are read as pairs of id and level: [11, 2, 12, 1, 13] gives 11 at level 2 and 12
        // at level 1, and the lone 13 is dropped. The skills in use are cut or filled with zeros
        // to six places, so [7, 8] becomes [7, 8, 0, 0, 0, 0].
        var player = new p_player
        {
            role_id = NextGID,
            role_name = row.Name,
            camp = camp,
            owner_id = owner,
            ai_type = ai_type,
            level = row.Level,
            hero_type = row.HeroId,
            pos = row.BornPos is [var x, var y, var z, ..] ? new p_pos { tx = x, ty = y, tz = z } : new p_pos(),
            dir = new p_pos { ty = row.BornFace },
            skills = [.. row.SkillList.Chunk(2).Where(static pair => pair.Length == 2)
                .Select(static pair => new p_skill { id = pair[0], level = pair[1] })],
            skill_in_use = [.. row.SkillInUse.Concat(new int[SkillButtons]).Take(SkillButtons)],
            fashion = new p_fashion_style
            {
                model_id = row.BodyPreset,
                body_skin = row.BodySkin,
                body_mat = row.BodyMaterial,
                head_skin = row.HeadSkin,
                head_mat = row.HeadMaterial,
                back_skin = row.BackSkin,
                back_mat = row.BackMaterial,
                weapon_skin = row.WeaponSkin,
                weapon_mat = row.WeaponMaterial,
            },
        };
        SetAttributes(player, row.Attr);
        // The key is the object itself, not its contents, so WrapEntityData finds the row only for
        // this very instance.
        _PlayerToSFRole[player] = row;
        return player;
    }

    /// <summary>An empty place for one fighter; the row doesn't matter.</summary>
    public p_player?[] CopyStoryFightHero(ConfigSerDataStoryFight? config) => new p_player?[1];

    /// <summary>Sets the values that the story's rows hold in place of the hero's own tables.</summary>
    public EntityData WrapEntityData(EntityData entityData, p_player player)
    {
        // Set before the lookup, so it also applies to players without a row. Without a current
        // fight it is false.
        entityData.isFlying = StoryFightConf is { MoveType: Flying };
        if (!_PlayerToSFRole.TryGetValue(player, out var row)) return entityData;
        (entityData.bornFace, entityData.display) = ((int)row.BornFace, row.Display);
        // The table holds hundredths: [150, 200, 150] becomes (1.5, 2, 1.5). With fewer than three
        // numbers the size stays as it was.
        if (row.BodySize is [var x, var y, var z, ..]) entityData.bodySize = new Vector3(x, y, z) / 100;
        (entityData.skinValue, entityData.aiId) = (row.SkinValue, row.AIId);
        return entityData;
    }

    /// <summary>Reads attributes: "9=5000" is a plain value, "30001.2=7" one of several values under one number.</summary>
    private static void SetAttributes(p_player player, string[] attributes)
    {
        var simple = new List<p_prop_item_1>();
        var complex = new List<p_prop_item_2>();
        foreach (var attribute in attributes)
        {
            // Entries without exactly one "=" or without a whole number after it are skipped
            // silently, such as "9=" or "1=2=3".
            if (attribute.Split('=') is not [var key, var text] || !IsNumber(text, out var value)) continue;
            switch (key.Split('.'))
            {
                case [var only] when IsNumber(only, out var id):
                    simple.Add(new p_prop_item_1 { type = id, value = value });
                    break;
                case [var first, var second] when IsNumber(first, out var id) && IsNumber(second, out var part):
                    // Parts of one number aren't merged: "30001.2=7" and "30001.3=5" give two
                    // items of type 30001.
                    complex.Add(new p_prop_item_2 { type = id, value = [new p_kvs { key = part, value1 = value }] });
                    break;
            }
        }
        (player.props_1, player.props_2) = ([.. simple], [.. complex]);
    }

    private static bool IsNumber(string text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);
}
