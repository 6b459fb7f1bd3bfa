namespace MORV.EntityExt;

/// <summary>The present model of an entity. It is restored to its original state before it is returned.</summary>
internal sealed class AvatarModel
{
    private const int NoneYet = -1;

    // Shared lists: only one model at a time is dressed.
    private static readonly List<Mesh> Meshes = [];
    private static readonly List<Material?> Materials = [];
    private static readonly List<SceneObject?> Bones = [];

    private readonly AvatarCtrl owner;
    private readonly AvatarSlot<AvatarAssetModelWrap> model;
    private AvatarCombineSkinAsset? merged;

    /// <summary>The mesh, bones and materials that the model has without parts.</summary>
    private Mesh? ownMesh;
    private List<SceneObject?> ownBones = [];
    private List<Material?> ownMaterials = [];

    public AvatarModel(AvatarCtrl owner)
    {
        this.owner = owner;
        model = new(Borrow, Take, GiveBack, static handle => AvatarAssetsManager.Instance.ReclaimModelAsset(handle));
        model.Clear(NoneYet);
    }

    /// <summary>The flash of the model's own first material.</summary>
    public AvatarFlash Flash { get; } = new();

    public bool IsReady => model.IsReady;

    public Animator? Animator => model.Held?.Animator;

    public Material? MainMat => ownMaterials.Count > 0 ? ownMaterials[0] : null;

    private SceneRenderer? Renderer => model.Held?.Renderer;

    public void Set(int modelId, Action<bool> answer) => model.Set(modelId, answer);

    public void Show(bool isShown) => model.Held?.Enabled = isShown;

    public void SetShader() => owner.SetShader(MainMat);

    public SceneObject? GetPoint(int index) =>
        model.Held?.PropsProxy.Points is { } points && (uint)index < (uint)points.Count ? points[index].IfExists() : null;

    public void SetPosAndRotation(Vector3 position, Quaternion rotation)
    {
        if (model.Held?.Model is { } o) (o.Position, o.Rotation) = (position, rotation);
    }

    public void Clear()
    {
        Flash.Stop();
        model.Clear(NoneYet);
    }

    /// <summary>
    /// Shows the parts on the model: several meshes are merged into one; otherwise the model keeps its own mesh.
    /// </summary>
    public void Dress(AvatarPart[] parts)
    {
        if (Renderer is not { } renderer) return;
        Materials.Clear();
        if (renderer is SkinnedRenderer skinned) Dress(skinned, parts);
        if (merged is null)
            foreach (var part in parts)
                if (part.Mat is { } mat) Materials.Add(mat);
        renderer.SharedMaterials = Materials.Count > 0 ? Materials : ownMaterials;
    }

    private void Dress(SkinnedRenderer renderer, AvatarPart[] parts)
    {
        Meshes.Clear();
        Bones.Clear();
        var isMerged = parts.Count(static part => part.Skin is not null) > 1;
        var name = "";
        foreach (var part in parts)
        {
            if (!isMerged || part.Skin is not { } mesh
                || !AvatarAssetsManager.Instance.GetAvatarSkinBones(part.SkinId, out var bones)) continue;
            name += $"{part.SkinId},";
            Meshes.Add(mesh);
            Materials.Add(part.Mat ?? MainMat);
            foreach (var bone in bones) Bones.Add(FindBone(bone));
        }
        var before = merged;
        merged = Meshes.Count > 1 ? AvatarAssetsManager.Instance.GetCombineSkinAsset(name, Meshes) : null;
        AvatarAssetsManager.Instance.ReclaimCombineSkinAsset(before);
        if (merged is null) Materials.Clear();
        (renderer.Mesh, renderer.Bones) = merged is null ? (ownMesh, ownBones) : (merged.Skin, Bones);
    }

    private SceneObject? FindBone(string name)
    {
        var proxy = model.Held!.PropsProxy;
        var at = proxy.BonesName.IndexOf(name);
        return at >= 0 && at < proxy.Bones.Count ? proxy.Bones[at] : null;
    }

    private void Borrow(int id, Action<AvatarAssetModelWrap> answer) =>
        AvatarAssetsManager.Instance.GetModelAsset(id, handle =>
        {
            // A panel that closes destroys its figure's object at once, and the entity only at the frame's end.
            if (owner.Entity.sceneObject.Exists()) answer(handle);
            else AvatarAssetsManager.Instance.ReclaimModelAsset(handle);
        });

    private void Take(AvatarAssetModelWrap handle)
    {
        var layer = owner.Entity.LayerOfLooks;
        handle.Reset(owner.RootTransform, layer);
        if (handle.Renderer is { } renderer)
        {
            renderer.Object.Layer = GetRenderLayer(layer);
            // Creates a copy of the material, so that a flash colours no other entity.
            _ = renderer.Material;
            ownMaterials = renderer.SharedMaterials;
            if (renderer is SkinnedRenderer skinned) (ownMesh, ownBones) = (skinned.Mesh, skinned.Bones);
            SetShader();
        }
        Flash.MoveTo(MainMat);
        owner.HangEffects();
    }

    private void GiveBack(AvatarAssetModelWrap handle)
    {
        Flash.MoveTo(null);
        AvatarAssetsManager.SetShader(MainMat, false, false, false, 1);
        if (handle.Renderer is { } renderer)
        {
            renderer.SharedMaterials = ownMaterials;
            if (renderer is SkinnedRenderer skinned) (skinned.Mesh, skinned.Bones) = (ownMesh, ownBones);
        }
        AvatarAssetsManager.Instance.ReclaimCombineSkinAsset(merged);
        (merged, ownMesh, ownBones, ownMaterials) = (null, null, [], []);
        // Until the next model has loaded, effects are attached to the entity itself.
        owner.HangEffects();
        AvatarAssetsManager.Instance.ReclaimModelAsset(handle);
    }

    /// <summary>The shadow camera must see only models that cast a shadow in their own shape.</summary>
    private int GetRenderLayer(int layer)
    {
        var isInPanel = GameLayer.GetLayerName(layer) is GameLayer.UIModel or GameLayer.UI;
        return isInPanel || owner.Entity.IsShadow ? layer : GameLayer.GetLayer(GameLayer.Default);
    }
}
