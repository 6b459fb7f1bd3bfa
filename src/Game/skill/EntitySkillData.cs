/*
 * Pairs a skill's id with its level as plain values.
 */
namespace MORV.EntityExt;

[ForScripts]
public struct EntitySkillData
{
    public int skillId;
    public int skillLv;
}
