namespace MORV.EntityExt;

/// <summary>The skills that the entity may use, and the choice among them.</summary>
public sealed partial class AICtrl
{
    private int _BanAllSkill;
    private List<int>? _BanSkillId;

    private static Dictionary<int, int>.KeyCollection NoSkills { get; } = new Dictionary<int, int>().Keys;

    private Dictionary<int, int>.KeyCollection SkillIds => Entity.entityData.initiativeSkill?.Keys ?? NoSkills;

    /// <summary>Adds to the number of bans on all skills.</summary>
    public void SetBanAllSkill(int dt) => _BanAllSkill += dt;

    public bool IsBanAllSkill() => _BanAllSkill > 0;

    public void SetBanSkill(int id, bool isBan)
    {
        _BanSkillId?.Remove(id);
        if (isBan) (_BanSkillId ??= new List<int>(8)).Add(id);
    }

    public bool IsBanSkill(int id) => _BanSkillId?.Contains(id) ?? false;

    /// <summary>The first skill that can be used on the target now, without rolls; 0 for none.</summary>
    public int GetUseSkill()
    {
        foreach (var id in SkillIds)
        {
            if (IsBarred(id) || Entity.GetSkill(id, true) is not { } skill || skill.baseConfig.IsRoll() || IsBanSkill(id))
                continue;
            if (CheckSwitchSkill(skill) && CheckAttackTarget(skill)
                && Entity.CanUseSkill(skill.skillId, true) == SkillResult.None) return skill.skillId;
        }
        return 0;
    }

    /// <summary>A skill that stays open is used only to open it, not to close it.</summary>
    public bool CheckSwitchSkill(Skill skill) => !skill.IsSwitch || skill.IsClose;

    /// <summary>Whether the distance to the target, or else to the nearest enemy, is within the skill's range.</summary>
    public bool CheckAttackTarget(Skill skill) =>
        FindCurrValidTarget(SeekEverywhere) is { } target
        && IsInBand(target, skill.skillCfg.MinAtkRange, skill.skillCfg.MaxAtkRange);

    public bool CheckUseSkill(int skillId) =>
        Entity.GetSkill(skillId, true) is { } skill
        && CheckSwitchSkill(skill) && CheckAttackTarget(skill) && !IsBanSkill(skillId);

    /// <summary>The first skill that isn't cooling down and whose costs can be paid, at any distance from the target.</summary>
    [NotForScripts]
    public ConfSkillLevel? GetNonCdSkill(bool ignoreRoll, bool ignoreAttack0)
    {
        foreach (var id in SkillIds)
        {
            if (IsBarred(id) || Entity.GetSkill(id, true) is not { isCDing: false } skill) continue;
            if (skill.UseClearing && Entity.ClearingValue <= 0) continue;
            if (skill.IsSwitch && (skill.IsOpen || !skill.HasEnoughCost)) continue;
            if ((ignoreRoll && skill.baseConfig.IsRoll()) || (ignoreAttack0 && skill.IsAttack0)) continue;
            return skill.skillCfg;
        }
        return null;
    }

    [NotForScripts]
    public ConfSkillLevel? GetSkillConf(int skillId) => Entity.GetSkill(skillId, true)?.skillCfg;

    public bool CanUseSkill(int skillId)
    {
        // A skill that replaces an equipped one has no switch of its own.
        var isBarred = IsBarred(skillId) && IsBarred(Entity.SkillCtrl?.GetOriginalSkillId(skillId) ?? skillId);
        return !isBarred && !IsBanSkill(skillId) && Entity.CanUseSkill(skillId, true) == SkillResult.None;
    }

    /// <summary>Whether the range of any skill is shorter than this.</summary>
    public bool CanUseSkillButNotInRange(float maxRange)
    {
        foreach (var id in SkillIds)
        {
            if (IsBarred(id) || IsBanSkill(id)) continue;
            var mapped = Entity.GetMapSkillId(id);
            var level = SkillCfgMgr.Instance.FindSkillCfg(mapped, Entity.GetSkillLevel(mapped, 1));
            if (level is not null && level.MaxAtkRange < maxRange) return true;
        }
        return false;
    }

    /// <summary>For an entity that can walk, the range is always checked.</summary>
    public SkillResult CanAttack(int skillId, bool checkRange) => Entity.CanUseSkill(skillId, checkRange || Entity.CanPath(true));

    /// <summary>Turns to the target and uses a skill on it; true if the skill was accepted.</summary>
    public bool Attack(int skillID)
    {
        EntityBase? target = null;
        if (!Entity.IsRollSkill(skillID))
        {
            target = FindCurrValidTarget(SeekEverywhere);
            if (target is null) return false;
            Entity.RotateByDirection(Entity.position.DirOnXZ(target.position, Entity.forward), 0);
        }
        var result = Entity.UseSkill(skillID, 1, target?.gid ?? 0, null, true);
        if (result == SkillResult.NoTarget) _blackBoard.ExpectSkillId = skillID;
        if (result is not (SkillResult.None or SkillResult.WaitingServer)) return false;
        // The path to the target would carry the caster on, and turn it away.
        Entity.StopPath();
        _blackBoard.ExpectSkillId = 0;
        if (target is not null && _blackBoard.SearchMainTarget == target) _blackBoard.SearchMainTarget = null;
        return true;
    }

    /// <summary>Whether the player has disabled the skill for auto-fight.</summary>
    private bool IsBarred(int skillId) =>
        Entity.entityType == EntityType.Role && !FightMainUI.Instance.CanUseSkillInHang(skillId);
}
