namespace MORV.EntityExt;

/// <summary>What one section of a skill's impact does. A section stands for one of the hits in the timeline.</summary>
public readonly record struct ConfSkillArg_Section<T>(int SectionId, T? Arg) where T : class;

public readonly record struct ConfSkillArgs_Section<T>(int SectionId, T[] Args);

public sealed record ConfSkillArg_Attribute(int Id, int SubId, int Value);

public sealed record ConfSkillArg_Buffer(int CampMask, int PowerMask, bool IgnoreGod, int BufferId);

public sealed record ConfSkillArg_Damage(
    int CampMask, int PowerMask, bool IgnoreGod, bool IgnoreBati, int Formula, int FormulaArg1);

public sealed record ConfSkillArg_Settle(int Mode, int Arg1);

public sealed record ConfSkillArg_Compute(string Name, int Value);
