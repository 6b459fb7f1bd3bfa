/*
 * Turns server messages and configured rows into EntityData records and passes them to AddEntity,
 * which puts the fighter into the scene. For players, WrapEntityData fills in common values and
 * then lets SetSide, SetFigure, SetLook and SetSize refine them; monsters and dragon hunters start
 * from RecordOf instead. Camps of players and monsters are relative to RoleCamp, so the same
 * message can give a friend on one client and an enemy on another. SetSide also enters companions
 * that this client controls into _TakeOvers, which TakeOverHit changes later and IsTakeOverHit
 * reads. OnRoleExitPvp takes a player and the companions out again.
 */
namespace MORV.SceneExt;

/// <summary>Creates fighters from the server's records.</summary>
public partial class SceneFight
{
    private const int UsualAI = 10001;
    /// <summary>
    /// Serves as seek range, combat range and end of the guard range; leaveRange is ten times as
    /// much, 10000000.
    /// </summary>
    private const int Sight = 1000000;
    private const int HeroSkin = 1;
    private const int MostDragonDistance = 14;
    private const int LeastDragonDistance = 3;

    /// <summary>
    /// SetSize may replace bodySize with a configured size, but boxSize keeps this value.
    /// </summary>
    private static readonly Vector3 BODY_SIZE = new(0.5f, 2.2f, 0.5f);
    /// <summary>
    /// Both arrays are shared by the records that refer to them, so changing an entry through one
    /// entity would change it for the others too.
    /// </summary>
    private static readonly int[] DISPALY_DEFAULT = [1, 1, 1, 1, 1, 1];
    private static readonly int[] DISPALY_NO_NAME = [0, 1, 1, 1, 1, 1];

    /// <summary>Players whose hits this client reports to the server.</summary>
    private readonly HashSet<long> _TakeOvers = [];

    /// <summary>
    /// Adds a player, pet or companion from its server record; null if no entity came of it.
    /// </summary>
    public EntityBase? AddEntity(p_player player)
    {
        if (AddEntity(WrapEntityData(player)) is not { } entity) return null;
        // A record can arrive for a fighter who has already fallen. Without this the entity would
        // stand in the scene with no HP and yet not count as dead.
        if (entity.Hp <= 0 && !entity.IsDead) entity.Kill();
        return entity;
    }

    /// <summary>
    /// Builds the record without adding it to the scene, though SetSide may already enter the id
    /// into _TakeOvers. The ids start out as `hero_type`, which SetFigure replaces for servants and
    /// pets.
    /// </summary>
    [NotForScripts]
    public virtual EntityData WrapEntityData(p_player player)
    {
        var data = new EntityData
        {
            gid = player.role_id,
            name = PlainName.Of(player.role_name),
            sex = player.sex,
            level = player.level,
            power = EntityPowerMask.Hero,
            bornPos = player.pos is { } pos ? GetAPathingPos(pos.tx, pos.ty, pos.tz) : Vector3.Zero,
            bodySize = BODY_SIZE,
            boxSize = BODY_SIZE,
            charId = player.hero_type,
            attrId = player.hero_type,
            career = player.hero_type,
            bornConfId = player.hero_type,
            dieConfId = player.hero_type,
            transferType = player.transfer_type,
            lifeTime = -1,
            aiId = UsualAI,
            seekRage = Sight,
            guardRange = [0, Sight],
            combatRange = Sight,
            leaveRange = Sight * 10,
            titles = player.title_ids,
            skillInUse = player.skill_in_use,
            isShadow = 1,
            player = player,
        };
        SetSide(data, player);
        // Must run before SetSize, which looks up a pet's body size by the charId that is set
        // here.
        SetFigure(data, player);
        SetLook(data, player);
        var levels = new Dictionary<int, int>();
        // Skills without a configured row are left out. If an id comes twice, the first level
        // counts: level 2 and then level 5 for the same skill gives 2.
        foreach (var skill in player.skills.WithoutGaps())
            if (SkillCfgMgr.Instance.GetSkillBaseCfg(skill.id) is not null) levels.TryAdd(skill.id, skill.level);
        (data.skill, data.initiativeSkill, data.passiveSkill) = SortedSkills.Of(levels);
        SetSize(data, player);
        return FightManager.WrapEntityData(data);
    }

