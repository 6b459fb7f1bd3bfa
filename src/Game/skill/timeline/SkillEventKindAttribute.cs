namespace MORV.EntityExt;

/// <summary>The number that a timeline's text gives to a class of events. What the class does stands in <see cref="SkillActions"/>.</summary>
public sealed class SkillEventKindAttribute(SKILL_EVENT_TYPE type) : KindAttribute((int)type);
