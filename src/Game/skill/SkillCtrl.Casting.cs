namespace MORV.EntityExt;

/// <summary>The way from a request to use a skill to its cast.</summary>
public sealed partial class SkillCtrl
{
    /// <summary>How long a cast waits for the server's answer.</summary>
    private const float SENDED_TIMEOUT = 5;

    /// <summary>The server sends one number for both: repetitions of the cast × 1000 + the combo.</summary>
    private const int AgainUnit = 1000;
    private const float SightHeight = 5;
    private const int FaceNearestToFront = 1;

    /// <summary>The possible targets of the skill that is being checked. Valid only during that check.</summary>
    private static readonly List<EntityTargetData> Candidates = [];

    private bool _SendedUseSkill;
    private float _SendedTick;

    public SkillResult CanUseSkill(int skillId, bool checkRange)
    {
        if (_SendedUseSkill) return SkillResult.WaitingServer;
        if (GetSkill(skillId) is not { } skill) return SkillResult.Null;
        if (skill.UseNum < 1) return SkillResult.NoUseNum;
        if (_ExecutingSkill is { isExecuting: true, IsSwitch: false } running)
        {
            if (running == skill && !running.waitComboLink) return SkillResult.WaitingCombo;
            if (running != skill && running.currentLogicValue >= skill.comboLogicValue) return SkillResult.CannotBreak;
        }
        if (skill.IsSwitch && skill.IsOpen) return skill.isCDing ? SkillResult.CDing : SkillResult.None;
        // A chain can be continued during its cooldown.
        if (skill.isCDing && (!skill.hasNextCombo || skill.isFinish)) return SkillResult.CDing;
        if (ComboToStart(skill) == 0)
        {
            var lack = skill.FindMissingResource();
            if (lack != SkillResult.None) return lack;
        }
        if (skill.NeedCheckRange && !skill.HasTargetInRange) return SkillResult.NoTarget;
        if (!checkRange || skill.baseConfig.IsRoll()) return SkillResult.None;
        return FindEnemy(skill, lockRange: 0) ? SkillResult.None : SkillResult.NoTarget;
    }

