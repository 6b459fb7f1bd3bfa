namespace MORV.EntityExt.Buffers;

/// <summary>Repeats the effect of a formula that a hit triggered, or applies the sum of all repetitions at once.</summary>
[BuffKind(BuffTypeEnum.Settle)]
public sealed class SettleBuff : LocalBuff
{
    private const int MODE_IMM_CLOSING = 1;
    private const float LeastInterval = 0.001f;

    private ConfigSerDataFightFormula _Formula = null!;
    private int _Effect;
    private int Mode;
    private float _Interval;
    private float _Timer;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config)
    {
        if (IsServerCtrl) return;
        var result = data.FormulaResult ?? throw new ArgumentException("A result of a formula is needed.", "data.FormulaResult");
        (Mode, _Formula, _Effect) = (GetArgs(0, 0), result.Config, result.Effect);
        SetLifetime(result.Time / Constants.UnitOfTime);
        // The timer starts full, so that the first repetition comes at once. Without an interval there is none.
        _Interval = _Timer = result.Freq > 0 ? result.Freq / Constants.UnitOfTime : float.MaxValue;
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (Mode == MODE_IMM_CLOSING)
        {
            Close();
            SetInterrupt();
            return;
        }
        _Timer += deltaTime;
        if (_Timer <= _Interval) return;
        _Timer = 0;
        ComputeProcesser.ImmediatelySettle(_Formula, Entity, Entity, _Effect);
    }

    private void Close()
    {
        if (GetArgsLength() < 3 || Caster is not { } caster) return;
        var ratio = caster.GetAttrValue(GetArgs(1)) / Constants.UnitOfPercent;
        var total = caster.GetAttrValue(GetArgs(2))
            + FightMath.Cut(ratio * (LifeTime / Math.Max(LeastInterval, _Interval) * _Effect));
        if (total != 0 && Math.Sign(total) * Math.Sign(_Effect) >= 0)
            ComputeProcesser.ImmediatelySettle(_Formula, Entity, Entity, total);
    }
}
