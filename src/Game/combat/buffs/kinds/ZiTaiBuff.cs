/*
 * Lowers maximum MP while active and builds up a damage bonus while the bearer rests. `OnUpdate`
 * compares movement with that of the previous update: setting off drops the bonus, stopping starts
 * a new interval, and each interval at rest raises the bonus by a step.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Takes a share of the bearer's MP, and strengthens one skill step by step while the bearer stands still.</summary>
[BuffKind(BuffTypeEnum.Skill_ZiTai)]
public sealed class ZiTaiBuff : BuffBase
{
    private int _ReduceMagic;
    private int _RaiseDmgCount;
    private float _RaiseDmgTimer;
    private bool _IsPrevMoveing;

    protected override int LeastArgs => 2;

    private float Interval => Entity.GetAttrValue(FightAttrId.SkillNoMoveDmgAddInterval) / Constants.UnitOfTime;

    protected override void OnActive()
    {
        (_RaiseDmgCount, _RaiseDmgTimer, _IsPrevMoveing) = (0, 0, false);
        // Stored because the maximum is lower by the end, when the same share would give back too
        // little.
        _ReduceMagic = FightMath.ExactShare(Entity.MaxMp, GetArgs(0));
        ChangeMaxMp(-_ReduceMagic);
    }

    protected override void OnDeActive() => ChangeMaxMp(_ReduceMagic);

    protected override void OnUpdate(float deltaTime)
    {
        var isMoving = Entity.isMoving || Entity.isPathing;
        if (isMoving != _IsPrevMoveing)
        {
            _IsPrevMoveing = isMoving;
            _RaiseDmgTimer = Interval;
            if (isMoving)
            {
                _RaiseDmgCount = 0;
                TakeBack();
            }
        }
        // The timer starts at 0, so a bearer at rest from the beginning gets the first step
        // without waiting.
        if (isMoving || (_RaiseDmgTimer -= deltaTime) > 0) return;
        _RaiseDmgTimer = Interval;
        var step = Entity.GetAttrValue(FightAttrId.SkillNoMoveDmgAddPro);
        if (_RaiseDmgTimer <= 0 || step <= 0) return;
        var most = GetArgs(2, 0);
        var raised = step * ++_RaiseDmgCount;
        // The new bonus replaces the old one: with a step of 100 the third gives 300, not 600 in
        // total.
        TakeBack();
        ChangeAttr(FightAttrId.SkillDmgAddx, GetArgs(1), most > 0 ? Math.Min(raised, most) : raised);
    }

    /// <summary>Changes the maximum, and the present MP in proportion.</summary>
    private void ChangeMaxMp(int change)
    {
        if (Fighter.mData is not { } fight) return;
        // Read before `Magic` changes, as the proportion needs the old maximum: 100 of 200 MP with
        // a change of -50 becomes 75.
        var (before, current) = (fight.MaxMp, fight.CurMp);
        fight.Attr.Magic += change;
        if (before > 0) Entity.SetCurrMpValue(current + FightMath.Cut((float)change / before * current));
    }
}
