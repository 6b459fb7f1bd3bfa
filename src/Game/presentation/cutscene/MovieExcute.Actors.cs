namespace DAruviva;

public sealed partial class MovieExcute
{
    private const float MostSecondsForModel = 3;

    /// <summary>Layers that a story's camera doesn't show.</summary>
    private static readonly string[] Unseen = ["UI", "StoryUI", GameLayer.Wall, GameLayer.UIModel];

    private readonly List<LoadEntityHelp> EntityPool = [];

    /// <summary>Creates an actor, which is removed at the story's end.</summary>
    public LoadEntityHelp AddEntity(MCNode node, string id, string isRole)
    {
        var actor = new LoadEntityHelp(node, id, isRole, this);
        EntityPool.Add(actor);
        StartRoutine(ShowStoryLayer(node.root!));
        return actor;
    }

    /// <summary>Creates an actor's object at the node's position, as a child of the story's object.</summary>
    internal SceneObject AddRoot(MCNode node)
    {
        node.root = new SceneObject(node.title) { Position = node.pos, Rotation = Space.FromAngles(node.rot) };
        node.root.SetParent(Object);
        return node.root;
    }

    /// <summary>
    /// Connects the nodes by their numbers. The first of two equal numbers counts; unknown numbers are skipped.
    /// </summary>
    private static void Connect(List<MCNode> nodes)
    {
        var byId = new Dictionary<int, MCNode>();
        foreach (var node in nodes) byId.TryAdd(node.mid, node);
        foreach (var node in nodes)
        {
            foreach (var id in node.parent.ToArray()) if (byId.TryGetValue(id, out var parent)) node.AddParent(parent);
            foreach (var id in node.child.ToArray()) if (byId.TryGetValue(id, out var child)) node.AddChild(child);
        }
    }

    private void Prepare(MCNode node)
    {
        node.isOn = node.mcType is NodeType.Camera or NodeType.Character or NodeType.Template or NodeType.Empty;
        if (!node.isOn || node.root.Exists()) return;
        switch (node.mcType)
        {
            case NodeType.Character: AddEntity(node, node.value, node.value2); break;
            case NodeType.Template: _ = new McLoadTemplateHelp(node, node.value, this); break;
            case NodeType.Camera: AddCamera(AddRoot(node)); break;
            default: AddRoot(node); break;
        }
        if (node.mcType is NodeType.Character or NodeType.Template) node.SetRootPos(Parked);
    }

    private void AddCamera(SceneObject root)
    {
        mainCamera = root.Add<Camera>();
        mainCamera.FieldOfView = FieldOfView;
        mainCamera.LayerMask &= ~(uint)GameLayer.GetLayerMask(Unseen);
        if (CameraManager.Instance.mainCamera is { } game)
            (mainCamera.Clear, mainCamera.ClearColor) = (game.Clear, game.ClearColor);
    }

    /// <summary>Switches on the animation layer for stories as soon as the actor's model has loaded.</summary>
    private static IEnumerator<Wait> ShowStoryLayer(SceneObject root)
    {
        var end = Clock.RealTime + MostSecondsForModel;
        while (root.Exists() && Clock.RealTime < end)
        {
            yield return Wait.FrameEnd;
            if (root.IfExists()?.GetBelow<Animator>(hiddenToo: true) is not { } animator) continue;
            if (animator.LayerCount > 1) animator.SetLayerWeight(1, 1);
            else GameLogManager.Instance.LogError(GameLogDefine.Default, $"此角色未设置animator动画层: {animator.Object.Name}");
            yield break;
        }
    }
}
