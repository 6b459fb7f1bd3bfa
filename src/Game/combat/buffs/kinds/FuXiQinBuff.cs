/*
 * Arguments 0 and 1 set the trigger and the owner for the base class. `DoJudge` tells whether the
 * next round may begin, and `Execute` then grants up to argument 4 buffs, picked by `Choose`.
 * Argument 3 selects the wait between rounds. For that wait `Execute` leaves the granted data in
 * `_Buffs` or the time in `_PrevTime`, which the next `DoJudge` reads.
 */
namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>
/// Gives some of its buffs at a time, in turn or at random. The next ones come at once, after the end of these, or after a time.
/// </summary>
[BuffKind(BuffTypeEnum.Talisman_FuXiQin)]
public sealed class FuXiQinBuff : ShiJiChuFaBaseBuff
{
    private const int BUFFER_START_INDEX = 5;
    private const int BUFFER_STEP = 2;

    private readonly List<BuffData> _Buffs = [];
    private int _CurIndex;
    private float _PrevTime;

    protected override int LeastArgs => 5;

    private enum TriggerMode
    {
        Sequence,
        Random,
    }

    /// <summary>Any number from `GreaterTime` on is a time in milliseconds.</summary>
    private enum NextTimeType
    {
        None,
        Finished,
        GreaterTime = 100,
    }

    /// <summary>
    /// The entries are pairs that follow the five fixed arguments. Nine arguments make (9 - 5) / 2
    /// = 2 entries, at 5 and 7; an odd last argument is ignored.
    /// </summary>
    private int BuffCount => (GetArgsLength() - BUFFER_START_INDEX) / BUFFER_STEP;

    private int NextTime => GetArgs(3);

    public override void Dispose()
    {
        base.Dispose();
        (_CurIndex, _PrevTime) = (0, 0);
        _Buffs.Clear();
    }

    protected override void OnInitialzeArgs() => (Type, Owner) = ((TriggerType)GetArgs(0), (OwnerType)GetArgs(1));

    protected override bool DoJudge()
    {
        if (NextTime == (int)NextTimeType.Finished)
        {
            // One granted buff that is still on holds back the whole next round.
            if (_Buffs.Exists(IsOn)) return false;
            _Buffs.Clear();
        }
        else if (NextTime >= (int)NextTimeType.GreaterTime && _PrevTime != 0
            && FightManager.Instance.PassTime < _PrevTime + NextTime / Constants.UnitOfTime)
        {
            // After a grant at 10 with a wait of 3 seconds, rounds are refused until `PassTime`
            // reaches 13. A `_PrevTime` of 0 means that no wait is running.
            return false;
        }
        // `Choose` divides by `BuffCount`, so a round mustn't start without entries.
        return BuffCount > 0;
    }

    protected override void Execute(ComputeContext? context, EntityBase owner)
    {
        // `IsEnabled` is asked before each grant, so the round stops as soon as the buff is
        // disabled.
        for (var i = 0; i < GetArgs(4) && IsEnabled; i++)
        {
            if (Choose() is not { } entry) return;
            var place = BUFFER_START_INDEX + entry * BUFFER_STEP;
            // A failed grant still uses up one of the round's tries, and in sequence its entry's
            // turn.
            if (Grant(owner, GetArgs(place), GetArgs(place + 1)) is not { } given) continue;
            if (NextTime == (int)NextTimeType.Finished) _Buffs.Add(given);
            else if (NextTime >= (int)NextTimeType.GreaterTime && IsOn(given)) _PrevTime = FightManager.Instance.PassTime;
        }
    }

    /// <summary>
    /// `DeActive` counts as on, so such a buff still delays the next round.
    /// </summary>
    private static bool IsOn(BuffData buff) => buff.State is BuffData.StateType.Active or BuffData.StateType.DeActive;

    private int? Choose()
    {
        switch ((TriggerMode)GetArgs(2))
        {
            case TriggerMode.Random: return RandomSource.Range(0, BuffCount);
            case TriggerMode.Sequence:
                var entry = _CurIndex;
                // The position outlasts the round: with three entries and two grants a round, the
                // rounds give 0 and 1, then 2 and 0.
                _CurIndex = (_CurIndex + 1) % BuffCount;
                return entry;
            default:
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[法宝_伏羲琴({0})] 无效的触发类型: {1}", Conf.ID, GetArgs(2));
                // An unknown mode interrupts the buff, and the null ends the current round.
                SetInterrupt();
                return null;
        }
    }
}
