namespace Engine;

/// <summary>
/// An object of the scene: a name, a pose, children and components. A new object is added to the world at once.
/// </summary>
[ForScripts]
public sealed partial class SceneObject : Destroyable
{
    private readonly List<Component> components = [];
    private int componentWalks;
    private bool hasGaps;
    private bool activeSelf = true;
    private bool isPersistent;

    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent, parent?.IsStored ?? false)
    {
        if (IsStored) return;
        if (parent is null) World.AddRoot(this);
        ActiveInScene = parent?.ActiveInScene ?? true;
    }

    private SceneObject(string name, SceneObject? parent, bool stored)
    {
        Name = name;
        IsStored = stored;
        if (parent is null) return;
        if (parent.IsDestroyed) throw CannotMoveBelow(parent);
        Parent = parent;
        parent.children.Add(this);
        Layer = parent.Layer;
    }

    [FastForScripts] public string Name { get; set => field = value ?? ""; }

    /// <summary>A layer of <see cref="Layers"/>; an invalid number is logged and ignored.</summary>
    public int Layer
    {
        get;
        set
        {
            if (value is < 0 or >= Layers.Count)
            {
                EngineLog.Error($"\"{Name}\" keeps its layer: there is no layer {value}.");
                return;
            }
            if (field == value) return;
            field = value;
            if (ReportsMoves) Collisions.ObjectMoved(this);
        }
    }

    public string Tag { get; set; } = "";

    /// <summary>
    /// Whether the object is part of a template: it is outside the world, its components don't run, and it can only be copied.
    /// </summary>
    public bool IsStored { get; }

    /// <summary>The object's own setting; it is still hidden if a parent is.</summary>
    public bool Active
    {
        get => activeSelf;
        set
        {
            if (activeSelf == value || IsDestroyed) return;
            activeSelf = value;
            if (!IsStored) RefreshActive();
        }
    }

    /// <summary>Whether the object and all its parents are active.</summary>
    public bool ActiveInScene { get; private set; }

    /// <summary>Whether the root of this object survives scene changes.</summary>
    public bool SurvivesSceneChange
    {
        get => Root.isPersistent;
        set => Root.isPersistent = value;
    }

    [NotForScripts]
    public ReadOnlySpan<Component> Components => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(components);

    /// <summary>Whether the object ever had a component that listens to contacts.</summary>
    internal bool ReceivesContacts { get; private set; }

    internal bool ReceivesStays { get; private set; }

    /// <summary>Creates an empty object outside the world, to be filled as a template.</summary>
    public static SceneObject CreateStored(string name) => new(name, null, stored: true);

    /// <summary>
    /// Adds a component and calls its `OnCreate`. If that throws, the component is removed and the caller gets the exception.
    /// </summary>
    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Attach(component);
        return component;
    }

    public Component Add(ComponentKind kind)
    {
        var component = kind.Create();
        Attach(component);
        return component;
    }

    [NotForScripts]
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    [NotForScripts]
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first component of a type on the object or above it, even on hidden objects.</summary>
    [NotForScripts]
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a type on the object or below it, depth first.</summary>
    [NotForScripts]
    public T? GetBelow<T>(bool hiddenToo = false) where T : class
    {
        if (!hiddenToo && !IsStored && !ActiveInScene) return null;
        if (Get<T>() is { } found) return found;
        foreach (var child in children)
            if ((hiddenToo || child.activeSelf) && child.GetBelow<T>(hiddenToo) is { } below) return below;
        return null;
    }

    /// <summary>Collects all components of a type on the object and below it, depth first.</summary>
    [NotForScripts]
    public void GetAllBelow<T>(List<T> into, bool hiddenToo = false) where T : class
    {
        if (!hiddenToo && !IsStored && !ActiveInScene) return;
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) into.Add(found);
        foreach (var child in children)
            if (hiddenToo || child.activeSelf) child.GetAllBelow(into, hiddenToo);
    }

    [NotForScripts]
    public List<T> GetAllBelow<T>(bool hiddenToo = false) where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, hiddenToo);
        return found;
    }

    /// <summary>Calls the named method of all components that have it, with a text.</summary>
    public void SendText(string operation, string text)
    {
        ForEachComponent((operation, text), static (component, sent) =>
        {
            try
            {
                component.ReceiveText(sent.operation, sent.text);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        });
    }

    /// <summary>Marks the object and all descendants as destroyed; they are removed before the frame is drawn.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        MarkDestroyed();
        if (IsStored) Remove();
        else World.DestroyAtFrameEnd(this);
    }

    /// <summary>Destroys after some scaled seconds.</summary>
    public void Destroy(float delay)
    {
        if (delay <= 0) Destroy();
        else World.DestroyLater(this, delay);
    }

    /// <summary>Destroys the object before the call returns.</summary>
    public void DestroyNow()
    {
        if (!IsDestroyed) MarkDestroyed();
        Remove();
    }

    public override string ToString() => IsDestroyed ? $"{Name} (destroyed)" : Name;

    internal void Attach(Component component)
    {
        AttachQuietly(component);
        if (IsStored) return;
        try
        {
            component.Create();
        }
        catch
        {
            component.DestroyNow();
            throw;
        }
    }

    /// <summary>
    /// Adds a component without calling `OnCreate`, which copies and loaded templates do once the tree is complete.
    /// </summary>
    internal void AttachQuietly(Component component)
    {
        if (IsDestroyed) throw new InvalidOperationException($"\"{Name}\" was destroyed and takes no component.");
        component.Object = this;
        components.Add(component);
        ReceivesContacts |= component.Kind.ReceivesContacts;
        ReceivesStays |= component.Kind.ReceivesStays;
        component.Attached();
    }

    /// <summary>Calls an action for each present component, even if the calls add or destroy components.</summary>
    internal void ForEachComponent<T>(T argument, Action<Component, T> call)
    {
        var count = components.Count;
        componentWalks++;
        try
        {
            for (var i = 0; i < count; i++)
                if (!components[i].WasRemoved) call(components[i], argument);
        }
        finally
        {
            EndComponentWalk();
        }
    }

    /// <summary>Removes a component. During a loop over the components it leaves a gap, so that none is skipped.</summary>
    internal void Detach(Component component)
    {
        if (componentWalks > 0) hasGaps = true;
        else components.Remove(component);
    }

    internal void RefreshActive()
    {
        var active = activeSelf && !IsStored && !IsDestroyed && (Parent?.ActiveInScene ?? true);
        if (active == ActiveInScene) return;
        ActiveInScene = active;
        ForEachComponent(0, static (component, _) => component.RefreshRunning());
        // A step may change this object again, which has then already updated all children.
        for (var i = 0; i < children.Count && ActiveInScene == active; i++)
        {
            var child = children[i];
            child.RefreshActive();
            // If a step has moved or removed children, start again; this doesn't affect children that are up to date.
            if (i >= children.Count || children[i] != child) i = -1;
        }
    }

    internal void Remove()
    {
        while (children.Count > 0) children[^1].Remove();
        // The last component first, so that components on which later ones depend still exist.
        componentWalks++;
        for (var i = components.Count - 1; i >= 0; i--) components[i].DestroyNow();
        EndComponentWalk();
        ActiveInScene = false;
        // Searched from the end, where most removals happen.
        if (Parent is not null) Parent.children.RemoveAt(Parent.children.LastIndexOf(this));
        else if (!IsStored) World.RemoveRoot(this);
        Parent = null;
    }

    private void EndComponentWalk()
    {
        componentWalks--;
        if (componentWalks > 0 || !hasGaps) return;
        hasGaps = false;
        components.RemoveAll(static c => c.WasRemoved);
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in components) component.IsDestroyed = true;
        foreach (var child in children) child.MarkDestroyed();
    }
}