    /// <summary>A monster that the server sends.</summary>
    public EntityBase? AddEntity(p_monster monster)
    {
        // No configured row or no character for it means no monster, and the caller gets null.
        if (RecordOf(monster.copy_id) is not { } data) return null;
        if (FightType == FightType.FIND_GHOST) data.name = GlobalData.Datas is [string name, ..] ? name : "";
        (data.gid, data.level, data.monster) = (monster.gid, monster.level, monster);
        // Only these two camps are possible here, whatever the configured row says.
        data.camp = monster.camp == RoleCamp ? EntityCampMask.Friend : EntityCampMask.Enemy;
        if (monster.pos is { } pos) data.bornPos = GetAPathingPos(pos.tx, pos.ty, pos.tz);
        data.bornFace = (int)(monster.dir?.ty ?? 0);
        (data.targetGId, data.groupID) = (monster.target_gid, monster.wave_count);
        if (ScenesManager.Instance.GetConfigMonsterGroup(monster.mg_id) is { } group)
            (data.dropDisplayId, data.treasureId) = (group.DropDisplayID, group.DropTreasure);
        // A monster without an owner is controlled by the server; any other owner_id leaves that
        // to a client.
        data.isServerCtrl = monster.owner_id == 0;
        var entity = AddEntity(data);
        // The attributes are written to the living entity, not to the record, so this has to wait
        // until AddEntity has succeeded.
        if (entity is not null) ScenesManager.Instance.TOCEntityAttrMin(entity, monster.attr);
        return entity;
    }

    /// <summary>Another hunter of the dragon, somewhere around the hero.</summary>
    public EntityBase? AddDragonEntity(long gid, string name)
    {
        var copyId = CommonConfigs.DragonRobotCopyId;
        if (RecordOf(copyId) is not { } data || ScenesManager.Instance.GetConfigCopy(copyId) is not { } row) return null;
        (data.gid, data.name, data.level, data.camp, data.aiId) = (gid, PlainName.Of(name), row.Level, row.Camp, row.AiId);
        // Without a hero the position from the record stays.
        if (GetEntityRole() is { } role) data.bornPos = PlaceAround(role.position);
        data.bornFace = RandomSource.Range(0, 360);
        return AddEntity(data);
    }

    /// <summary>The client of `take_over_roleid` reports the hits of these entities from now on.</summary>
    public void TakeOverHit(long take_over_roleid, long[]? roleids)
    {
        // Null changes nothing. An id that goes to another client is removed here, so a hit isn't
        // reported by this client any longer.
        foreach (var gid in roleids ?? [])
        {
            if (take_over_roleid == Global.Instance.roleId) _TakeOvers.Add(gid);
            else _TakeOvers.Remove(gid);
        }
    }

    public bool IsTakeOverHit(long gid) => _TakeOvers.Contains(gid);

    /// <summary>A player joins the running fight.</summary>
    [NotForScripts]
    public EntityBase? OnRoleEnterPvp(p_player player)
    {
        var entity = AddEntity(player);
        if (entity is EntityPlayer)
        {
            ShowTipAbout(
                entity, FightTipHelper.Halfway_Enter_Fight_Player_Friend, FightTipHelper.Halfway_Enter_Fight_Player_Enemy);
        }
        return entity;
    }

