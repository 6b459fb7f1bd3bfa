/// <summary>Handlers of the server's messages about the fight's entities.</summary>
public sealed partial class FightModel
{
    /// <summary>
    /// Yields null for a gid without an entity here; the handlers skip such entries, so one unknown
    /// gid doesn't stop the rest of a message.
    /// </summary>
    private static EntityBase? Find(long gid) => EntityManager.Instance.GetUpdateEntity(gid);

    /// <summary>
    /// The message has no height, so the entity's present height is where the search for the
    /// nearest walkable point starts. A face of 1000 or more becomes a zero direction.
    /// </summary>
    private static void TocFightMove(m_fight_move_toc toc)
    {
        if (Find(toc.gid) is { } entity)
            ScenesManager.Instance.TOCEntityMove(toc.gid, GetGroundPoint(toc.x, toc.z, entity.position), FaceToDir(toc.face));
    }

    private static void TocFightNavMeshPath(m_fight_navmesh_path_toc toc)
    {
        if (Find(toc.gid) is not { } entity) return;
        // Both ends take their height from the entity's present position, the target too, before
        // each is moved to walkable ground.
        ScenesManager.Instance.TOCEntityPath(toc.gid, GetGroundPoint(toc.x, toc.z, entity.position),
            GetGroundPoint(toc.targetx, toc.targetz, entity.position));
    }

    private static void TocFightPath(m_fight_path_toc toc)
    {
        if (Scene is not { } scene || ScenesManager.FindServerControlled(toc.gid) is not { } entity) return;
        // The direction of the entity's former walk would pull it off the path.
        entity.SyncMoveParam(entity.position, Vector3.Zero, needSync: false);
        entity.PathTo(scene.GetAPathingPos(toc.epx, toc.epz), null, false);
    }

