/*
 * Applies the server's orders to the entities of the running fight. A handler looks its entity up
 * by gid through `Find`, or through `FindServerControlled` where only living, server-run entities
 * may obey, and drops the order if nothing comes back. Orders that concern the whole fight go
 * through `FightScene` instead. A revival takes several steps in a fixed order: `Revive` finds or
 * adds the entity and brings it to life, then `TOCEntityRelive` places it and sets its values.
 */
using System.Globalization;

namespace MORV.SceneExt;

/// <summary>Orders of the server to a fight's entities. Unknown gids are ignored.</summary>
public sealed partial class ScenesManager
{
    /// <summary>
    /// Null while no scene is active or the active one is no `SceneFight`; the callers then drop
    /// the order.
    /// </summary>
    private SceneFight? FightScene => currentScene as SceneFight;

    public void TOCEntityUseSkill(long gid, int skillId, int skillLv, long targetGid, Vector3? targetPos, bool forceAuto,
        int comboIndex, Vector3 position, Vector3 forward, bool autoToTarget)
    {
        if (Find(gid) is not { } caster) return;
        if (Find(targetGid) is { } target)
        {
            // Compares distances to the target, not the gap between the two positions. With the
            // caster 5 away from the target and the server's position 4 away, the caster stays
            // where it is if SYNC_DISTANCE is more than 1, which avoids a visible jump.
            if (target.position.DistanceOnXZ(caster.position) < target.position.DistanceOnXZ(position) + EntityBase.SYNC_DISTANCE)
                position = caster.position;
            // Uses the position chosen just above, so it must come after that step. A skill
            // without a config row keeps the server's direction.
            if (autoToTarget && SkillCfgMgr.Instance.GetConfSkillInfo(skillId) is { HasMoveNode: 0 })
                forward = (target.position - position).NormalizeOnXZ();
        }
        // A zero vector gives no direction to face, so the caster keeps its present one.
        if (forward == Vector3.Zero) forward = caster.forward;
        caster.SyncUseSkill(skillId, skillLv, targetGid, targetPos, forceAuto, comboIndex, position, forward);
    }

    public void TOCEntityUseSkillFailure(long gid, int skillId, int skillLv, int reason) =>
        Find(gid)?.SyncUseSkillFailure(skillId, skillLv, (SkillResult)reason);

    public void TOCEntityMove(long gid, Vector3 pos, Vector3 moveDir)
    {
        if (FindServerControlled(gid) is not { } entity) return;
        // A zero direction means a stop. `SyncMoveTo` still runs afterwards, since the entity also
        // has to learn the position where it stopped.
        if (moveDir == Vector3.Zero) entity.StopMove();
        entity.SyncMoveTo(pos, moveDir);
    }

    public void TOCEntityPath(long gid, Vector3 pos, Vector3 targetPos) => FindServerControlled(gid)?.SyncPathTo(pos, targetPos);

    public void TOCEntityTakeOver(long take_over_roleid, long[]? roleids) => FightScene?.TakeOverHit(take_over_roleid, roleids);

    /// <summary>
    /// A gid of 0 or less means that no pet leaves or that none comes. The leaving pet is handled
    /// first, so it goes to waiting even if the new one can't be found.
    /// </summary>
    public void TOCFightChangePet(long oldGid, long newGid, p_attr_min? attr, bool needMove)
    {
        if (oldGid > 0 && Find(oldGid) is EntityRobot leaving) leaving.SetAwait(true, true);
        if (newGid <= 0 || Find(newGid) is not EntityRobot coming) return;
        coming.SetAwait(false, needMove);
        if (attr is null) return;
        if (coming.Charactor.mData is { } fight) (fight.MaxHp, fight.CurHp, fight.CurArmor) = (attr.max_hp, attr.hp, attr.armor);
        coming.MoveSpeed = attr.move_speed;
        // HP and armor were written straight into the fight data and not through `SetHp`, so the
        // plate is refreshed by hand.
        coming.UpdateHudInfo();
    }