    /// <summary>A player leaves the fight, with pets and companions.</summary>
    public void OnRoleExitPvp(long roleId)
    {
        // Looked up before the removal, because the tip still needs the entity's name and camp.
        var left = EntityManager.Instance.GetUpdateEntity(roleId);
        if (left is EntityPlayer)
        {
            // The tips' keys are swapped: the text for a friend who left is called `Enemy`.
            ShowTipAbout(left, FightTipHelper.Halfway_Exit_Fight_Player_Enemy, FightTipHelper.Halfway_Exit_Fight_Player_Friend);
        }
        RemoveEntity(left);
        // The player's companions leave too, also those that joined later.
        var companions = new List<EntityData>();
        // Gathers the records in a list of their own first, so that removing entities in the loop
        // doesn't disturb the search. The mask has one bit for each entity type.
        GetEntityBornData(companions, 1 << (int)EntityType.Robot, EntityCampMask.All, EntityPowerMask.All, 0, 0, 0);
        foreach (var companion in companions)
        {
            // In a race other players are of type Robot too, so the owner decides. A record
            // without a player is skipped as well, since null never equals roleId.
            if (companion.player?.owner_id != roleId) continue;
            RemoveEntity(companion.gid);
            // Pets leave without this event; it goes out for robots and, below, for the player.
            if (FightHelper.IsRobot(companion.player)) CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT_PLAYER, companion.gid);
        }
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_EXIT_PLAYER, roleId);
    }

    private static void ShowTipAbout(EntityBase entity, string friendTip, string enemyTip)
    {
        if (entity.camp is EntityCampMask.Friend or EntityCampMask.Enemy)
            FightTipHelper.ShowQuickTipsKey(entity.camp == EntityCampMask.Friend ? friendTip : enemyTip, entity.name);
    }

    /// <summary>The fighter's entity type, its camp, and whether this client or the server controls it.</summary>
    private void SetSide(EntityData data, p_player player)
    {
        var own = Global.Instance.roleId;
        var (isOwn, isFriend) = (player.role_id == own, player.camp == RoleCamp);
        data.display = FightHelper.IsServerPvP() && (isOwn || isFriend) ? DISPALY_NO_NAME : DISPALY_DEFAULT;
        // The hero is finished here: it is never under server control, and shares its aggro group
        // with its own companions.
        if (isOwn)
        {
            (data.entityType, data.camp, data.isNeedSync) = (EntityType.Role, EntityCampMask.Self, NeedSyncServer);
            data.aiAggroGroupId = Folded(own);
            return;
        }
        data.camp = isFriend ? EntityCampMask.Friend : EntityCampMask.Enemy;
        data.aiAggroGroupId = AggroGroupOf(player, isFriend);
        if (FightHelper.IsRobot(player) || FightHelper.IsPet(player))
        {
            data.entityType = EntityType.Robot;
            (data.ownerId, data.ai_type) = (player.owner_id, player.ai_type);
            // With NeedSyncServer, the hero's companions are synced from here and those of others
            // are server-controlled. Without it both flags are false and nothing enters
            // _TakeOvers.
            data.isServerCtrl = NeedSyncServer && player.owner_id != own;
            data.isNeedSync = NeedSyncServer && !data.isServerCtrl;
            if (data.isNeedSync) _TakeOvers.Add(player.role_id);
        }
        else if (FightType == FightType.RACE_MAP)
        {
            // Opponents and team mates in a race are added as robots, with neither isServerCtrl
            // nor isNeedSync set.
            data.entityType = EntityType.Robot;
        }
        else
        {
            (data.entityType, data.isServerCtrl) = (EntityType.Player, NeedSyncServer);
        }
    }

    /// <summary>In a race each side shares its aggro; elsewhere players and their companions do.</summary>
    private int AggroGroupOf(p_player player, bool isFriend)
    {
        var own = Folded(Global.Instance.roleId);
        // The complement differs from `own` for any number, even 0: 5 gives -6. So the two sides
        // can't fall into one group.
        if (FightType == FightType.RACE_MAP) return isFriend ? own : ~own;
        if (!FightHelper.IsRobot(player) && !FightHelper.IsPet(player)) return Folded(player.role_id);
        // Companions without an owner, handled below, join the hero's group as friends and share
        // the negated number as enemies: 5 gives -5.
        if (player.owner_id != 0) return Folded(player.owner_id);
        return isFriend ? own : -own;
    }

    /// <summary>Servants and pets have tables of their own for looks and attributes.</summary>
    private static void SetFigure(EntityData data, p_player player)
    {
        if (FightHelper.IsRobot(player) && ScenesManager.Instance.GetConfigServant(player.hero_type) is { } servant)
        {
            data.charId = data.attrId = data.bornConfId = data.dieConfId = servant.HeroType;
            // A name from the server takes precedence over the configured one.
            if (string.IsNullOrEmpty(data.name)) data.name = servant.Name;
        }
        else if (FightHelper.IsPet(player) && ScenesManager.Instance.GetConfigPet(player.hero_type) is { } pet)
        {
            (data.charId, data.attrId, data.skinValue) = (pet.CharID, pet.AttrID, pet.SkinValue);
            (data.SoleDustId, data.breakBleedEffect) = (pet.SoleDust, pet.BreakBleedEffect);
            if (string.IsNullOrEmpty(data.name)) data.name = pet.Name;
            // Without a character row the born and die ids remain `hero_type` and the scale is
            // left alone; the name is already set by then.
            if (ScenesManager.GetConfigChar(pet.CharID) is not { } row) return;
            (data.bornConfId, data.dieConfId, data.scale) = (row.BornId, row.DieId, row.Scale);
        }
    }

    private static void SetLook(EntityData data, p_player player)
    {
        if (player.fashion is not { } fashion) return;
        // Cleared before the look is derived from the fashion, so that no special figure enters
        // into it.
        fashion.special_figure = 0;
        LookManager.Instance.SetEntityDataFashion(data, LookManager.Instance.GetLookDataByFashion(fashion, player.role_id));
    }

    private static void SetSize(EntityData data, p_player player)
    {
        if (FightHelper.IsPet(player))
        {
            // The size set so far goes along as the second argument. The skin from SetFigure
            // stays, since pets return before the hero's values are applied.
            data.bodySize = CustomDataChar.SizeOf(ScenesManager.GetConfigChar(data.charId)?.BodySize, data.bodySize);
            return;
        }
        // A servant's `hero_type` is no row of "Hero".
        if (ConfigHelper<ConfigSerDataHero>.Default.Find(player.hero_type) is not { } hero)
        {
            data.skinValue = HeroSkin;
            return;
        }
        data.bodySize = CustomDataChar.SizeOf(hero.BodySize, data.bodySize);
        // The skin depends on the level; without a matching row the earlier value stays.
        if (EntityManager.GetRoleLevelUp(player.hero_type, player.level) is { } level) data.skinValue = level.SkinValue;
        (data.breakBleedEffect, data.soundConfId) = (hero.BreakBleedEffect, hero.SoundId);
    }

    private static EntityData? RecordOf(int copyId)
    {
        // Both the row and its character must exist. The character's record is the base, and the
        // row's values are then written over it.
        if (ScenesManager.Instance.GetConfigCopy(copyId) is not { } row
            || ScenesManager.WrapCharToEntityData(row.MonsterID) is not { } data) return null;
        (data.name, data.configId, data.attrId, data.power) = (row.Name, copyId, row.AttrID, row.Power);
        (data.unCapture, data.display) = (row.UnCapture, row.Display);
        return data;
    }

    /// <summary>A random place around the centre that can be walked on.</summary>
    private static Vector3 PlaceAround(Vector3 centre)
    {
        var distance = RandomSource.Range(LeastDragonDistance, MostDragonDistance + 1);
        // The turned unit vector keeps its length of 1, so `place` lies exactly `distance` away
        // from the centre.
        var way = Vector3.Transform(Vector3.UnitZ, Space.FromAngles(0, RandomSource.Range(0f, 360f), 0));
        var place = centre + way * distance;
        if (NavGround.Current is not { } ground) return centre;
        // A hit on the way replaces the drawn place, so the result can be nearer than
        // LeastDragonDistance. Otherwise the nearest ground within `distance` is taken, and the
        // centre itself if there is none.
        if (ground.Ray(centre, place, out var hit)) return hit.Point;
        return ground.FindNearest(place, distance, out var near) ? near : centre;
    }

    /// <summary>Folds an id into a group's number.</summary>
    private static int Folded(long id) => (int)id ^ (int)(id >> 32);
}
