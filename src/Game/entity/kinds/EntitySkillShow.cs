namespace MORV.EntityExt;

/// <summary>A hero in a panel who shows a skill.</summary>
public sealed class EntitySkillShow : EntityHero
{
    // Gap: has its birth, its death and a shadow so far, and nothing of its own.
}