    /// <summary>Uses a skill without the checks of <see cref="CanUseSkill"/>.</summary>
    [NotForScripts]
    public SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, bool lockTarget)
    {
        if (GetSkill(skillId) is not { } skill) return SkillResult.Null;
        var comboIndex = ComboToStart(skill);
        FindEnemy(skill, IsOwnHero ? skill.baseConfig.LockRange : 0);
        _AttackTarget.SetTarget(targetId, targetPos, Candidates);
        var facing = FacingOf(skill, lockTarget);
        _AttackTarget.ForgetList();
        if (Entity.isNeedSync)
        {
            SendUseSkill(skillId, skill.skillLv, targetId, targetPos, forceAuto, comboIndex, facing);
            return SkillResult.WaitingServer;
        }
        CalcAgainCount(skill);
        Entity.forward = facing;
        ImmediateUseSkill(skill, forceAuto, comboIndex);
        Entity.OnUseSkill(skill.skillId, skill.skillLv, targetId);
        return SkillResult.None;
    }

    /// <summary>Starts a cast that the server reports.</summary>
    [NotForScripts]
    public void SyncUseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, int comboIndex)
    {
        _SendedUseSkill = false;
        _AttackTarget.SetTarget(targetId, targetPos, null);
        if (GetPrimitiveSkill(skillId, skillLv) is not { } skill) return;
        var combo = comboIndex % AgainUnit;
        (_againCounterMax, AgainCounter) = (comboIndex / AgainUnit, 0);
        if (skill.VerifyComboIndex(combo)) ImmediateUseSkill(skill, forceAuto, combo);
        else GameLogManager.Instance.LogErrorFormat(
            GameLogDefine.Default, "[SyncUseSkill] Id:{0}, Lv:{1} ComboIndex: {2}, {3}, {4}",
            skillId, skillLv, comboIndex, combo, _againCounterMax);
    }

    public void SyncUseSkillFailure(int skillId, int skillLv, SkillResult reason) => _SendedUseSkill = false;

    [NotForScripts]
    public void ImmediateUseSkill(Skill skill, bool forceAuto, int comboIndex)
    {
        if (_ExecutingSkill != skill)
        {
            if (_ExecutingSkill is { IsSwitch: false } running) running.Pause();
            _ExecutingSkill = skill;
        }
        else if (skill.waitComboLink)
        {
            skill.Pause();
        }
        lastHitNum = 0;
        if (!skill.IsSwitch)
        {
            skill.UseSkill(forceAuto, comboIndex, again: false);
        }
        else if (comboIndex == 1)
        {
            var isTired = skill.IsTiredOver;
            skill.CloseSkill(isTired, runNode: true);
            if (isTired) Entity.ResetTired();
        }
        else
        {
            skill.OpenSkill();
        }
        // An entity that only shows skills in a panel pays no costs.
        if (comboIndex == 0 && Entity.IsLocal && Entity is not EntitySkillShow) PayFor(skill);
    }

    /// <summary>
    /// The combo to start. After the last combo, and when the running one would only repeat, the chain
    /// starts over and costs again.
    /// </summary>
    private int ComboToStart(Skill skill)
    {
        var next = skill.nextComboIndex;
        var isRunning = skill.waitComboLink || skill == _ExecutingSkill;
        return isRunning && !skill.IsSwitch && next == skill.comboIndex ? 0 : next;
    }

    private void PayFor(Skill skill)
    {
        if (skill.CostTired is > 0 and var tired) Entity.IncreaseTired(tired);
        if (skill.CostMP is > 0 and var mp) Entity.ChangeMp(-mp);
        if (skill.CostHP is > 0 and var hp) Entity.SetHp(-hp, isMakeDead: true);
        if (skill.CostArmor is > 0 and var armor) Entity.SetArmor(-armor);
    }

    private void SendUseSkill(
        int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto, int comboIndex, Vector3 facing)
    {
        (_SendedUseSkill, _SendedTick) = (true, SENDED_TIMEOUT);
        ScenesManager.Instance.TOSEntityUseSkill(
            Entity.gid, skillId, skillLv, targetId, targetPos, forceAuto, comboIndex, Entity.position, facing);
    }

    /// <summary>
    /// The own hero turns to the target that is nearest to its facing, other entities turn as their skill says.
    /// </summary>
    private Vector3 FacingOf(Skill skill, bool lockTarget)
    {
        var facing = Entity.forward;
        if (Entity.isServerCtrl || !lockTarget) return facing;
        var wanted = IsOwnHero ? _AttackTarget.GetDir(SKILL_DIR_TYPE.CasterToTarget, FaceNearestToFront)
            : _AttackTarget.GetDir(skill.skillInfo.dirType, skill.baseConfig.FaceType);
        return wanted.LengthSquared() > 0 ? wanted : facing;
    }

    /// <summary>
    /// Collects the entities that the skill may aim at, within the given range, or with 0 within the skill's own range.
    /// </summary>
    private bool FindEnemy(Skill skill, int lockRange)
    {
        Candidates.Clear();
        if (lockRange < 0) return false;
        var conf = skill.skillCfg;
        EntityManager.Instance.GetEntityListInCircle(
            Candidates, Entity.gid, Entity.camp, Entity.position, 0, lockRange >= 1 ? lockRange : conf.MaxAtkRange,
            -SightHeight, SightHeight, conf.Focus, Constants.AttackableEntityTypeMask);
        Candidates.RemoveAll(static target => !target.entity.canBeAttack);
        return Candidates.Count > 0;
    }

    /// <summary>Draws how often the cast will be repeated.</summary>
    private void CalcAgainCount(Skill skill)
    {
        (AgainCounter, _againCounterMax) = (0, 0);
        if (!Entity.IsLocal || skill.IsSwitch || skill.comboIndex != 0) return;
        var tries = skill.AttrOfAll(FightAttrId.SkillxPlayAgainTime);
        var odds = skill.AttrOfAll(FightAttrId.SkillxPlayAgainOdd);
        for (var i = 0; i < tries; i++)
            if (odds >= RandomSource.Range(0, Constants.UnitOfPercent)) _againCounterMax++;
    }
}
