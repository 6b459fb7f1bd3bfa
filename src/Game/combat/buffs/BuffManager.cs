namespace MORV.EntityExt;

/// <summary>
/// The tables of buffs, and the pool that buffs come from. The tables are read once, on a worker, before the first fight.
/// </summary>
public sealed class BuffManager : Singleton<BuffManager>
{
    private static readonly bool resets = GameReset.Join(static () => tables = null);

    // Volatile, so that a thread that sees the tables sees them whole.
    private static volatile Tables? tables;

    private readonly BuffPool _pool = new();

    public static bool Initialized => tables is not null;

    public static void Initialize()
    {
        if (Initialized) return;
        var levels = ConfigHelper<ConfigSerDataSkillBuff>.ToDict(static row => row.ID, autoRelease: true);
        tables = new Tables(levels, ConfigHelper<ConfigSerDataSkillBuffBase>.ToDict(static row => row.ID, autoRelease: true));
        ConfigManager.Instance.RemoveConfigText("SkillBuff");
        ConfigManager.Instance.RemoveConfigText("SkillBuffBase");
    }

    public ConfigSerDataSkillBuff? GetSkillBuff(int levelId) => tables?.Levels.GetValueOrDefault(levelId);

    public ConfigSerDataSkillBuffBase? GetBaseConf(int baseId) => tables?.Buffs.GetValueOrDefault(baseId);

    public ConfigSerDataSkillBuffBase? GetBaseConfByLevelId(int levelId) => GetBaseConf(BuffHelper.ToBaseId(levelId));

    /// <summary>Null for a kind without a class.</summary>
    public BuffBase? Create(ConfigSerDataSkillBuffBase baseConf) => Create((BuffTypeEnum)baseConf.State);

    public BuffBase? Create(BuffTypeEnum kind) => _pool.New((int)kind);

    public void Reclaim(BuffBase buff) => _pool.Delete(buff);

    public void ReleasePool() => _pool.Recycle(force: true);

    /// <summary>Makes a buff from the server's message; null without a valid row or with too few numbers.</summary>
    public BuffData? CreateBuffData(p_buff buff) =>
        CreateBuffData(buff.buff_id, buff.from_gid, BuffHelper.ToLevelId(buff.buff_type, buff.level), buff.param_int);

    public BuffData? CreateBuffData(int gid, long from_gid, int buffId, int[]? params_int)
    {
        var data = new BuffData { GId = gid, AttackGId = from_gid, IsServerCtrl = true };
        if (GetSkillBuff(buffId) is { } level && GetBaseConfByLevelId(buffId) is { } buff)
        {
            (data.Conf, data.BaseConf) = (level, buff);
            if (Read(data, params_int ?? [])) return data;
        }
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "服务器状态{0}无效: {1} [{2}]",
            gid, buffId, string.Join(",", params_int ?? []));
        return null;
    }

    /// <summary>Some kinds need numbers from the server besides their row; false when these are missing.</summary>
    private static bool Read(BuffData data, int[] numbers)
    {
        switch ((BuffTypeEnum)data.BaseConf.State)
        {
            case BuffTypeEnum.BulletPullMonsters:
                data.ExtraArgs = [numbers];
                return numbers.Length >= 2;
            case BuffTypeEnum.Skill_WuJianLianYu:
                if (numbers is not [var skillId, var level, ..] || SkillCfgMgr.Instance.GetSkillBaseCfg(skillId) is not { } skill
                    || level < 1 || level > skill.Levels.Length) return false;
                data.Skill = skill.Levels[level - 1];
                return true;
            case BuffTypeEnum.HitBack:
                if (numbers is not [var a, var b, var c, var d, var e, var x, var z, ..]) return false;
                data.Args = [0, 0, 0, a, b, c, d];
                data.ExtraArgs = [e, new Vector3(x, 0, z) / Constants.UnitOfDistance];
                return true;
            default: return true;
        }
    }

    private sealed record Tables(Dictionary<int, ConfigSerDataSkillBuff> Levels,
        Dictionary<int, ConfigSerDataSkillBuffBase> Buffs);
}
