namespace MORV.EntityExt;

/// <summary>
/// The number of a class of events in the text of a timeline. <see cref="SkillActions"/> holds what the events do.
/// </summary>
public sealed class SkillEventKindAttribute(SKILL_EVENT_TYPE type) : KindAttribute((int)type);
