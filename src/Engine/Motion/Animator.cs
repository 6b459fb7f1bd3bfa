namespace Engine;

/// <summary>Animates the objects below its own as an <see cref="AnimationGraph"/> describes.</summary>
[ForScripts]
public sealed partial class Animator : Component
{
    internal static readonly List<Animator> Running = [];

    private readonly Dictionary<string, MotionClip> replacements = [];
    private readonly List<SceneObject?> bones = [];
    private readonly Dictionary<string, int> boneOfPath = [];
    private AnimationGraph? graph;
    private float[] parameters = [];
    private LayerPlayer[] layers = [];
    private BonePose[] pose = [];
    private BonePose[] rest = [];
    private List<SceneRenderer>? renderers;
    private bool mustShow;
    private int steppedIn;

    [Stored]
    public AnimationGraph? Graph
    {
        get => graph;
        set
        {
            graph = value;
            if (IsReady) Rebind();
        }
    }

    /// <summary>With 0, the pose is held.</summary>
    [Stored] public float Speed { get; set; } = 1;

    /// <summary>Whether to stop updating the pose, but not the time, while no camera sees the animated objects.</summary>
    [Stored] public bool RestsUnseen { get; set; }

    public int LayerCount => layers.Length;

    /// <summary>The hash with which states can be given instead of a name.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    public int FindLayer(string name) => graph?.Layers.FindIndex(l => l.Name == name) ?? -1;

    public float GetLayerWeight(int layer) => (uint)layer < (uint)layers.Length ? layers[layer].Weight : 0;

    public void SetLayerWeight(int layer, float weight)
    {
        if ((uint)layer < (uint)layers.Length) layers[layer].Weight = Math.Clamp(weight, 0, 1);
    }

    public float GetFloat(string name) => IndexOf(name) is >= 0 and var at ? parameters[at] : 0;

    public int GetInt(string name) => (int)GetFloat(name);

    public bool GetBool(string name) => GetFloat(name) != 0;

    /// <summary>Sets a parameter; ignored if the graph lacks it.</summary>
    public void Set(string name, float value)
    {
        if (IndexOf(name) is not (>= 0 and var at) || parameters[at] == value) return;
        parameters[at] = value;
        foreach (var layer in layers) layer.IsSettled = false;
    }

    public void Set(string name, int value) => Set(name, (float)value);

    public void Set(string name, bool value) => Set(name, value ? 1f : 0f);

    public AnimatorState CurrentState(int layer = 0) =>
        (uint)layer < (uint)layers.Length ? layers[layer].DescribeCurrent() : default;

    /// <summary>The target state of a blend; the default value without one.</summary>
    public AnimatorState NextState(int layer = 0) =>
        (uint)layer < (uint)layers.Length ? layers[layer].DescribeNext() : default;

    public bool IsBlending(int layer = 0) => (uint)layer < (uint)layers.Length && layers[layer].IsBlending;

    /// <summary>Switches to a state without a blend; its name may include the layer's. False if the layer lacks it.</summary>
    public bool Play(string state, int layer = 0, float normalizedTime = 0) => Play(HashOf(state), layer, normalizedTime);

    public bool Play(int stateHash, int layer = 0, float normalizedTime = 0)
    {
        if ((uint)layer >= (uint)layers.Length || !layers[layer].Play(stateHash, normalizedTime)) return false;
        mustShow = true;
        return true;
    }

    /// <summary>Replaces a clip of the graph by another one; null restores the original.</summary>
    public void ReplaceClip(string name, MotionClip? clip)
    {
        if (clip is null) replacements.Remove(name);
        else replacements[name] = clip;
        foreach (var layer in layers) layer.BindClips();
    }

    /// <summary>Advances by some seconds now; with 0, it only applies the current state.</summary>
    public void Evaluate(float seconds)
    {
        foreach (var layer in layers) layer.Advance(seconds * Speed);
        Show();
    }

    internal static void StepAll()
    {
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            if (i >= Running.Count) continue;
            try
            {
                Running[i].Step();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    protected override void OnCreate() => Rebind();

    protected override void OnEnable()
    {
        // A disabled animator restarts when it is enabled.
        foreach (var layer in layers) layer.Restart();
        (mustShow, renderers) = (true, null);
        Running.Add(this);
    }

    protected override void OnDisable() => Running.Remove(this);

    private void Step()
    {
        // If a clip hides other animators, the list moves, and one that has already run could be called again.
        if (steppedIn == Clock.FrameCount) return;
        steppedIn = Clock.FrameCount;
        if (Speed == 0 && !mustShow) return;
        foreach (var layer in layers) layer.Advance(Clock.FrameTime * Speed);
        if (!RestsUnseen || IsSeen()) Show();
    }

    private void Show()
    {
        mustShow = false;
        foreach (var layer in layers) layer.FindBones();
        rest.AsSpan(0, bones.Count).CopyTo(pose);
        for (var i = 0; i < layers.Length; i++)
        {
            var weight = i == 0 ? 1 : layers[i].Weight;
            if (weight > 0) layers[i].AddTo(pose, weight);
        }
        for (var i = 0; i < bones.Count; i++)
        {
            pose[i].ApplyTo(bones[i]);
            rest[i].RememberTouched(pose[i]);
        }
    }

    private bool IsSeen()
    {
        renderers ??= Object.GetAllBelow<SceneRenderer>(hiddenToo: true);
        foreach (var renderer in renderers)
        {
            if (renderer.WasSeen) return true;
            // The model was replaced, so its new parts are searched the next time.
            if (!renderer.IsDestroyed) continue;
            renderers = null;
            return true;
        }
        return renderers.Count == 0;
    }

    private int IndexOf(string name)
    {
        if (graph is null) return -1;
        for (var i = 0; i < graph.Parameters.Count; i++)
            if (graph.Parameters[i].Name == name) return i;
        return -1;
    }

    private void Rebind()
    {
        parameters = graph is null ? [] : [.. graph.Parameters.Select(static p => p.Initial)];
        layers = graph is null ? [] : [.. graph.Layers.Select(l => new LayerPlayer(this, l, l.TransitionsIn(graph)))];
        foreach (var layer in layers) layer.BindClips();
        mustShow = true;
    }

    /// <summary>
    /// The index in the pose of the object at a path. Missing objects have an index, too, but aren't moved. Indices stay valid
    /// for other graphs, since an object's rest pose is the one before any clip moved it.
    /// </summary>
    private int BoneAt(string path)
    {
        if (!boneOfPath.TryGetValue(path, out var at))
        {
            at = bones.Count;
            boneOfPath[path] = at;
            bones.Add(null);
            if (rest.Length < bones.Count)
            {
                Array.Resize(ref rest, Math.Max(16, 2 * at));
                pose = new BonePose[rest.Length];
            }
        }
        if (bones[at].Exists()) return at;
        bones[at] = path.Length == 0 ? Object : Object.Find(path);
        rest[at] = BonePose.Of(bones[at]);
        return at;
    }
}
