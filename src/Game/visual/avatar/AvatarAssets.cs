using MORV.AvatarExt;

namespace MORV.EntityExt;

/// <summary>A copy of a model for a single user, who may move and colour it.</summary>
public sealed class AvatarAssetModelWrap : IAssetHandle<Template>
{
    /// <summary>The place of idle models, far above every scene. Lending a model costs no more than a new parent.</summary>
    public static readonly Vector3 AwayPos = new(0, 10000, 0);

    private AnimationGraph? graph;
    private SortingOrders orders;

    public int Id { get; private set; }

    public bool Exists => Model.Exists();

    public SceneObject Model { get; private set; } = null!;

    public ModelPropsProxy PropsProxy { get; private set; } = null!;

    public SceneRenderer? Renderer => PropsProxy.Renderer.IfExists();

    public Animator? Animator => PropsProxy.Animator.IfExists();

    public bool Enabled
    {
        set => Renderer?.Enabled = value;
    }

    bool IAssetHandle<Template>.Init(Template asset, int id)
    {
        if (asset.Root.Get<ModelPropsProxy>() is null) return false;
        (Id, Model) = (id, asset.Copy());
        PropsProxy = Model.Get<ModelPropsProxy>()!;
        (graph, orders) = (Animator?.Graph, new SortingOrders(Model));
        return true;
    }

    /// <summary>Attaches the model to its user; it is still invisible.</summary>
    public void Reset(SceneObject parent, int layer)
    {
        Place(parent, Vector3.Zero);
        GameLayer.SetLayer(Model, layer, recursive: true);
        Animator?.Enabled = true;
    }

    void IAssetHandle<Template>.Park()
    {
        Place(AvatarAssetsManager.Instance.AssetRoot, AwayPos);
        // Setting the graph also restores its parameters and the weights of its layers.
        if (Animator is { } animator) (animator.Enabled, animator.Speed, animator.Graph) = (false, 1, graph);
        orders.Restore();
        if (Renderer is SkinnedRenderer skinned) skinned.UpdatesOffScreen = false;
    }

    void IAssetHandle<Template>.Dispose() => Model.Destroy();

    private void Place(SceneObject parent, Vector3 position)
    {
        Model.SetParent(parent, keepWorldPose: false);
        (Model.LocalPosition, Model.LocalRotation, Model.LocalScale) = (position, Quaternion.Identity, Vector3.One);
        Enabled = false;
    }
}

/// <summary>The mesh of a part, shared by all of its users.</summary>
public sealed class AvatarAssetSkinWrap : IAssetHandle<Mesh>
{
    public int Id { get; private set; }

    public bool Exists => Skin.Exists();

    public Mesh Skin { get; private set; } = null!;

    bool IAssetHandle<Mesh>.Init(Mesh asset, int id)
    {
        (Id, Skin) = (id, asset);
        return true;
    }

    void IAssetHandle<Mesh>.Park() { }

    void IAssetHandle<Mesh>.Dispose() { }
}

/// <summary>A copy of a material for a single user, since flashes change it.</summary>
public sealed class AvatarAssetMatWrap : IAssetHandle<Material>
{
    public int Id { get; private set; }

    public bool Exists => Mat.Exists();

    public Material Mat { get; private set; } = null!;

    bool IAssetHandle<Material>.Init(Material asset, int id)
    {
        (Id, Mat) = (id, new Material(asset));
        return true;
    }

    void IAssetHandle<Material>.Park() { }

    void IAssetHandle<Material>.Dispose() => Mat.Destroy();
}