    /// <summary>Adds an area on the ground that gives buffs to the entities in it.</summary>
    public void TocFightAddSceneBuff(m_fight_add_scene_buff_toc toc)
    {
        if (currentScene is not { } scene) return;
        // A range of 0 still gives a box of 1 on each axis, while a range of 3 gives 3. Without
        // `born_pos` the area lies at the origin. The readers of `thing` depend on its order:
        // `seg` first, then `limit_id`.
        scene.AddEntity(new EntityData
        {
            entityType = EntityType.SceneBuff,
            gid = toc.gid,
            ownerId = toc.owner_id,
            bornPos = toc.born_pos is { } cell ? scene.GetAPathingPos(cell.key, cell.value) : Vector3.Zero,
            boxSize = new Vector3(MathF.Max(1, toc.range)),
            modelId = toc.effect_id,
            lifeTime = 0,
            isServerCtrl = true,
            display = Constants.SceneBuffDisplay,
            thing = [toc.seg.ToString(CultureInfo.InvariantCulture), toc.limit_id.ToString(CultureInfo.InvariantCulture)],
            skill = new Dictionary<int, int> { [toc.skill_id] = toc.skill_lv },
        });
    }

    public void TocFightEnterDragonScence(long gid, string name)
    {
        // A repeated message for a gid that is already present adds no second dragon.
        if (FightScene is { } fight && Find(gid) is null) fight.AddDragonEntity(gid, name);
    }

    public void TocFightJoin(p_player player) => FightScene?.OnRoleEnterPvp(player);

    public void TOCEntityExitPvP(m_fight_exit_pvp_toc toc)
    {
        if (toc.succ) FightScene?.OnRoleExitPvp(toc.roleid);
    }

    public void TocFightDelGid(m_fight_del_gid_toc toc)
    {
        foreach (var gid in toc.gid ?? []) RemoveEntity(gid);
    }

    /// <summary>Does nothing: `FightModel` handles the message's path.</summary>
    public void TocFightPath(m_fight_path_toc toc) { }

    public void TocFightDrop(m_fight_drop_toc toc) => FightScene?.SyncDrop(toc);

    public void ClientRelive() => FightScene?.ClientRelive();

    /// <summary>Revives dead entities, and adds those that are missing.</summary>
    public void TOCEntityRelive(m_fight_relive_char_toc toc)
    {
        if (FightScene is not { } fight) return;
        foreach (var living in toc.chars.WithoutGaps())
        {
            // Must come before the values are set, because `TOCEntityAttrMin` leaves the HP of a
            // dead entity alone.
            if (Revive(fight, living) is not { } entity) continue;
            if (living.poses is { } tile) entity.position = fight.GetAPathingPos(tile.tx, tile.tz);
            TOCEntityAttrMin(entity, living.attrs);
            VisionProcesser.PopHpDam(entity, entity, 0, FIGHT_HUD_TYPE.FU_HUO, null, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
            // A revived pet goes back to waiting, by the same call that a leaving pet gets in
            // `TOCFightChangePet`.
            if (FightHelper.IsPet(entity) && entity is EntityRobot pet) pet.SetAwait(true, true);
        }
    }

    private static EntityBase? Revive(SceneFight fight, p_char living)
    {
        // An entry that holds neither a player nor a monster has no gid and is skipped by the
        // caller.
        if ((living.player?.role_id ?? living.monster?.gid) is not { } gid) return null;
        var entity = Find(gid);
        if (entity is null)
        {
            // Without a player the gid can only have come from the monster, so `monster` isn't
            // null here.
            entity = living.player is { } newcomer ? fight.AddEntity(newcomer) : fight.AddEntity(living.monster!);
            entity?.RebirthEffect(0);
            return entity;
        }
        if (living.player is { } player)
        {
            // First, since buffs take back their changes from the present numbers.
            entity.BuffCtrl?.OnRebirth();
            entity.Charactor.mData = new FightData(player);
        }
        // Without attributes the entity comes back with 1 HP. With them, `TOCEntityRelive` sets
        // the HP again through `TOCEntityAttrMin`.
        entity.Rebirth(living.attrs?.hp ?? 1);
        entity.RebirthEffect(0);
        entity.SyncBuff(living.player?.buffs ?? living.monster?.buffs);
        return entity;
    }

    private static EntityBase? Find(long gid) => EntityManager.Instance.GetUpdateEntity(gid);

    /// <summary>The entity, if it is alive and the server controls it; all others ignore such orders.</summary>
    internal static EntityBase? FindServerControlled(long gid) =>
        Find(gid) is { IsDead: false, entityData.isServerCtrl: true } entity ? entity : null;
}
