namespace MORV.EntityExt;

/// <summary>An entity's skills: which it has, which runs, and what the running one forbids.</summary>
public sealed partial class SkillCtrl : EntityCtrlBase
{
    // Gap: skills run, cool down and hit.

    /// <summary>Hits in a row, as the fight panel counts them.</summary>
    public int comboCounter
    {
        get => Entity.Charactor.curContHit;
        set => Entity.Charactor.curContHit = value;
    }

    /// <summary>How many the last blow hit.</summary>
    public int lastHitNum => 0;

    /// <summary>How often the running cast was played again.</summary>
    public int AgainCounter => 0;

    /// <summary>Whom the running cast is meant for.</summary>
    public AttackTarget? Target => null;

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    public SkillResult CanUseSkill(int skillId, bool checkRange) => SkillResult.Null;

    /// <summary>Doesn't check again what <see cref="CanUseSkill"/> has checked.</summary>
    [NotForScripts]
    public SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, bool lockTarget) => SkillResult.Null;

    /// <summary>A cast that the server tells of.</summary>
    [NotForScripts]
    public void SyncUseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, int comboIndex) { }

    public void SyncUseSkillFailure(int skillId, int skillLv, SkillResult reason) { }

    [NotForScripts]
    public void ImmediateUseSkill(Skill skill, bool forceAuto, int comboIndex) { }

    /// <summary>Ends the running cast if it resists less than this; true when it did.</summary>
    public bool Break(int breakValue, bool force) => false;

    public void OnDie() { }

    public void InitPassiveSkills() { }

    /// <summary>The skill that stands for this one now; null for none.</summary>
    public Skill? GetSkill(int skillId) => GetPrimitiveSkill(GetMapSkillId(skillId), 0);

    public Skill? GetPrimitiveSkill(int skillId, int skillLv) => null;

    public Skill? GetCurrentSkill() => null;

    public List<EntitySkillData> GetEntitySkillList() => [];

    public bool GetSkillCD(int skillId, out float cd)
    {
        cd = 0;
        return false;
    }

    public void MapSkill(int sourceId, int destId, int destLv) { }

    public void RemoveMap(int sourceId) { }

    /// <summary>What stands for a skill now, and what a skill stands for.</summary>
    public int GetMapSkillId(int id) => id;

    public int GetOriginalSkillId(int skillId) => skillId;

    public bool IsExecuting() => false;

    public bool CanMove() => true;

    public bool CanRotate() => true;

    /// <summary>Takes the lengths of cooldowns from the attributes again.</summary>
    public void ReloadCD() { }

    public void ReloadCD(int skillId) { }

    public void ChangeCD(int skillId, int ratioValue, int fixedValue) { }

    [NotForScripts]
    public void OnHitAfter(ComputeContext context) { }

    [NotForScripts]
    public void OnHitAfter(List<EntityBase> entities) { }

    /// <summary>Runs the events of one kind at once.</summary>
    [NotForScripts]
    public void DoSkillEventType(int skillId, int comboIndex, SKILL_LOGIC_STATE_TYPE stateType, SKILL_EVENT_TYPE eventType) { }
}
