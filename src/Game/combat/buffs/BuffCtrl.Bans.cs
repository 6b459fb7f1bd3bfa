namespace MORV.EntityExt;

/// <summary>What buffs forbid. Each ban is counted, so the end of one buff leaves the bans of others.</summary>
public sealed partial class BuffCtrl
{
    /// <summary>Stands for all skills in place of a skill's id.</summary>
    internal const int AllSkills = 0;

    private readonly Dictionary<int, int> skillIdBan = [];
    private int _banMoveRef;
    private int _banRotaRef;

    /// <summary>While this isn't 0, no harmful buff can be added.</summary>
    private int _banUnBenefitRef;

    public bool CanMove() => _banMoveRef == 0
        && Entity.Charactor is { mConstraint: 0, mHypnosis: 0, mPetrify: 0, mDizzy: 0, mFreeze: 0 };

    public bool CanRotate() => _banRotaRef == 0 && Entity.Charactor is { mHypnosis: 0, mDizzy: 0, mPetrify: 0, mFreeze: 0 };

    public bool CanUseSkill(int skillId) =>
        Entity.Charactor is { mDisarm: 0, mHypnosis: 0, mPetrify: 0, mSilence: 0, mDizzy: 0, mFreeze: 0 }
        && skillIdBan.GetValueOrDefault(skillId) == 0 && skillIdBan.GetValueOrDefault(AllSkills) == 0;

    /// <summary>Forbids a skill, or all skills with id 0; a negative count lifts the ban.</summary>
    public void IncBanSkill(int skillId, int count) => skillIdBan[skillId] = skillIdBan.GetValueOrDefault(skillId) + count;

    public void IncBanRef(int refMove, int refRota)
    {
        var stops = refMove > 0 && _banMoveRef == 0;
        _banMoveRef += refMove;
        _banRotaRef += refRota;
        if (!stops) return;
        // Last, since scripts may start the next path at the end of the old one.
        Entity.StopMove();
        Entity.StopPath();
    }

    public void IncBanUnBenefitRef(int value) => _banUnBenefitRef += value;
}
