namespace MORV.EntityExt;

/// <summary>Changes a timeline, for a skill editor. The game itself only reads timelines.</summary>
public abstract partial class SkillEventBase
{
    private List<SkillEventBase> Siblings => parent?.children ?? skillInfo?.skillEvents ?? [this];

    /// <summary>Numbers the node and its children by their places: 1, 11, 111, 10111.</summary>
    public void CalculateKey()
    {
        var place = Siblings.IndexOf(this);
        key = this switch
        {
            _ when parent is null => place + 1,
            SkillLogicState => parent.key + 10 * (place + 1),
            _ => parent.key + UnitBelow(parent.key) * (place + 1),
        };
        foreach (var child in children) child.CalculateKey();
    }

    /// <summary>Adds a new event as the first child.</summary>
    public void AddChild()
    {
        children.Insert(0, Adopt(InstanceSkillEvent(SKILL_EVENT_TYPE.Action)));
        CalculateKey();
    }

    public void Insert(SkillEventBase front, SkillEventBase insert)
    {
        var place = children.IndexOf(front);
        if (place < 0) throw new ArgumentException("The event to insert before lies elsewhere.", nameof(front));
        children.Insert(place, Adopt(insert));
        CalculateKey();
    }

    public void Delete()
    {
        Siblings.Remove(this);
        parent?.CalculateKey();
        (skillInfo, parent) = (null, null);
        children.Clear();
    }

    /// <summary>Replaces one child by another event. If `source` isn't a child, `target` becomes the first child.</summary>
    public void Replace(SkillEventBase source, SkillEventBase target)
    {
        var place = children.IndexOf(source);
        if (place < 0) children.Insert(0, target);
        else children[place] = target;
    }

    /// <summary>Moves the event out of its parent, to the place right behind the parent.</summary>
    public void MoveUpEvent()
    {
        if (parent is null or SkillLogicState || parent.parent is not { } above) return;
        parent.children.Remove(this);
        above.children.Insert(above.children.IndexOf(parent) + 1, above.Adopt(this));
        above.CalculateKey();
    }

    /// <summary>Puts a new event in this event's place, with this event as its child.</summary>
    public void MoveDownEvent()
    {
        if (parent is not { } above) return;
        var between = above.Adopt(InstanceSkillEvent(SKILL_EVENT_TYPE.Action));
        above.children[above.children.IndexOf(this)] = between;
        between.children.Add(between.Adopt(this));
        above.CalculateKey();
    }

    public void LeftMoveEvent() => ChangePlaces(-1);

    public void RightMoveEvent() => ChangePlaces(1);

    private static int UnitBelow(int key) => key switch
    {
        < 10 => 1,
        < 100 => 100,
        < 10_000 => 10_000,
        <= 1_000_000 => 1_000_000,
        _ => 100_000_000,
    };

    private SkillEventBase Adopt(SkillEventBase child)
    {
        (child.parent, child.skillInfo) = (this, skillInfo);
        return child;
    }

    private void ChangePlaces(int step)
    {
        var all = Siblings;
        var (from, to) = (all.IndexOf(this), all.IndexOf(this) + step);
        if (to < 0 || to >= all.Count) return;
        (all[from], all[to]) = (all[to], all[from]);
        parent?.CalculateKey();
    }
}
