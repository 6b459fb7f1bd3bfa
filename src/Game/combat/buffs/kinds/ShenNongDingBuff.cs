/*
 * Each buff adds its amount to the fighter's two sums, and all of them share one `Shield` per
 * controller. When the current sum is spent, the shield's number goes up, and buffs that joined
 * under an older number end themselves at their next update.
 */
namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>
/// A shield that takes damage before the HP do. The shields of an entity form one sum; when that is spent, all of them end.
/// </summary>
[BuffKind(BuffTypeEnum.Talisman_ShenNongDing)]
public sealed class ShenNongDingBuff : LocalBuff
{
    private int _CounteractHp;
    private Shield shield = null!;
    private int number;

    protected override int LeastArgs => 2;

    protected override void OnActive()
    {
        shield = Ctrl.GetCustomDataDefault<Shield>(nameof(ShenNongDingBuff));
        // A spent sum must be closed before joining; otherwise buffs of the old sum would live on
        // with the new one.
        shield.EndIfSpent(Fighter);
        number = shield.Number;
        _CounteractHp = BuffHelper.CommomFinialAdditionValue(this, Entity.MaxHp, GetArgs(0), GetArgs(1), 1);
        Fighter.MaxCounteractHp += _CounteractHp;
        Fighter.CurCounteractHp += _CounteractHp;
    }

    protected override void OnUpdate(float deltaTime)
    {
        shield.EndIfSpent(Fighter);
        if (number != shield.Number) SetInterrupt();
    }

    protected override void OnDeActive()
    {
        shield.EndIfSpent(Fighter);
        // The sum this buff belonged to is already cleared, so subtracting would take from newer
        // shields.
        if (number != shield.Number) return;
        Fighter.MaxCounteractHp -= _CounteractHp;
        // With shields of 300 and 200 and 250 left, the end of the first leaves a maximum of 200
        // and cuts the rest to 200.
        Fighter.CurCounteractHp = Math.Min(Fighter.CurCounteractHp, Fighter.MaxCounteractHp);
    }

    private sealed class Shield
    {
        public int Number { get; private set; }

        public void EndIfSpent(Charactor fighter)
        {
            if (fighter.CurCounteractHp > 0) return;
            (fighter.CurCounteractHp, fighter.MaxCounteractHp) = (0, 0);
            Number++;
        }
    }
}
