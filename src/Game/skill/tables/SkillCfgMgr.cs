namespace MORV.EntityExt;

/// <summary>
/// The tables and timelines of all skills. They are read once, on a worker, before the first fight; until then there are none.
/// </summary>
public sealed class SkillCfgMgr : Singleton<SkillCfgMgr>
{
    private const string Timelines = "SkillInfoConfig";
    private static readonly string[] Texts = ["SkillBase", "Skill", "SkillInfo", Timelines];
    private static readonly bool resets = GameReset.Join(static () => tables = null);

    // Volatile, so that a thread that sees the tables sees them whole.
    private static volatile Tables? tables;

    public static bool Initialized => tables is not null;

    public static void Initialize()
    {
        if (Initialized) return;
        // The rows stay loaded: buttons and preloads read the same tables.
        var skills = new ConfigSerCsv<ConfigSerDataSkillBase>("SkillBase", true);
        var levels = new ConfigSerCsv<ConfigSerDataSkill>("Skill", true);
        var needs = new ConfigSerCsv<ConfigSerDataSkillInfo>("SkillInfo", true);
        tables = new Tables(
            new SkillTableReader().Read(skills, levels), needs.ToDictionary(static row => row.ID), ReadTimelines());
        foreach (var name in Texts) ConfigManager.Instance.RemoveConfigText(name);
    }

    public ConfSkillBase? GetSkillBaseCfg(int id) => tables?.Skills.GetValueOrDefault(id);

    /// <summary>Level 1 is the lowest. A level that the skill lacks is an error.</summary>
    public ConfSkillLevel? GetSkillCfg(int id, int level) => GetSkillBaseCfg(id) is null ? null
        : FindSkillCfg(id, level) ?? throw new ArgumentOutOfRangeException(nameof(level), $"Id:{id}, Level:{level}");

    /// <summary>For levels that the server or a script names: null for a level that the skill lacks.</summary>
    public ConfSkillLevel? FindSkillCfg(int id, int level) =>
        GetSkillBaseCfg(id) is { } skill && level >= 1 && level <= skill.Levels.Length ? skill.Levels[level - 1] : null;

    /// <summary>The assets that must be loaded for a skill before the fight.</summary>
    public ConfigSerDataSkillInfo? GetConfSkillInfo(int skillId) => tables?.Needs.GetValueOrDefault(skillId);

    public SkillInfo? GetSkillInfo(int skillId) => tables?.Timelines.GetValueOrDefault(skillId);

    public SKILL_DIR_TYPE GetSkillDirType(int skillId) =>
        tables is null ? throw new InvalidOperationException("技能配置未初始化: " + skillId)
            : GetSkillInfo(skillId)?.dirType ?? default;

    /// <summary>
    /// A timeline that cannot be read, or has the id of an earlier one, is skipped with an error; other skills aren't affected.
    /// </summary>
    private static Dictionary<int, SkillInfo> ReadTimelines()
    {
        var timelines = new Dictionary<int, SkillInfo>();
        foreach (var json in new JsonNode(Json.Deserialize(ConfigManager.Instance.GetConfigText(Timelines))).toList())
        {
            var info = new SkillInfo();
            try
            {
                info.FromJsonNode(json);
                timelines.Add(info.skillId, info);
            }
            catch (Exception fault)
            {
                GameLogManager.Instance.LogErrorFormat(
                    GameLogDefine.Default, "[SkillInfoConfig] {0}: {1}", info.skillId, fault.Message);
            }
        }
        return timelines;
    }

    private sealed record Tables(
        Dictionary<int, ConfSkillBase> Skills,
        Dictionary<int, ConfigSerDataSkillInfo> Needs,
        Dictionary<int, SkillInfo> Timelines);
}