    private static void TocFightUseSkill(m_fight_skill_toc toc)
    {
        if (Scene is null || Find(toc.gid) is not { } entity) return;
        // Any reason but 0 means that the cast was refused: only the failure is passed on, and the
        // place and direction in the message are not read.
        if (toc.reason != 0)
        {
            ScenesManager.Instance.TOCEntityUseSkillFailure(toc.gid, toc.skill_id, toc.skill_lv, toc.reason);
            return;
        }
        var (place, dir, autoToTarget) = ReadPlaceOfCast(toc, entity);
        // A sum is NaN as soon as one of its terms is, so a single test covers all three
        // coordinates.
        if (float.IsNaN(place.X + place.Y + place.Z))
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default,
                "[NaN] gid:{0}, if_server_active:{1}, skill_id:{2}, target_gid:{3}, pos:({4},{5},{6}), face:{7}",
                toc.gid, toc.if_server_active, toc.skill_id, toc.target_gid, toc.x, toc.y, toc.z, toc.face);
        }
        ScenesManager.Instance.TOCEntityUseSkill(toc.gid, toc.skill_id, toc.skill_lv, toc.target_gid, null,
            toc.force_auto == 1, toc.index, place, dir, autoToTarget);
    }

    /// <summary>Where the server itself casts, the height is a code for the meaning of the other fields.</summary>
    private static (Vector3 Place, Vector3 Dir, bool AutoToTarget) ReadPlaceOfCast(m_fight_skill_toc toc, EntityBase entity)
    {
        // With 1, x and z are indexes of a square and y may be one of the codes below; with 2, the
        // entity's own position and direction count and y is ignored. Any other value means plain
        // world coordinates.
        const byte byServer = 1, fromWhereItStands = 2;
        const int placeStays = -10000, directionStays = -20000, bothStay = -30000;
        // The general arm for 1 must stay below the three codes, or it would take their cases. For
        // example, 1 with y = -20000, x = 12 and z = 7 casts at square (12, 7) in the direction
        // the entity already has. Only -30000 turns autoToTarget off.
        return (toc.if_server_active, (int)toc.y) switch
        {
            (fromWhereItStands, _) => (entity.position, entity.forward, true),
            (byServer, placeStays) => (entity.position, FaceToDir(toc.face), true),
            (byServer, directionStays) => (ToAPathPoint(entity, (int)toc.x, (int)toc.z), entity.forward, true),
            (byServer, bothStay) => (entity.position, entity.forward, false),
            (byServer, _) => (ToAPathPoint(entity, (int)toc.x, (int)toc.z), FaceToDir(toc.face), true),
            _ => (GetGroundPoint(toc.x, toc.z, entity.position), FaceToDir(toc.face), true),
        };
    }

    private static void TocFightSkillCDSync(m_fight_skill_cd_sync_toc toc)
    {
        if (Scene is null || Find(toc.gid) is not { } entity) return;
        foreach (var skill in toc.skill_cds.WithoutGaps())
        {
            // The message counts time in units of which UnitOfTime make a second, hence the
            // division of both cooldowns.
            entity.SyncSkillStatus(skill.skill_id, skill.skill_cd / Constants.UnitOfTime, skill.empower_num,
                skill.empower_cd / Constants.UnitOfTime);
        }
    }

    private static void TocFightHit(m_fight_hit_toc toc)
    {
        var hits = toc.hits.WithoutGaps();
        // Noted before the new values are set, so that a target that dies from them still shows its last hit.
        var deadBefore = hits.Where(static hit => Find(hit.gid) is { IsDead: true }).Select(static hit => hit.gid).ToHashSet();
        // ToHashSet has already run the query above. Left lazy, it would be evaluated in the loop
        // over the hits, after these values are set, and would leave out the very hits that kill.
        foreach (var attr in toc.attr_mins.WithoutGaps())
            ScenesManager.Instance.TOCEntityHitChangeAttr(attr.gid, attr.hp, attr.max_hp, attr.armor);
        var role = EntityManager.Instance.EntityRole;
        List<EntityBase>? hitByRole = null;
        foreach (var hit in hits)
        {
            if (deadBefore.Contains(hit.gid)) continue;
            ScenesManager.Instance.TOCEntityDamage(hit.gid, hit.atk_gid, hit.type, hit.buff_base_id, hit.hp);
            // Only hits by the player's own role on others, and with a negative buff_base_id,
            // count for OnHitAfter. A target that is hit twice is listed twice.
            if (role is null || hit.atk_gid != role.gid || hit.gid == role.gid || hit.buff_base_id >= 0) continue;
            if (Find(hit.gid) is { } target) (hitByRole ??= []).Add(target);
        }
        // The list is created only where role is not null, which is why the null-forgiving
        // operator holds here.
        if (hitByRole is not null) role!.OnHitAfter(hitByRole);
        // Gets all hits, including those on targets that were dead before.
        FightSoundManager.Instance.RemoteProcess(hits);
    }

    private static void TocFightBuffChange(m_fight_buff_change_toc toc)
    {
        // Additions come first, from the last to the first, so that a removal in the same message
        // finds a buff that was added with it.
        foreach (var add in toc.adds.WithoutGaps().Reverse()) ScenesManager.Instance.TOCEntityBuffAdd(add.gid, add.b_min);
        foreach (var removal in toc.rems.WithoutGaps()) ScenesManager.Instance.TOCEntityBuffRem(removal.gid, removal.buff_ids);
    }

    /// <summary>Sets all entities to the server's values, and removes those that the message doesn't name.</summary>
    private static void TocFightChangeAttrMin(m_fight_attr_change_toc toc)
    {
        if (Scene is not SceneFight scene) return;
        FightMainUI.Instance.RefreshPauseTimer(toc.time);
        // Moves the start of the fight so that PassTime equals the message's time: at clock 100
        // with time 30, the start becomes 70.
        FightManager.Instance.SyncTime(toc.time);
        var named = new HashSet<long>();
        foreach (var info in toc.fight_infos.WithoutGaps())
        {
            if (Find(info.gid) is not { } entity) continue;
            if (info.attr_min is { } attr && entity.Charactor.mData is { } fight)
            {
                (fight.MaxHp, fight.CurHp, fight.CurArmor) = (attr.max_hp, attr.hp, attr.armor);
                entity.MoveSpeed = attr.move_speed;
                // Called once all values are set, so that nobody who reacts to it reads a mixture
                // of old and new ones.
                entity.NotifyAttrChanged();
            }
            if (info.pos is { } tile)
            {
                entity.position = ToAPathPoint(entity, tile.tx, tile.tz);
                // The entity's path is out of date.
                entity.StopPath();
            }
            // Reached even if the entry has neither attributes nor a position: being named is
            // enough to stay in the fight.
            named.Add(info.gid);
        }
        foreach (var entity in EntityManager.Instance.GetAllEntity())
        {
            // The dead are passed over, since being left out of the message changes nothing for
            // them.
            if (entity.IsDead || named.Contains(entity.gid)) continue;
            if (FightHelper.CanKill(entity)) entity.Kill();
            else scene.RemoveEntity(entity);
        }
    }

    private static void TocFightJoin(m_fight_join_toc toc)
    {
        var roles = toc.roles.WithoutGaps();
        // Without players there is nobody to announce, so the event isn't dispatched with an empty
        // array.
        if (roles.Length == 0) return;
        foreach (var player in roles) ScenesManager.Instance.TocFightJoin(player);
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_JOIN_PLAYER, roles);
    }

    private static void TocAddChar(m_fight_add_char_toc toc)
    {
        // HandleOrKeep drops messages for a finished fight, but PreProcessCache doesn't test for
        // that, so a queued message can still arrive here after the end.
        if (Scene is not SceneFight { IsFinished: false } scene)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[TocAddChar] scene is {0}",
                Scene is SceneFight ? "Finished" : "null");
            return;
        }
        // A gid that already has an entity is skipped, so a repeated message doesn't add the
        // monster twice.
        foreach (var monster in toc.monsters.WithoutGaps())
            if (Find(monster.gid) is null) scene.AddEntity(monster);
    }

    private static void TocFightChangePet(m_fight_change_pet_toc toc)
    {
        if (!toc.succ)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "切换宠物失败，原因：{0}", toc.reason?.msg);
            return;
        }
        GameLogManager.Instance.LogFormat(GameLogDefine.Default, "#############################  下阵宠物：{0} 上阵宠物：{1}",
            toc.off_gid, toc.new_gid);
        ScenesManager.Instance.TOCFightChangePet(toc.off_gid, toc.new_gid, toc.attr_min, true);
    }
}
