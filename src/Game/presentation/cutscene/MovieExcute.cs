using System.Runtime.CompilerServices;

namespace DAruviva;

/// <summary>
/// Plays one story: creates its actors, hides the game, runs a <see cref="NodeExcuteBase"/> for each current step and starts the
/// steps after it. At the end, or when the player skips the rest, the game is shown again.
/// </summary>
public sealed partial class MovieExcute : Component
{
    internal const string StoryLayer = "Story Layer";
    internal const float FieldOfView = 45;

    /// <summary>Where actors are before their first step and after their last one.</summary>
    internal static readonly Vector3 Parked = new(0, 1000, 0);

    private const float ParkedHeight = 900;
    private const string ViewTemplate = "Prefab/UI/Other/MCStoryUI";

    /// <summary>Node types without an entry here are actors.</summary>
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

    /// <summary>The current steps, in the order of their start.</summary>
    private readonly List<NodeExcuteBase> excutingNode = [];
    private MCView? mcView;
    private SceneObject[] sceneEntity = [];

    /// <summary>Plays the story in `info` when the component starts.</summary>
    [Stored] public bool AutoPlayOnAwake { get; set; }

    /// <summary>For a scene without the game: actors are plain models, and nothing is hidden.</summary>
    [Stored] public bool EditorMode { get; set; }

    /// <summary>The story; null once it has ended.</summary>
    public MCNodeInfo? info { get; set; }

    /// <summary>The camera that the story created last.</summary>
    public Camera? mainCamera { get; private set; }

    public bool isPlaying { get; private set; }

    /// <summary>Called once, when the story has ended.</summary>
    public Action? onFinish { get; set; }

    /// <summary>Any camera that shows the scene, for a story without its own.</summary>
    internal static Camera? AnyCamera => Camera.FindFor(GameLayer.GetLayer(GameLayer.Default));

    /// <summary>Prepares all nodes. The story starts when its view has loaded.</summary>
    public void Init(MCNodeInfo src)
    {
        info = src;
        CoreDispatcher.AddEventListener(CoreEvent.SCENE_START_CHANGE_SCENE, EndMovie);
        Connect(src.nodes);
        foreach (var node in src.nodes) Prepare(node);
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, ViewTemplate, template =>
        {
            // The template stays loaded, since the next story may start within a frame.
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
        // The story may have ended within the call.
        if (info is null) return;
        ShowGameUI(false);
        // Its children begin now: otherwise one picture would show the empty stage before a mask that covers it.
        excutingNode.Find(step => step.node == entry)?.Excuting(0);
    }

    public void PlayNode(MCNode node)
    {
        if (info is null || node.mcType is NodeType.Character or NodeType.Template) return;
        if (!Executors.TryGetValue(node.mcType, out var create))
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"无对应解析类:{node.title}  {node.mcType}");
            return;
        }
        // Steps that lead back to themselves without taking time would exhaust the stack, which ends the process.
        if (!RuntimeHelpers.TryEnsureSufficientExecutionStack())
        {
            GameLogManager.Instance.LogError(
                GameLogDefine.Default, $"The story ends, since a step follows itself at once: {node.title}");
            EndMovie();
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
        // Added first, since the step may end within the call.
        excutingNode.Add(step);
        step.ExcuteBegin(mcView, mainCamera, OnExcuteEnd);
    }

    /// <summary>Ends the story at once, including steps that still run.</summary>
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
        // Hidden at once, so that no actor appears in the game's next picture.
        Object.Active = false;
        Object.Destroy();
        onFinish?.Invoke();
    }

    protected override void OnStart()
    {
        if (EditorMode) ConfigManager.isResourcesLoad = false;
        if (AutoPlayOnAwake && info is { } story) Init(story);
    }

    /// <summary>Steps that start during the loop are updated too.</summary>
    public void DoUpdate()
    {
        for (var i = 0; i < excutingNode.Count; i++) excutingNode[i].Excuting(Clock.FrameTime);
    }

    protected override void OnStep() => DoUpdate();

    protected override void OnLateStep()
    {
        for (var i = 0; i < excutingNode.Count; i++) excutingNode[i].ExcutingLateUpdate(Clock.FrameTime);
    }

    /// <summary>
    /// A story that began while the next scene was loading is destroyed with the old scene, and must show the game again.
    /// </summary>
    protected override void OnDestroy() => EndMovie();

    /// <summary>Places an actor at its first step. A template's model restarts with each step.</summary>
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
            // The step may have ended the story or started another one.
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
                ViewTree.UICamera?.Object, EntityManager.Instance.EntityTransformParent, World.Find(GameTag.Effect),
                CameraManager.Instance.mainCameraSceneObject, ViewTree.HudCanvas,
            ];
            // Parts that were already hidden must stay hidden afterwards.
            sceneEntity = [.. game.Where(static part => part.Exists() && part.Active)!];
        }
        else
        {
            CameraSmoothManager.GetInstance()?.EndEffectsOfHits();
        }
        foreach (var part in sceneEntity) part.IfExists()?.Active = show;
    }
}
