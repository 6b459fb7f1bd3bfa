/*
 * Turns the city's player events into changes of entities. New players come either from an event
 * or from the scene's queue, and both ways end in AddPlayer, which builds the data with DataOf.
 * Later records go through Apply, which writes to the existing entity, so a field that can change
 * must be handled in both methods. The handlers also keep the visibility of players in step when
 * someone enters, quits or changes team.
 */
using System.Globalization;

namespace MORV.SceneExt;

/// <summary>Creates entities from the city's player records and updates them.</summary>
public partial class SceneCity
{
    private static readonly Vector3 UsualSize = new(0.5f, 2, 0.5f);

    /// <summary>
    /// Listeners belong in `_Events`, which is cleared when the scene is left. The scene adds them
    /// again at each entry, so one registered elsewhere would pile up.
    /// </summary>
    protected override void AddEventListener()
    {
        base.AddEventListener();
        _Events.Listen<SceneLuaToCs>(CoreEvent.SELF_UPDATE_DATA, UpdateSelf);
        _Events.Listen<SceneLuaToCs>(CoreEvent.PLAYER_MOVE, MovePlayer);
        _Events.Listen<SceneLuaToCs>(CoreEvent.PLAYER_ENTER_MAP, AddPlayer);
        _Events.Listen<SceneLuaToCs>(CoreEvent.PLAYER_UPDATE_DATA, UpdatePlayer);
        _Events.Listen<SceneLuaToCs>(CoreEvent.PLAYER_QUIT, RemovePlayer);
        _Events.Listen<SceneLuaToCs>(CoreEvent.MAP_FLY_TO, FlyTo);
    }

    /// <summary>Skips a player that has left the city meanwhile, and reads the present record of one that changed.</summary>
    protected override void AddEntityByObject(object waiting)
    {
        // The base handles records of the tables and scripts and ignores other types, so a
        // player's record passes through it without effect.
        base.AddEntityByObject(waiting);
        if (waiting is SceneLuaToCs player && CityModel.Instance.PlayerDataDic.TryGetValue(player.id, out var latest))
            AddPlayer(latest);
    }

    /// <summary>
    /// Null also if the gid belongs to an entity of another class; the handlers that use this then
    /// ignore the event.
    /// </summary>
    private static EntityPlayer? FindPlayer(long gid) => EntityManager.Instance.GetUpdateEntity(gid) as EntityPlayer;

    private void AddPlayer(SceneLuaToCs player)
    {
        // The same player can arrive by event and from the queue; the second arrival must not
        // count the player as visible again.
        if (FindPlayer(player.id) is not null) return;
        // Before the entity asks whether it is visible.
        AddPlayerVisible(player.id, player.team_id);
        AddEntity(DataOf(player, EntityType.Player));
    }

    private void RemovePlayer(SceneLuaToCs player)
    {
        if (FindPlayer(player.id) is not { } entity) return;
        RemoveEntity(entity);
        RemovePlayerVisible(player.id);
    }

    private static void MovePlayer(SceneLuaToCs player)
    {
        // The path starts where the entity stands now, not at a position from the record. Players
        // that are following something ignore the message.
        if (FindPlayer(player.id) is { Following: false } entity) entity.SyncPathTo(entity.position, player.pos);
    }

    /// <summary>Moves a player to another place at once and ends the player's walk.</summary>
    private static void FlyTo(SceneLuaToCs player)
    {
        // Looked up without the type check of FindPlayer, so the hero can be moved as well.
        if (EntityManager.Instance.GetUpdateEntity(player.id) is not { } entity) return;
        entity.StopPath();
        entity.position = player.pos;
    }

    private void UpdateSelf(SceneLuaToCs player)
    {
        if (GetEntityRole() is not { } role) return;
        // Read before Apply overwrites it. A new team of the hero changes who is a teammate, so
        // the visibility of all is updated, not that of one player.
        var team = role.team_id;
        Apply(role, player);
        if (role.team_id != team) UpdateEntityVisibleInfo();
    }

