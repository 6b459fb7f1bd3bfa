using System.Runtime.InteropServices;

namespace MORV.EntityExt.Buffers;

/// <summary>
/// What a buff changes in its bearer it notes, and when it ends exactly that goes back, whatever its arguments would give by then.
/// </summary>
public abstract partial class BuffBase
{
    private readonly List<Change> changes = [];

    /// <summary>The bearer's numbers in this life: its object may begin another one before the buff has ended.</summary>
    private Charactor fighter = null!;

    /// <summary>One of the counters that several buffs hold at once.</summary>
    protected internal delegate ref int StateCounter(Charactor charactor);

    private enum ChangeKind
    {
        Counter,
        Attribute,
        AttributeOf,

        /// <summary>HP, MP, armor and speed, whose changes go further than the attribute.</summary>
        Value,
    }

    protected Charactor Fighter => fighter;

    protected bool IsSameLife => Entity.Charactor == fighter;

    /// <summary>All of the arguments by three.</summary>
    protected ReadOnlySpan<SkillChange> SkillChanges => MemoryMarshal.Cast<int, SkillChange>(GetRawArgs());

    /// <summary>The counter's new value.</summary>
    protected int Raise(StateCounter counter, int amount = 1)
    {
        Make(new Change(ChangeKind.Counter, 0, 0, amount, counter));
        return counter(fighter);
    }

    protected void ChangeAttr(FightAttrId id, int amount) => Make(new Change(ChangeKind.Attribute, (int)id, 0, amount));

    protected void ChangeAttr(FightAttrId id, int subId, int amount) => Make(new Change(ChangeKind.AttributeOf, (int)id, subId, amount));

    protected void ChangeMoveSpeed(int amount) => Make(new Change(ChangeKind.Value, (int)FightAttrId.MovingSpeedFight, 0, amount));

    internal void Add(in BuffHelper.Addition addition, int amount) => Make(new Change(
        addition.IsComplex ? ChangeKind.AttributeOf : BuffHelper.IsValue(addition.Id) ? ChangeKind.Value : ChangeKind.Attribute,
        addition.Id, addition.SubId, amount));

    /// <summary>Everything so far goes back, the last change first. The end of the buff does it by itself.</summary>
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
        if (FindNoted(change) is not { } noted)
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
        // What it changed may have killed, and so ended it.
        if (!isActive) TakeBack();
    }

    /// <summary>The last change of the same thing. Values are cut anew for every amount, so only equal ones cancel out.</summary>
    private int? FindNoted(in Change change)
    {
        for (var i = changes.Count - 1; i >= 0; i--)
        {
            var (noted, amount) = (changes[i], changes[i].Amount);
            if (noted.IsSameThing(change) && (change.Kind != ChangeKind.Value || amount == -change.Amount)) return i;
        }
        return null;
    }

    /// <param name="moved">How much of HP, MP or armor goes along; null for all of it.</param>
    /// <returns>How much did.</returns>
    private int Apply(in Change change, int? moved)
    {
        if (change.Counter is { } counter)
        {
            counter(fighter) += change.Amount;
            return 0;
        }
        if (!IsSameLife) return 0;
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
        /// <summary>How much of HP, MP or armor went along.</summary>
        public int Moved;

        public readonly bool IsSameThing(in Change other) =>
            (Kind, Id, SubId) == (other.Kind, other.Id, other.SubId) && Counter == other.Counter;
    }

    /// <summary>How an argument list changes one skill: by ten-thousandths and by a number.</summary>
    [StructLayout(LayoutKind.Sequential)]
    protected readonly record struct SkillChange(int SkillId, int Ratio, int Fixed);
}
