namespace MORV.EntityExt;

/// <summary>The tables and timelines of all skills. They are read once, on a worker, before the first fight.</summary>
public sealed class SkillCfgMgr : Singleton<SkillCfgMgr>
{
    // Gap: the tables are read.

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;

    public ConfSkillBase? GetSkillBaseCfg(int id) => null;

    /// <summary>Level 1 is the lowest.</summary>
    public ConfSkillLevel? GetSkillCfg(int id, int level) => null;

    /// <summary>What a skill needs loaded before the fight.</summary>
    public ConfigSerDataSkillInfo? GetConfSkillInfo(int skillId) => null;

    public SkillInfo? GetSkillInfo(int skillId) => null;

    public SKILL_DIR_TYPE GetSkillDirType(int skillId) => default;
}
