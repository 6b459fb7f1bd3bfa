namespace MORV.EntityExt.Buffers;

/// <summary>Actions that several kinds of buff share.</summary>
public abstract partial class BuffBase
{
    private const float AreaHeight = 5;

    /// <summary>Rolls a chance in ten-thousandths; a negative `odds` stands for the chance in the buff's row.</summary>
    protected bool Succeeds(int odds) => BuffHelper.CheckOdds(this, odds);

    /// <summary>Takes HP from the bearer, which may die of it, and shows the number.</summary>
    protected void Hurt(int damage, FIGHT_HUD_TYPE style)
    {
        // First, since the bearer may be gone afterwards.
        VisionProcesser.PopHpDam(AttackGId, Entity, damage, style, BaseConf);
        BuffHelper.ChangeHp(Entity, -damage);
    }

    /// <summary>Gives HP to a living entity, and shows the number as the bearer's doing.</summary>
    protected void Heal(EntityBase target, int amount, FIGHT_HUD_TYPE style)
    {
        if (amount <= 0 || target.IsDead) return;
        BuffHelper.ChangeHp(target, amount);
        VisionProcesser.PopHpDam(Entity.gid, target, amount, style);
    }

    /// <summary>Revives a target; false without HP to give.</summary>
    protected static bool Revive(EntityBase target, int hp, long reviverGid, FIGHT_HUD_TYPE style = FIGHT_HUD_TYPE.FU_HUO)
    {
        if (!target.IsDead || hp <= 0) return false;
        target.Rebirth(hp);
        if (style == FIGHT_HUD_TYPE.FU_HUO) target.RebirthEffect(0);
        VisionProcesser.PopHpDam(reviverGid, target, hp, style);
        return true;
    }

    /// <summary>Gives another buff, by the chance in that buff's row. Without a level it gets the level of this buff.</summary>
    protected BuffData? Grant(EntityBase target, int baseId, int level) =>
        BufferProcesser.AddBuffer(Entity, RawData.Skill, target,
            BuffHelper.ToLevelId(baseId, level > 0 ? level : BuffHelper.GetLevel(this)), 0);

    /// <summary>Gives all buffs that the arguments list from `firstArgument` on, each with its level.</summary>
    protected void GrantAll(EntityBase target, int firstArgument)
    {
        for (var pairs = GetRawArgs().AsSpan(Math.Min(firstArgument, GetArgsLength())); pairs.Length >= 2; pairs = pairs[2..])
            Grant(target, pairs[0], pairs[1]);
    }

    /// <summary>A hit of the buff's skill on the bearer alone. Does nothing without a section, skill or caster.</summary>
    protected void HitBearer(int section, DamageSourceType source)
    {
        if (section <= 0 || RawData.Skill is not { } skill || Caster is not { } caster || !Entity.IsRegistered
            || SkillCfgMgr.Instance.GetSkillBaseCfg(skill.ID) is not { } skillBase) return;
        using var hit = ComputeProcesser.CreateContext(caster, null, skill, skillBase, section,
            Entity.position, Entity.forward, source);
        ComputeProcesser.ProcessLocal(hit, [Entity]);
    }

    /// <summary>A circle around the bearer in which the caster's skill hits once.</summary>
    protected AOEStartData AreaOf(EntityBase caster, ConfSkillLevel skill, float radius, int section,
        AOEHitEffectData look = default) =>
        new()
        {
            skillId = skill.ID,
            skillLv = skill.Level,
            casterGid = caster.gid,
            casterCamp = caster.camp,
            skillEventAOE = new SkillEventAOE
            {
                shape = new AreaShape
                {
                    aoeType = SKILL_AOE_TYPE.Circle,
                    minPhaseY = -AreaHeight,
                    maxPhaseY = AreaHeight,
                    maxRadius = radius,
                },
                hitEffect = look,
                ConfigIds = [section],
            },
            fixedLocation = new AOELocation(Entity.position, Entity.forward),
            trigger = Entity,
        };

    /// <summary>
    /// Changes cooldowns by the ratios and times in the arguments, and by those that the bearer's attributes add for each skill.
    /// </summary>
    protected void ChangeCooldowns(int sign, FightAttrId moreRatio, FightAttrId moreTime)
    {
        foreach (var (skillId, ratio, time) in SkillChanges)
        {
            ChangeAttr(FightAttrId.SkillCDAddx, skillId, sign * (ratio + Entity.GetAttrValue(moreRatio, skillId)));
            ChangeAttr(FightAttrId.SkillCDAdd, skillId, sign * (time + Entity.GetAttrValue(moreTime, skillId)));
        }
    }

    /// <summary>Temporary HP belong to the buff that set them last.</summary>
    protected void SetTemporaryHp(int amount)
    {
        Ctrl.TemporaryHpFrom = this;
        ShowTemporaryHp(amount);
    }

    protected void ClearTemporaryHp()
    {
        if (Ctrl.TemporaryHpFrom != this) return;
        Ctrl.TemporaryHpFrom = null;
        ShowTemporaryHp(0);
    }

    private void ShowTemporaryHp(int amount)
    {
        (Fighter.MaxTemporaryHp, Fighter.CurTemporaryHp) = (amount, amount);
        Entity.NotifyAttrChanged();
    }
}
