namespace MORV.EntityExt;

/// <summary>The tables of buffs, and the pool that buffs come from.</summary>
public sealed class BuffManager : Singleton<BuffManager>
{
    // Gap: the tables are read, and buffs are made and reused.

    /// <summary>A level's id is its buff's id × 1000 + the level.</summary>
    private const int LevelsOfBuff = 1000;

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;

    public ConfigSerDataSkillBuff? GetSkillBuff(int levelId) => null;

    public ConfigSerDataSkillBuffBase? GetBaseConf(int baseId) => null;

    public ConfigSerDataSkillBuffBase? GetBaseConfByLevelId(int levelId) => GetBaseConf(levelId / LevelsOfBuff);

    /// <summary>Null for a kind that nobody wrote.</summary>
    public BuffBase? Create(ConfigSerDataSkillBuffBase baseConf) => null;

    public void Reclaim(BuffBase buff) { }

    public BuffData? CreateBuffData(p_buff buff) => null;

    public BuffData? CreateBuffData(int gid, long from_gid, int buffId, int[]? params_int) => null;
}
