namespace DAruviva;

/// <summary>
/// Plays one story: makes its actors, hides the game, runs one <see cref="NodeExcuteBase"/> for every step that goes on and begins
/// those after it. When all have run, or the player has seen enough, everything is as before.
/// </summary>
public sealed partial class MovieExcute : Component
{
    internal const string StoryLayer = "Story Layer";
    internal const float FieldOfView = 45;

    /// <summary>Where actors wait for their first step, and go after their last.</summary>
    internal static readonly Vector3 Parked = new(0, 1000, 0);

    private const float ParkedHeight = 900;
    private const string ViewTemplate = "Prefab/UI/Other/MCStoryUI";

    /// <summary>Node types without an entry are actors.</summary>
    private static readonly Dictionary<NodeType, Func<NodeExcuteBase>> Executors = new()
    {
        [NodeType.Entry] = static () => new NExcuteEntry(),
        [NodeType.Move] = static () => new NExcuteMove(),
        [NodeType.Curve] = static () => new NExcuteCurve(looksAtPlace: true),
        [NodeType.Rotation] = static () => new NExcuteRotation(),
        [NodeType.LookAt] = static () => new NExcuteLookAt(),
        [NodeType.Remove] = static () => new NExcuteRemove(),
        [NodeType.Timer] = static () => new NExcuteTimer(),
        [NodeType.CamShake] = static () => new NExcuteCamShake(),
        [NodeType.Anim] = static () => new NExcuteAnim(),
        [NodeType.Audio] = static () => new NExcuteSound(MCAudioManager.Instance.PlayVoice),
        [NodeType.Dialog] = static () => new NExcuteDialog(),
        [NodeType.SlowMotion] = static () => new NExcuteSlowMotion(),
        [NodeType.Fade] = static () => new NExcuteFade(),
        [NodeType.Hud] = static () => new NExcuteHud(),
        [NodeType.Mask] = static () => new NExcuteMask(isImg: false),
        [NodeType.CurveNoLook] = static () => new NExcuteCurve(looksAtPlace: false),
        [NodeType.Routine] = static () => new NExcuteCorotine(),
        [NodeType.CamLookAt] = static () => new NExcuteCamLookAt(),
        [NodeType.MaskImg] = static () => new NExcuteMask(isImg: true),
        [NodeType.CamSlot] = static () => new NExcuteCamSlot(),
        [NodeType.CamFOV] = static () => new NExcuteCamemaFOV(),
        [NodeType.BGMusic] = static () => new NExcuteSound(MCAudioManager.Instance.PlayBgMusic),
    };

    /// <summary>In the order in which they began.</summary>
    private readonly List<NodeExcuteBase> excutingNode = [];
    private MCView? mcView;
    private SceneObject[] sceneEntity = [];

    /// <summary>Plays what it holds as soon as it stands in the scene.</summary>
    [Stored] public bool AutoPlayOnAwake { get; set; }

    /// <summary>For a scene without the game: actors are plain models, and nothing is hidden.</summary>
    [Stored] public bool EditorMode { get; set; }

    /// <summary>The story; null once it is over.</summary>
    public MCNodeInfo? info { get; set; }

    /// <summary>The last one that the story has made.</summary>
    public Camera? mainCamera { get; private set; }

    public bool isPlaying { get; private set; }

    /// <summary>Called once, when the story is over.</summary>
    public Action? onFinish { get; set; }

    /// <summary>Whichever shows the world, for a story without a camera.</summary>
    internal static Camera? AnyCamera => Camera.ThatSees(GameLayer.GetLayer(GameLayer.Default));

