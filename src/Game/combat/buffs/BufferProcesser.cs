namespace MORV.EntityExt;

/// <summary>Gives buffs. The methods return the buff that was attached, or null.</summary>
public static class BufferProcesser
{
    private const int SystemSkill = 1;

    /// <summary>Gives a buff if the draw by its chance succeeds.</summary>
    /// <param name="duration">Milliseconds; 0 for the table's time.</param>
    public static BuffData? AddBuffer(EntityBase? atk, ConfSkillLevel? skill, EntityBase? def, int levelId, int duration)
    {
        if (def is null || Make(atk, levelId, skill) is not { } data
            || !ComputePipeline.PreConditionBuffer(atk, skill, def, data.BaseConf, data.Conf, 0, -1)) return null;
        data.Duration = duration;
        def.AttackBuffer(atk, data);
        return data;
    }

    /// <summary>Gives a copy of a buff, without a draw by its chance.</summary>
    public static BuffData? AddBuffer(EntityBase? atk, EntityBase? def, BuffData? copyData)
    {
        if (atk is null || def is null || copyData is null) return null;
        var copy = copyData.Clone();
        def.AttackBuffer(atk, copy);
        return copy;
    }

    /// <summary>Gives an entity a buff that counts `count` times.</summary>
    public static BuffData? AddBufferToSelf(EntityBase self, int levelId, int count)
    {
        if (count <= 0 || Make(self, levelId, SkillCfgMgr.Instance.GetSkillCfg(SystemSkill, 1)) is not { } data) return null;
        data.OverlayCount = count;
        self.AttackBuffer(self, data);
        return data;
    }

    /// <summary>Gives an entity the buffs of a passive skill.</summary>
    public static void InitializePassiveSkillBuff(EntityBase self, int skillId, int skillLv)
    {
        if (SkillCfgMgr.Instance.FindSkillCfg(skillId, skillLv) is not { } skill)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[SkillInfo] ({2},{0},{1}) Null.",
                skillId, skillLv, self.gid);
            return;
        }
        foreach (var section in skill.BuffAdd ?? [])
        {
            foreach (var buff in section.Args)
            {
                if (Make(self, buff.BufferId, skill) is not { } data) continue;
                (data.IsServerCtrl, data.Duration) = (self.isNeedSync, int.MaxValue);
                self.AttackBuffer(self, data);
            }
        }
    }

    /// <summary>Gives the buffs that a full group turns into.</summary>
    public static void Upgrade(EntityBase? atk, EntityBase def, BuffData booster)
    {
        var upgrades = booster.BaseConf.AddBuff
            ?? throw new ArgumentException("The buff has no other buffs to turn into.", "booster.AddBuff");
        foreach (var levelId in upgrades) AddBuffer(atk, booster.Skill, def, levelId, 0);
    }

    private static BuffData? Make(EntityBase? atk, int levelId, ConfSkillLevel? skill)
    {
        var tables = BuffManager.Instance;
        return tables.GetSkillBuff(levelId) is { } level && tables.GetBaseConfByLevelId(levelId) is { } buff
            ? new BuffData { AttackGId = atk?.gid ?? 0, Conf = level, BaseConf = buff, Skill = skill } : null;
    }
}
