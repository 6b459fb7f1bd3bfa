namespace Engine;

/// <summary>
/// A part of a scene object's behaviour or look. The frame loop calls overridden steps; others cost nothing. An exception in a
/// step other than `OnCreate` is logged and only ends that call.
/// </summary>
[ForScripts]
public abstract class Component : Destroyable, IStored
{
    private bool enabled = true;
    private bool wasCreated;
    private List<Routine>? routines;

    /// <summary>The component's object; it can still be read after both were destroyed.</summary>
    public SceneObject Object { get; internal set; } = null!;

    /// <summary>Whether the component is enabled. A disabled component has no steps and is invisible.</summary>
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

    /// <summary>Whether the component is enabled and its object active in the scene.</summary>
    public bool IsRunning { get; private set; }

    internal bool HasStarted { get; set; }

    /// <summary>Whether `OnCreate` has ended; before that, changes of its values have no effect on others.</summary>
    internal bool IsReady { get; private set; }

    internal bool WasRemoved { get; private set; }

    internal ComponentKind Kind => field ??= ComponentKind.Of(GetType());

    internal StepSlots Slots;

    [NotForScripts]
    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Starts a routine, which runs up to its first wait at once. It ends with the component at the latest.</summary>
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
        // Copied, since the end of a routine may stop others or start new ones.
        var all = routines.ToArray();
        for (var i = all.Length - 1; i >= 0; i--) all[i].Stop();
    }

    /// <summary>Calls an action after some scaled seconds, even if the object is hidden.</summary>
    public ScheduledCall CallAfter(float seconds, Action action) => ScheduledCalls.Add(this, action, seconds, null);

    /// <summary>
    /// Calls an action after the delay and then at every interval (0 for every frame), even if the object is hidden.
    /// </summary>
    public ScheduledCall CallEvery(float delay, float interval, Action action) =>
        ScheduledCalls.Add(this, action, delay, interval);

    public void CancelCalls() => ScheduledCalls.CancelAll(this);

    /// <summary>Removes the component from its object at the end of the frame.</summary>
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

    /// <summary>
    /// Called when the component is created, before the method that adds it returns. Find other components here.
    /// </summary>
    protected virtual void OnCreate() { }

    /// <summary>Called once before the component's first step, at the beginning of a frame.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    protected virtual void OnFixedStep() { }

    protected virtual void OnStep() { }

    protected virtual void OnLateStep() { }

    protected virtual void OnDestroy() { }

    /// <summary>Called when a collider touches one of this object, if one of the two is a trigger.</summary>
    protected virtual void OnContactEnter(Collider other) { }

    protected virtual void OnContactStay(Collider other) { }

    protected virtual void OnContactExit(Collider other) { }

    /// <summary>Draws developer tools with <see cref="ToolGui"/>, above everything else.</summary>
    protected virtual void OnToolGui() { }

    /// <summary>
    /// Handles a text for a named method; generated from the methods with <see cref="TextOperationAttribute"/>.
    /// </summary>
    protected internal virtual void ReceiveText(string operation, string text) { }

    /// <summary>Called when an engine component is added to its object, also in templates.</summary>
    internal virtual void Attached() { }

    internal virtual void Detached() { }

    /// <summary>Calls `OnCreate` once, then enables the component unless it is hidden.</summary>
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
