namespace Engine;

/// <summary>The component's position in the lists of its phases; -1 if it isn't in one.</summary>
internal struct StepSlots
{
    private int start, fix, step, late, gui;

    /// <summary>Stored plus one, so that the default value means -1.</summary>
    public int this[Phase phase]
    {
        readonly get => phase switch
        {
            Phase.Start => start,
            Phase.Fixed => fix,
            Phase.Step => step,
            Phase.Late => late,
            _ => gui,
        } - 1;
        set
        {
            switch (phase)
            {
                case Phase.Start: start = value + 1; break;
                case Phase.Fixed: fix = value + 1; break;
                case Phase.Step: step = value + 1; break;
                case Phase.Late: late = value + 1; break;
                default: gui = value + 1; break;
            }
        }
    }
}

/// <summary>
/// The running components of a phase, in the order in which they were added. Components may be added and removed during a pass: a
/// removed one leaves a gap until the next pass, and an added one is first called in the next pass.
/// </summary>
internal sealed class StepList(Phase phase)
{
    private Component?[] members = new Component?[64];
    private int count;
    private bool hasGaps;

    public void Add(Component component)
    {
        if (component.Slots[phase] >= 0) return;
        if (count == members.Length) Array.Resize(ref members, count * 2);
        component.Slots[phase] = count;
        members[count++] = component;
    }

    public void Remove(Component component)
    {
        var slot = component.Slots[phase];
        if (slot < 0) return;
        component.Slots[phase] = -1;
        members[slot] = null;
        hasGaps = true;
    }

    /// <summary>Runs the step of every component; an exception is logged and only ends that step.</summary>
    public void Run()
    {
        CloseGaps();
        var last = count;
        var next = 0;
        while (next < last)
        {
            try
            {
                // The try block is outside the loop, since entering it for each of ten thousand components costs more than their
                // steps.
                while (next < last)
                {
                    var member = members[next++];
                    // A destroyed component stays until the end of the frame, but does nothing more.
                    if (member is null || member.IsDestroyed) continue;
                    if (phase == Phase.Start) Start(member);
                    else member.RunStep(phase);
                }
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    public void Clear()
    {
        for (var i = 0; i < count; i++)
            if (members[i] is { } member) member.Slots[phase] = -1;
        Array.Clear(members);
        count = 0;
    }

    private void Start(Component member)
    {
        Remove(member);
        member.HasStarted = true;
        World.JoinSteps(member);
        if (member.Kind.HasStep[(int)Phase.Start]) member.RunStep(Phase.Start);
    }

    private void CloseGaps()
    {
        if (!hasGaps) return;
        hasGaps = false;
        var to = 0;
        for (var from = 0; from < count; from++)
        {
            if (members[from] is not { } member) continue;
            member.Slots[phase] = to;
            members[to++] = member;
        }
        Array.Clear(members, to, count - to);
        count = to;
    }
}
