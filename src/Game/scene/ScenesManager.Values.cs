/*
 * Brings the entities' values in line with the server's. The server sends absolute HP and armor,
 * while `SetHp` and `SetArmor` take differences, so the present value is subtracted first.
 * `TOCEntityAttrMin` is the common step for the basic values; revivals and buff messages use it
 * too. Buffs are put on through `Attach` and taken off through `RemoveBuffs`.
 */
namespace MORV.SceneExt;

/// <summary>HP, armor, states and other values of a fight's entities, as the server sends them.</summary>
public sealed partial class ScenesManager
{
    public void TOCEntityHitChangeAttr(long gid, int hp, int maxHp, int armor)
    {
        if (Find(gid) is not { IsDead: false } entity || entity.Charactor.mData is not { } fight) return;
        fight.MaxHp = maxHp;
        // Passes the difference: from 30 to 10 armor gives -20. Only an entity that had no armor
        // and gets none is left out.
        if (armor != 0 || fight.CurArmor != 0) entity.SetArmor(armor - fight.CurArmor);
        entity.SetHp(hp - entity.Hp, true);
    }

    /// <summary>Shows a hit that the server computed.</summary>
    public void TOCEntityDamage(long gid, long atkGid, int[]? type, int buffBaseId, int changeHp)
    {
        // Both sides must be known: without the attacker, neither an effect nor a number is shown.
        if (Find(atkGid) is not { } attacker || Find(gid) is not { } target) return;
        var style = FightHud.CompareFightHitHud(type);
        switch (style)
        {
            case FIGHT_HUD_TYPE.TAO_TAI:
                VisionProcesser.TaoTaiEffect(attacker, target);
                VisionProcesser.PopHpDam(attacker, target, changeHp, style, null, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
                break;
            // Shows no number from here, since `SuckEffect` gets the amount itself.
            case FIGHT_HUD_TYPE.XI_XUE:
                VisionProcesser.SuckEffect(attacker, target, changeHp);
                break;
            default:
                // Only a positive id names a buff; for 0 or a skill's negative id the number is
                // shown without one.
                var buff = buffBaseId > 0 ? BuffManager.Instance.GetBaseConf(buffBaseId) : null;
                VisionProcesser.PopHpDam(attacker, target, changeHp, style, null, buff, FightHud.CompareFightHitSecondHud(type));
                break;
        }
        target.OnBeHitAfter(attacker, buffBaseId, changeHp);
        // For a skill's hit, `buffBaseId` is the skill's id, negated.
        if (buffBaseId < 0 && SkillCfgMgr.Instance.GetSkillCfg(-buffBaseId, 1) is { } level)
            ComputeProcesser.ProcessDeadHitBack(attacker, target, level);
    }

    public void TOCEntityChangeAttr(
        long gid, int status, p_buff[]? buffs, p_prop_item_1[]? props_change_1, p_prop_item_2[]? props_change_2)
    {
        if (Find(gid) is not { } entity) return;
        // Replaces all of `Attr` at once, where `TOCEntityNotifyAttrChange` sets single values. An
        // entity without fight data still gets its buffs.
        if (entity.Charactor.mData is { } fight) fight.Attr = FightData.ReadServerAttr(props_change_1, props_change_2);
        entity.SyncBuff(buffs);
    }

    public void TOCEntityBuffAdd(long gid, p_buff_min[]? buffs)
    {
        if (_currSceneType != SceneType.Fight || Find(gid) is not { IsDead: false } entity) return;
        foreach (var buff in buffs.WithoutGaps())
        {
            // The short form of a buff is turned into full data here. If that gives null, `Attach`
            // skips it and the loop goes on.
            var data = BuffManager.Instance.CreateBuffData(buff.buff_id, buff.from_gid, buff.buff_type, buff.param_int);
            Attach(entity, buff.from_gid, data);
        }
    }

    public void TOCEntityBuffRem(long gid, int[]? buff_ids)
    {
        if (Find(gid) is { IsDead: false } entity) RemoveBuffs(entity, buff_ids);
    }

    /// <summary>Removes buffs from dead entities too.</summary>
    public void TOCEntityBuffRemove(m_fight_buff_remove_toc toc)
    {
        if (Find(toc.gid) is not { } entity) return;
        // The new values are in place before the buffs go, so whatever a removal does works on
        // them.
        TOCEntityAttrMin(entity, toc.attr_min);
        RemoveBuffs(entity, toc.buff_ids);
    }

    public void TOCEntityBuffChange(long gid, p_buff buff, p_attr_min? attrMin)
    {
        if (_currSceneType != SceneType.Fight || Find(gid) is not { } entity) return;
        TOCEntityAttrMin(entity, attrMin);
        Attach(entity, buff.from_gid, BuffManager.Instance.CreateBuffData(buff));
    }

    /// <summary>
    /// The server's number is taken as a FIGHT_HUD_TYPE as it stands, without the mapping that
    /// `TOCEntityDamage` does.
    /// </summary>
    public void TOCEntityBuffEffect(long gid, int type, int deltaHp) =>
        Find(gid)?.PopHpDam(deltaHp, (FIGHT_HUD_TYPE)type, PLAYER_TYPE.ROLE, null, null, HUD_UPDATE_CONFIG_CONTENT.NONE);

    public void TOCEntityNotifyAttrChange(m_fight_notify_attr_change_toc toc)
    {
        if (Find(toc.gid) is not { } entity) return;
        foreach (var simple in toc.props_1.WithoutGaps()) entity.SetAttrValue([simple.type, simple.value]);
        // Makes one call for each part: type 7 with the parts (1, 10) and (2, 20) gives [7, 1, 10]
        // and [7, 2, 20].
        foreach (var complex in toc.props_2.WithoutGaps())
            foreach (var part in complex.value.WithoutGaps()) entity.SetAttrValue([complex.type, part.key, part.value1]);
    }

    public void TOCEntityRareNotify(m_fight_rare_notify_toc toc)
    {
        // Missing parameters become an empty list, which `Notice` can match against its patterns
        // like any other.
        foreach (var notice in toc.notifys.WithoutGaps())
            if (Find(notice.gid) is { } entity) Notice(entity, notice.type, notice.pars ?? []);
    }

    /// <summary>Sets the values that every fighter has. HP change as by a hit, so that all listeners are told.</summary>
    public void TOCEntityAttrMin(EntityBase entity, p_attr_min? attr_min)
    {
        if (attr_min is null || entity.Charactor.mData is not { } fight) return;
        fight.CurArmor = attr_min.armor;
        entity.MoveSpeed = attr_min.move_speed;
        // Armor and speed are set for the dead too, but their HP stay untouched. A revival
        // therefore has to call `Rebirth` first.
        if (entity.IsDead) return;
        (fight.MaxHp, fight.CurHp) = (attr_min.max_hp, attr_min.max_hp);
        // The HP were just set to the maximum, so this difference leads to the server's value:
        // with 70 of 100 HP, it starts at 100 and applies -30.
        entity.SetHp(attr_min.hp - attr_min.max_hp, true);
        // Full HP are no change, and armor has no event of its own.
        entity.UpdateHudInfo();
    }

    /// <summary>Applies one value of an entity. A list that is too short, or of an unknown type, is ignored.</summary>
    private static void Notice(EntityBase entity, int type, int[] pars)
    {
        const int temporaryHp = 1, mp = 2, clearing = 3, tired = 4, attribute = 5, counteractHp = 6;
        // Type and length are tested together, so the values are read only from a list that is
        // long enough. Further values at its end are ignored.
        switch (type, pars)
        {
            // The list gives the present value first and the maximum second: [30, 100] means 30 of
            // 100.
            case (temporaryHp, [var current, var most, ..]):
                (entity.Charactor.MaxTemporaryHp, entity.Charactor.CurTemporaryHp) = (most, current);
                // The values were assigned directly, so the listeners have to be told here.
                entity.NotifyAttrChanged();
                break;
            case (mp, [var current, var most, ..]):
                if (entity.Charactor.mData is { } fight) (fight.MaxMp, fight.CurMp) = (most, current);
                entity.NotifyAttrChanged();
                break;
            case (clearing, [var value, ..]):
                entity.SetClearing(value);
                break;
            // Only a value above 0 is applied; 0 or less changes nothing.
            case (tired, [> 0 and var value, ..]):
                entity.SetTired(value);
                break;
            // The whole list goes on unchecked in length, since `SetAttrValue` takes lists of
            // different lengths.
            case (attribute, _):
                entity.SetAttrValue(pars);
                break;
            case (counteractHp, [var current, var most, ..]):
                (entity.Charactor.MaxCounteractHp, entity.Charactor.CurCounteractHp) = (most, current);
                break;
        }
    }

    private static void Attach(EntityBase entity, long attackerGid, BuffData? buff)
    {
        // The attacker may be gone already; the buff is then attached with null as its attacker.
        if (buff is not null) entity.AttackBuffer(Find(attackerGid), buff);
    }

    private static void RemoveBuffs(EntityBase entity, int[]? buffIds)
    {
        // A null list counts as empty and removes nothing.
        foreach (var id in buffIds ?? []) entity.RemoveBuff(id);
    }
}
