namespace MORV.EntityExt;

/// <summary>The skills of the entity, and the skills that replace others.</summary>
public sealed partial class SkillCtrl
{
    private readonly Dictionary<int, SkillMapData> _SkillMaps = [];

    /// <summary>The skill that replaces this one, or else this one itself; null for an unknown skill.</summary>
    public Skill? GetSkill(int skillId) => _SkillMaps.TryGetValue(skillId, out var map)
        ? GetPrimitiveSkill(map.DestId, map.DestLv) : GetPrimitiveSkill(skillId, 0);

    /// <summary>Creates the skill at its first use, at the given level; 0 stands for the entity's own level.</summary>
    public Skill? GetPrimitiveSkill(int skillId, int skillLv)
    {
        if (_SkillDict.TryGetValue(skillId, out var known)) return known;
        var tables = SkillCfgMgr.Instance;
        var level = skillLv != 0 ? skillLv : Entity.GetSkillLevel(skillId, 1);
        var (info, baseConf) = (tables.GetSkillInfo(skillId), tables.GetSkillBaseCfg(skillId));
        if (info is null || baseConf is null || tables.FindSkillCfg(skillId, level) is not { } levelConf)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[SkillInfo] ({4},{0},{1}) Null({2}, {3}).",
                skillId, skillLv, info is null, info is null || baseConf is null, Entity.gid);
            return null;
        }
        var skill = new Skill(Entity, this, levelConf, baseConf, info);
        _SkillDict.Add(skillId, skill);
        _Skills.Add(skill);
        // After the skill was added, since the listeners look it up.
        skill.ReloadCD();
        return skill;
    }

    public List<EntitySkillData> GetEntitySkillList() =>
        _Skills.ConvertAll(static skill => new EntitySkillData { skillId = skill.skillId, skillLv = skill.skillLv });

    public bool GetSkillCD(int skillId, out float cd)
    {
        cd = GetSkill(skillId) is { isCDing: true } skill ? skill.CD : 0;
        return cd > 0;
    }

    /// <summary>Only a skill that was used or shown can be replaced.</summary>
    public void MapSkill(int sourceId, int destId, int destLv)
    {
        if (!_SkillDict.ContainsKey(sourceId)) return;
        var shown = GetMapSkillId(sourceId);
        if (shown == destId && _SkillMaps.ContainsKey(sourceId)) return;
        var level = Entity.GetSkillLevel(sourceId, 1);
        _SkillMaps[sourceId] = new SkillMapData(sourceId, level, destId, destLv > 0 ? destLv : level);
        OnChangedSkillMap(shown, destId);
    }

    public void RemoveMap(int sourceId)
    {
        if (_SkillMaps.Remove(sourceId, out var map)) OnChangedSkillMap(map.DestId, sourceId);
    }

    /// <summary>
    /// The skill that replaces the given one, and, in `GetOriginalSkillId`, the skill that the given one replaces.
    /// </summary>
    public int GetMapSkillId(int id) => _SkillMaps.TryGetValue(id, out var map) ? map.DestId : id;

    public int GetOriginalSkillId(int skillId)
    {
        foreach (var map in _SkillMaps.Values)
            if (map.DestId == skillId) return map.SourceId;
        return skillId;
    }

    /// <summary>Computes all cooldowns from the attributes again.</summary>
    public void ReloadCD()
    {
        // By index, since a listener may add a skill.
        for (var i = 0; i < _Skills.Count; i++) _Skills[i].ReloadCD();
    }

    public void ReloadCD(int skillId) => _SkillDict.GetValueOrDefault(skillId)?.ReloadCD();

    public void ChangeCD(int skillId, int ratioValue, int fixedValue) =>
        GetPrimitiveSkill(skillId, 0)?.ChangeCD(ratioValue, fixedValue);

    /// <summary>Runs all events of one type now, whatever their time in the timeline.</summary>
    [NotForScripts]
    public void DoSkillEventType(int skillId, int comboIndex, SKILL_LOGIC_STATE_TYPE stateType, SKILL_EVENT_TYPE eventType) =>
        GetPrimitiveSkill(skillId, 0)?.DoSkillEventType(comboIndex, stateType, eventType);

    private void OnChangedSkillMap(int sourceId, int destId)
    {
        if (IsOwnHero) CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_SKILL_BY_ROLE, sourceId, destId);
    }

    private readonly record struct SkillMapData(int SourceId, int SourceLv, int DestId, int DestLv);
}
