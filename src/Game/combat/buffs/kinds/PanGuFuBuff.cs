/*
 * Each update turns the current rate of HP, MP or armor into a number of steps, and `Apply` adds
 * or takes back the bonuses one step at a time until `_StepCounter` matches it.
 */
namespace MORV.EntityExt.Buffers.Talisman;

/// <summary>Raises attributes step by step, the more of its HP, MP or armor the bearer has lost.</summary>
[BuffKind(BuffTypeEnum.Talisman_PanGuFu)]
public sealed class PanGuFuBuff : BuffBase
{
    private const int FirstAttribute = 4;

    protected override int LeastArgs => 4;

    /// <summary>
    /// Read once, at the first change of steps, so that a step down takes back the same amounts
    /// that a step up gave.
    /// </summary>
    private readonly List<(BuffHelper.Addition Addition, int Amount)> bonus = [];
    private int _StepCounter;

    protected override void OnActive()
    {
        _StepCounter = 0;
        bonus.Clear();
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (!BuffHelper.GetMasterCompositeRate(Entity, GetArgs(0), out var rate))
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[法宝_盘古斧({0})]", Conf.ID);
            SetInterrupt();
            return;
        }
        var (low, high) = (Math.Min(GetArgs(1), GetArgs(2)), Math.Max(GetArgs(1), GetArgs(2)));
        // With bounds of 2000 and 8000 and a step of 1000, a scaled rate of 4500 gives 3500 and so
        // 3 steps. Below 2000 it stays at 6, above 8000 at 0.
        var missing = Math.Max(0, high - Math.Max((int)(rate * Constants.UnitOfPercent), low));
        Apply(GetArgs(3) == 0 ? 0 : missing / GetArgs(3));
    }

    private void Apply(int steps)
    {
        if (steps == _StepCounter) return;
        if (bonus.Count == 0) ReadBonus();
        var sign = Math.Sign(steps - _StepCounter);
        // The change may end the buff.
        for (; _StepCounter != steps && IsEnabled; _StepCounter += sign)
            foreach (var (addition, amount) in bonus) Add(addition, sign * amount);
    }

    private void ReadBonus()
    {
        var args = GetRawArgs();
        for (var i = FirstAttribute; BuffHelper.ReadAddition(Entity, args, ref i, args.Length, out var addition);)
            bonus.Add((addition, BuffHelper.AmountOf(this, addition, IsBenefit, 1)));
    }
}
