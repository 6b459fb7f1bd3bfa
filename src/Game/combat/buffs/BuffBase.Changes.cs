using System.Runtime.InteropServices;

namespace MORV.EntityExt.Buffers;

/// <summary>
/// A buff notes its changes to its bearer and takes back exactly these at its end, whatever its arguments would give by then.
/// </summary>
public abstract partial class BuffBase
{
    private readonly List<Change> changes = [];

    /// <summary>The counter of a state in which several buffs may hold the bearer at once.</summary>
    protected internal delegate ref int StateCounter(Charactor charactor);

    private enum ChangeKind
    {
        Counter,
        Attribute,
        AttributeOf,

        /// <summary>HP, MP, armor and speed: changing them has further effects than a new attribute value.</summary>
        Value,
    }

    protected Charactor Fighter => Entity.Charactor;

    /// <summary>All arguments, in groups of three.</summary>
    protected ReadOnlySpan<SkillChange> SkillChanges => MemoryMarshal.Cast<int, SkillChange>(GetRawArgs());

    /// <summary>Adds to a counter until the buff ends, and returns its new value.</summary>
    protected int Raise(StateCounter counter, int amount = 1)
    {
        Make(new Change(ChangeKind.Counter, 0, 0, amount, counter));
        return counter(Fighter);
    }

    protected void ChangeAttr(FightAttrId id, int amount) => Make(new Change(ChangeKind.Attribute, (int)id, 0, amount));

    protected void ChangeAttr(FightAttrId id, int subId, int amount) =>
        Make(new Change(ChangeKind.AttributeOf, (int)id, subId, amount));

    protected void ChangeMoveSpeed(int amount) =>
        Make(new Change(ChangeKind.Value, (int)FightAttrId.MovingSpeedFight, 0, amount));

    internal void Add(in BuffHelper.Addition addition, int amount) => Make(new Change(
        addition.IsComplex ? ChangeKind.AttributeOf : BuffHelper.IsValue(addition.Id) ? ChangeKind.Value : ChangeKind.Attribute,
        addition.Id, addition.SubId, amount));

    /// <summary>Takes back all changes so far, the last one first. The end of the buff does the same.</summary>
    protected void TakeBack()
    {
        while (changes.Count > 0) TakeBack(changes.Count - 1);
    }

    private void TakeBack(int index)
    {
        var change = changes[index];
        changes.RemoveAt(index);
        Apply(change with { Amount = -change.Amount }, -change.Moved);
    }

    private void Make(Change change)
    {
        if (change.Amount == 0) return;
        if (FindChange(change) is not { } noted)
        {
            change.Moved = Apply(change, null);
            changes.Add(change);
        }
        else if (changes[noted].Amount == -change.Amount)
        {
            TakeBack(noted);
        }
        else
        {
            Apply(change, null);
            changes[noted] = changes[noted] with { Amount = changes[noted].Amount + change.Amount };
        }
        // The change may have killed the bearer, and so ended the buff.
        if (!isActive) TakeBack();
    }

    /// <summary>
    /// The last noted change of the same attribute or counter. Values are rounded for each amount, so
    /// only equal amounts cancel out.
    /// </summary>
    private int? FindChange(in Change change)
    {
        for (var i = changes.Count - 1; i >= 0; i--)
        {
            var (noted, amount) = (changes[i], changes[i].Amount);
            if (noted.IsSameThing(change) && (change.Kind != ChangeKind.Value || amount == -change.Amount)) return i;
        }
        return null;
    }

    /// <param name="moved">The change of the present HP, MP or armor; null for as much as the maximum changes.</param>
    /// <returns>The change of the present value.</returns>
    private int Apply(in Change change, int? moved)
    {
        if (change.Counter is { } counter)
        {
            counter(Fighter) += change.Amount;
            return 0;
        }
        switch (change.Kind)
        {
            case ChangeKind.Attribute: Entity.IncreaseAttrValue(change.Id, change.Amount); break;
            case ChangeKind.Value: return BuffHelper.ChangeValue(Entity, change.Id, change.Amount, moved);
            case ChangeKind.AttributeOf:
                Entity.IncreaseAttrValue(change.Id, change.SubId, change.Amount);
                if ((FightAttrId)change.Id is FightAttrId.SkillCDAdd or FightAttrId.SkillCDAddx) Entity.ReloadSkillCD();
                break;
        }
        return 0;
    }

    private record struct Change(ChangeKind Kind, int Id, int SubId, int Amount, StateCounter? Counter = null)
    {
        /// <summary>How much the present HP, MP or armor changed.</summary>
        public int Moved;

        public readonly bool IsSameThing(in Change other) =>
            (Kind, Id, SubId) == (other.Kind, other.Id, other.SubId) && Counter == other.Counter;
    }

    /// <summary>The change of one skill in an argument list: a ratio in ten-thousandths and a fixed number.</summary>
    [StructLayout(LayoutKind.Sequential)]
    protected readonly record struct SkillChange(int SkillId, int Ratio, int Fixed);
}
