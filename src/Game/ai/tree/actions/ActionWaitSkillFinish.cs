/*
 * Raises the owner's skill ban on entry and takes it back on exit or reset, while Excute waits for
 * the running skill or for the step limit.
 */
namespace BT;

/// <summary>Waits for the end of the running skill, and forbids all other skills meanwhile.</summary>
public sealed class ActionWaitSkillFinish : FrameNode
{
    private bool isBanSkill;
    private AICtrl? _agent;

    /// <summary>
    /// Excute applies the limit only to a positive frame, so -1 waits without one.
    /// </summary>
    public ActionWaitSkillFinish() => frame = -1;

    public void ActionWaitSkillFinishInit(int frame) => this.frame = frame;

    public override void OnEnter(AICtrl agent)
    {
        base.OnEnter(agent);
        _agent = agent;
        BanUseSkill(true);
    }

    public override State Excute(AICtrl agent)
    {
        if (++tick > frame && frame > 0) return State.FAIL;
        return agent.Entity.IsSkillExecuting() ? State.RUNNING : State.SUCCESS;
    }

    public override void OnExit(AICtrl agent) => BanUseSkill(false);

    public override void reset()
    {
        base.reset();
        // Must come before _agent is cleared, because lifting the ban goes through it.
        BanUseSkill(false);
        _agent = null;
    }

    public void BanUseSkill(bool isBan)
    {
        // The agent receives +1 or -1, so repeats must be dropped: OnExit followed by reset sends
        // one -1. This also keeps a reset before the first entry from using the null _agent.
        if (isBanSkill == isBan) return;
        isBanSkill = isBan;
        _agent!.SetBanAllSkill(isBan ? 1 : -1);
    }
}
