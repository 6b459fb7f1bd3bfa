namespace GameData;

/// <summary>Tables whose names are used in several places.</summary>
public static class ConfigTabName
{
    public const string SKILL = "Skill";
    public const string SKILL_BASE = "SkillBase";
    public const string SKILL_BUFF = "SkillBuff";
    public const string MISC = "MiscConfig";
    public const string SKILL_INFO = "SkillInfo";
}
