namespace MORV.EntityExt;

/// <summary>The timeline of a skill: combos, which contain phases, which contain events.</summary>
public sealed class SkillInfo : IJsonRecord
{
    public int skillId;
    public SKILL_DIR_TYPE dirType;
    public List<SkillEventBase> skillEvents = [];

    /// <summary>Adds a combo with its four phases at the end.</summary>
    public void AddCombo()
    {
        var combo = SkillEventBase.InstanceSkillEvent(SKILL_EVENT_TYPE.LogicCombo);
        combo.skillInfo = this;
        foreach (var phase in Enum.GetValues<SKILL_LOGIC_STATE_TYPE>())
        {
            var state = (SkillLogicState)SkillEventBase.InstanceSkillEvent(SKILL_EVENT_TYPE.LogicState);
            (state.logicStateType, state.skillInfo, state.parent) = (phase, this, combo);
            combo.children.Add(state);
        }
        skillEvents.Add(combo);
        combo.CalculateKey();
    }

    /// <summary>The other combos keep their keys.</summary>
    public void DeleteCombo(int index)
    {
        if (index < 0 || index >= skillEvents.Count) return;
        skillEvents[index].skillInfo = null;
        skillEvents.RemoveAt(index);
    }

    public void VisitFields(JsonFields fields)
    {
        fields.Value("id", ref skillId, typeof(ConfigSerDataSkillBase));
        fields.Value("dir", ref dirType);
        fields.List("combos", skillEvents, combo => SkillEventBase.Make(combo, this, null));
    }
}
