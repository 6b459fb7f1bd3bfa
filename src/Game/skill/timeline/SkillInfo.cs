namespace MORV.EntityExt;

/// <summary>What happens when a skill is cast, and when: combos, in each the phases of a blow, in each the events.</summary>
public sealed class SkillInfo : IJsonRecord
{
    public int skillId;
    public SKILL_DIR_TYPE dirType;
    public List<SkillEventBase> skillEvents = [];

    public void VisitFields(JsonFields fields)
    {
        fields.Value("id", ref skillId);
        fields.Value("dir", ref dirType);
        fields.List("combos", skillEvents, json => SkillEventBase.Read(json, this, null));
    }
}
