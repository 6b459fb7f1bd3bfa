namespace MORV.EntityExt;

/// <summary>A skill that an entity has.</summary>
[ForScripts]
public struct EntitySkillData
{
    public int skillId;
    public int skillLv;
}
