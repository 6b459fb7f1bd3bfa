using System.Collections;

namespace Engine;

/// <summary>
/// A piece of behaviour or looks on a scene object. Overridden steps are called by the frame loop; those not overridden cost
/// nothing. An error in any step but the creation step is logged and ends only that call.
/// </summary>
[ForScripts]
public abstract class Component : Destroyable, IStored
{
    private bool enabled = true;
    private bool wasCreated;
    private List<Routine>? routines;

    /// <summary>The object that carries the component; it stays readable after both were destroyed.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>The component's own switch: off, it gets no steps and shows nothing.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (Object is { IsStored: false }) RefreshRunning();
        }
    }

    /// <summary>Enabled, on an object active in the scene.</summary>
    public bool IsRunning { get; private set; }

    internal bool HasStarted { get; set; }

    internal ComponentKind Kind => field ??= ComponentKind.Of(GetType());

    internal StepSlots Slots;

    [NotForScripts]
    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Runs the steps at once up to their first wait, then on until they end or the component does.</summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(steps, this);
        if (WasRemoved)
        {
            routine.Stop();
            return routine;
        }
        (routines ??= []).Add(routine);
        Routines.Start(routine);
        return routine;
    }

    public void StopRoutines()
    {
        if (routines is null) return;
        // The end of one may stop others or start new ones.
        var all = routines.ToArray();
        for (var i = all.Length - 1; i >= 0; i--) all[i].Stop();
    }

    /// <summary>Calls once after some scaled seconds, also while the object is hidden.</summary>
    public ScheduledCall CallAfter(float seconds, Action action) => ScheduledCalls.Add(this, action, seconds, null);

    /// <summary>
    /// Calls first after the delay, then at every interval (0: in every frame), also while the object is hidden.
    /// </summary>
    public ScheduledCall CallEvery(float delay, float interval, Action action) =>
        ScheduledCalls.Add(this, action, delay, interval);

    public void CancelCalls() => ScheduledCalls.CancelAll(this);

    /// <summary>Takes the component off its object at the frame's end.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        if (Object.IsStored) DestroyNow();
        else World.DestroyAtFrameEnd(this);
    }

    public void DestroyNow()
    {
        if (Object is null || WasRemoved) return;
        WasRemoved = true;
        IsDestroyed = true;
        var wasRunning = IsRunning;
        IsRunning = false;
        if (!Object.IsStored)
        {
            World.Leave(this);
            if (wasRunning) Guard(static c => c.OnDisable());
            if (wasCreated) Guard(static c => c.OnDestroy());
            StopRoutines();
        }
        Detached();
        Object.Detach(this);
    }

    public virtual void VisitStored(StoredVisitor fields) => fields.Value("Enabled", ref enabled);

    /// <summary>Runs when the component is created, inside the call that adds it: ask for collaborators here.</summary>
    protected virtual void OnCreate() { }

    /// <summary>Runs once, at the beginning of the next frame in which the component runs, before its first step.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    protected virtual void OnFixedStep() { }

    protected virtual void OnStep() { }

    protected virtual void OnLateStep() { }

    protected virtual void OnDestroy() { }

    /// <summary>Something touches a collider of this object, where one of the two is a trigger.</summary>
    protected virtual void OnContactEnter(Collider other) { }

    protected virtual void OnContactStay(Collider other) { }

    protected virtual void OnContactExit(Collider other) { }

    /// <summary>Draws with <see cref="ToolGui"/>, over everything else.</summary>
    protected virtual void OnToolGui() { }

    /// <summary>
    /// Answers a text sent to a named operation; generated for methods marked with <see cref="TextOperationAttribute"/>.
    /// </summary>
    protected internal virtual void ReceiveText(string operation, string text) { }

    /// <summary>Engine components hook into their object here, stored ones too.</summary>
    internal virtual void Attached() { }

    internal virtual void Detached() { }

    internal bool WasRemoved { get; private set; }

    /// <summary>Whether its creation step is over: only then do its values concern others.</summary>
    internal bool IsReady { get; private set; }

    /// <summary>Runs the creation step once and, when nothing hides the component, lets it run.</summary>
    internal void Create()
    {
        if (wasCreated || WasRemoved) return;
        wasCreated = true;
        OnCreate();
        IsReady = true;
        RefreshRunning();
    }

    internal void RefreshRunning()
    {
        var running = enabled && !IsDestroyed && IsReady && Object.ActiveInScene;
        if (running == IsRunning) return;
        IsRunning = running;
        if (running)
        {
            World.Join(this);
            Guard(static c => c.OnEnable());
        }
        else
        {
            World.Leave(this);
            Guard(static c => c.OnDisable());
        }
    }

    internal void RunStep(Phase phase)
    {
        switch (phase)
        {
            case Phase.Start: OnStart(); break;
            case Phase.Fixed: OnFixedStep(); break;
            case Phase.Step: OnStep(); break;
            case Phase.Late: OnLateStep(); break;
            case Phase.ToolGui:
                ToolGui.BeginComponent();
                OnToolGui();
                break;
            default: throw new ArgumentOutOfRangeException(nameof(phase));
        }
    }

    internal void ReportContact(ContactChange change, Collider other)
    {
        if (!IsRunning) return;
        try
        {
            switch (change)
            {
                case ContactChange.Enter: OnContactEnter(other); break;
                case ContactChange.Stay: OnContactStay(other); break;
                case ContactChange.Exit: OnContactExit(other); break;
            }
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    private void Guard(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }
}