    /// <summary>The view comes when all nodes stand, and begins the story.</summary>
    public void Init(MCNodeInfo src)
    {
        info = src;
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, EndMovie);
        Connect(src.nodes);
        foreach (var node in src.nodes) Prepare(node);
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, ViewTemplate, template =>
        {
            // It stays loaded: the next story may take this one's place within a frame.
            if (template is null || info != src) return;
            mcView = template.Copy().Add<MCView>();
            mcView.Init(this);
            StartWithEntry();
        });
    }

    public void StartWithEntry()
    {
        if (isPlaying || info?.nodes.Find(static node => node.mcType == NodeType.Entry) is not { } entry) return;
        PlayNode(entry);
        // All may be over within the call.
        if (info is not null) ShowGameUI(false);
    }

    public void PlayNode(MCNode node)
    {
        if (info is null || node.mcType is NodeType.Character or NodeType.Template) return;
        if (!Executors.TryGetValue(node.mcType, out var create))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"无对应解析类:{node.title}  {node.mcType}");
            return;
        }
        foreach (var parent in node.GetParent()) Enter(parent);
        foreach (var branch in node.GetChild())
        {
            if (branch.mcType != NodeType.Routine) continue;
            branch.isOn = true;
            foreach (var first in branch.GetChild()) PlayNode(first);
        }
        if (info is null) return;
        var step = create();
        step.node = node;
        isPlaying = true;
        // Before it begins: it may be over within the call.
        excutingNode.Add(step);
        step.ExcuteBegin(mcView, mainCamera, OnExcuteEnd);
    }

    /// <summary>Ends the story at once, whatever still runs.</summary>
    public void EndMovie()
    {
        if (info is null) return;
        info = null;
        isPlaying = false;
        CoreDispatcher.RemoveEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, EndMovie);
        foreach (var step in excutingNode) step.Leave();
        excutingNode.Clear();
        MCAudioManager.Instance.Clear();
        foreach (var actor in EntityPool) actor.Dispose();
        EntityPool.Clear();
        mcView?.Object.Destroy();
        mcView = null;
        ShowGameUI(true);
        // At once, so that no actor shows in the game's own picture.
        Object.Active = false;
        Object.Destroy();
        onFinish?.Invoke();
    }

    protected override void OnStart()
    {
        if (EditorMode) ConfigManager.isResourcesLoad = false;
        if (AutoPlayOnAwake && info is { } story) Init(story);
    }

    /// <summary>What begins meanwhile takes part already.</summary>
    public void DoUpdate()
    {
        for (var i = 0; i < excutingNode.Count; i++) excutingNode[i].Excuting(Clock.FrameTime);
    }

    protected override void OnStep() => DoUpdate();

    protected override void OnLateStep()
    {
        for (var i = 0; i < excutingNode.Count; i++) excutingNode[i].ExcutingLateUpdate(Clock.FrameTime);
    }

    /// <summary>One that began while the next scene was loading goes with the old one, and must not leave the game hidden.</summary>
    protected override void OnDestroy() => EndMovie();

    /// <summary>
    /// A character comes to its place with the first step that names it; a template's model begins anew with each step.
    /// </summary>
    private static void Enter(MCNode actor)
    {
        if (actor.mcType is not (NodeType.Character or NodeType.Template) || actor.root.IfExists() is not { } root) return;
        if (root.Position.Y >= ParkedHeight)
        {
            actor.ResetRootPos();
            actor.ResetRootRot();
        }
        if (actor.mcType != NodeType.Template) return;
        root.Active = false;
        root.Active = true;
    }

    private void OnExcuteEnd(NodeExcuteBase ex)
    {
        if (info is not { } story) return;
        excutingNode.Remove(ex);
        ex.node.isOn = true;
        foreach (var child in ex.node.GetChild())
        {
            if (child.mcType == NodeType.Routine) EndBranch(child);
            else PlayNode(child);
            // One of them may have been the last, or have begun another story.
            if (info != story) return;
        }
        if (story.nodes.TrueForAll(static node => node.isOn || node.parent.Count == 0)) EndMovie();
    }

    private void EndBranch(MCNode branch)
    {
        foreach (var first in branch.GetChild()) excutingNode.Find(step => step.node.mid == first.mid)?.ExcuteEnd();
    }

    private void ShowGameUI(bool show)
    {
        if (EditorMode) return;
        if (!show)
        {
            SceneObject?[] game =
            [
                ViewTree.UICamera?.Object, EntityManager.Instance.EntityTransformParent, World.Find(GameTag.Effect), CameraManager.Instance.mainCameraSceneObject,
                ViewTree.HudCanvas,
            ];
            // Parts that were hidden before the story stay hidden after it.
            sceneEntity = [.. game.Where(static part => part.Exists() && part.Active)!];
        }
        foreach (var part in sceneEntity) part.IfExists()?.Active = show;
    }
}