    private void UpdatePlayer(SceneLuaToCs player)
    {
        if (FindPlayer(player.id) is not { } entity) return;
        // Taken before Apply changes the team. Only entering or leaving the hero's team matters:
        // if that is team 7, a change from 3 to 7 updates the visibility, and one from 3 to 5
        // doesn't.
        var wasInRoleTeam = IsInRoleTeam(entity.team_id);
        Apply(entity, player);
        if (IsInRoleTeam(player.team_id) != wasInRoleTeam) UpdatePlayerVisible(entity, player.team_id);
    }

    /// <summary>
    /// Overwrites all these fields, so the record must be complete, not just the changes. The
    /// position is left out; MovePlayer and FlyTo set it.
    /// </summary>
    private static void Apply(EntityHero entity, SceneLuaToCs player)
    {
        (entity.name, entity.level, entity.vip, entity.state) = (player.name, player.level, player.vip, player.state);
        (entity.team_id, entity.team_job, entity.team_state) = (player.team_id, player.team_job, player.team_state);
        (entity.gangName, entity.gangId) = (player.gang_name, GangOf(player));
        entity.titles = [player.title_id];
        entity.petData = PetOf(player);
        LookManager.Instance.SetEntityFashion(entity, LookManager.Instance.GetLookDataBySceneLua(player));
        entity.MoveSpeed = player.moveSpeedPeace;
        // Last, since the sitting pose ends a ride.
        entity.horseID = player.horse_id;
        entity.UpdateHudInfo();
    }

    /// <summary>
    /// The heroType serves as the id for character, career, attributes, birth, death and sound
    /// alike.
    /// </summary>
    private static EntityData DataOf(SceneLuaToCs player, EntityType type)
    {
        var hero = EntityManager.GetHero(player.heroType);
        var data = new EntityData
        {
            entityType = type,
            gid = player.id,
            bornPos = player.pos,
            name = player.name,
            level = player.level,
            vip = player.vip,
            team_id = player.team_id,
            team_job = player.team_job,
            team_state = player.team_state,
            state = player.state,
            gangId = GangOf(player),
            gangName = player.gang_name,
            titles = [player.title_id],
            charId = player.heroType,
            career = player.heroType,
            attrId = player.heroType,
            bornConfId = player.heroType,
            dieConfId = player.heroType,
            soundConfId = player.heroType,
            transferType = player.transferType,
            lifeTime = -1,
            moveSpeedPeace = player.moveSpeedPeace,
            isShadow = 1,
            petData = PetOf(player),
            bodySize = CustomDataChar.SizeOf(hero?.BodySize, UsualSize),
            boxSize = CustomDataChar.SizeOf(hero?.BoxSize, UsualSize),
            horseID = player.horse_id,
            horseTeamDistance = player.horse_team_distance,
            horseAudioId = player.horse_audio_id,
        };
        // Here the look goes into the data, before AddEntity passes it to InitData; Apply sets it
        // on the entity instead.
        LookManager.Instance.SetEntityDataFashion(data, LookManager.Instance.GetLookDataBySceneLua(player));
        return data;
    }

    /// <summary>
    /// The id comes as text. Empty or malformed text, or a number too large for a long, gives 0; a
    /// sign is accepted but spaces aren't, so "-12" gives -12 and " 12" gives 0.
    /// </summary>
    private static long GangOf(SceneLuaToCs player) =>
        long.TryParse(player.gang_id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var gang) ? gang : 0;

    /// <summary>
    /// Null for a type id below 1, which lets Apply take away the pet of a player who no longer has
    /// one.
    /// </summary>
    private static p_map_pet? PetOf(SceneLuaToCs player) =>
        player.pet_type_id >= 1
            ? new p_map_pet { type_id = player.pet_type_id, level = player.pet_level, name = player.pet_name }
            : null;
}
