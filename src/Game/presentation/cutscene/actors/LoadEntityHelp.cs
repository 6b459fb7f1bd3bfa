/*
 * Turns a story node into a visible actor under a root object from the MovieExcute. The
 * constructor takes the model and skin ids from a config row, then either adds an entity to the
 * current scene or, in editor mode, loads the bare model. Only the entity path sets gid, which
 * Dispose later uses to find and remove that entity.
 */
using System.Globalization;

namespace DAruviva;

/// <summary>An actor of a story, which is an entity of the current scene.</summary>
public sealed class LoadEntityHelp
{
    private const int FirstLook = 1;
    private const int LooksOfModel = 100;

    /// <summary>
    /// Stays 0 in editor mode and when the scene gave no entity.
    /// </summary>
    private long gid;

    /// <param name="id">The id of a row of "Hero" or "Char".</param>
    /// <param name="isRole">"true" for the player's own hero with its present look.</param>
    public LoadEntityHelp(MCNode node, string id, string isRole, MovieExcute parent)
    {
        // Text that is not a bool counts as false, so the id is then looked up in "Char".
        var isOwn = bool.TryParse(isRole, out var says) && says;
        var data = new EntityData
        {
            name = node.title,
            bornPos = node.pos,
            lifeTime = -1,
            entityType = EntityType.StoryRole,
            display = new int[5],
        };
        // An unreadable id becomes row 0. A missing row is only logged: the root is still added,
        // and the model id stays at its default.
        _ = int.TryParse(id, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var row);
        if (!(isOwn ? TakeHero(data, row) : TakeChar(data, row)))
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"{(isOwn ? "Hero" : "Char")}表读取错误，请更新：{id}");
        var root = parent.AddRoot(node);
        if (parent.EditorMode) LoadModel(root, data.modelId);
        else Add(root, data, isOwn);
    }

    public void Dispose()
    {
        // The entity may have been removed already, and its object reused.
        if (EntityManager.Instance.GetUpdateEntity(gid) is not { } entity) return;
        // Layer 1 gets its weight back to 0 before removal, because the object may serve another
        // entity afterwards.
        entity.SetAnimatorLayerWeight(1, 0);
        ScenesManager.Instance.currentScene?.RemoveEntity(entity);
    }

    private static bool TakeHero(EntityData data, int id)
    {
        if (ConfigHelper<ConfigSerDataHero>.Default.Find(id) is not { } row) return false;
        (data.modelId, data.bodySkinId, data.bodyMatId, data.weaponSkinId, data.weaponMatId) =
            (row.ModelId, row.BodySkinId, row.BodyMatId, row.WeaponSkinId, row.WeaponMatId);
        return true;
    }

    /// <summary>
    /// Unlike in "Hero", the body material is a list here; the first entry counts, and an empty or
    /// missing list gives 0.
    /// </summary>
    private static bool TakeChar(EntityData data, int id)
    {
        if (ConfigHelper<ConfigSerDataChar>.Default.Find(id) is not { } row) return false;
        (data.modelId, data.bodySkinId, data.bodyMatId, data.weaponSkinId, data.weaponMatId) =
            (row.ModelId, row.BodySkinId, row.BodyMatId is [var material, ..] ? material : 0, row.WeaponSkinId, row.WeaponMatId);
        return true;
    }

    private void Add(SceneObject root, EntityData data, bool isOwn)
    {
        // The player's present look replaces what the "Hero" row gave; without SelfData the row's
        // look stays.
        if (isOwn && CityModel.Instance.SelfData is { } self)
        {
            (data.modelId, data.bodySkinId, data.bodyMatId, data.weaponSkinId, data.weaponMatId, data.attrId) =
                (self.modelId, self.bodySkin, self.bodyMat, self.weaponSkin, self.weaponMat, self.heroType);
        }
        if (ScenesManager.Instance.currentScene?.AddEntity(data) is not { } entity) return;
        gid = entity.gid;
        var figure = entity.sceneObject;
        // With a neutral local pose the figure stands exactly on the root and follows it when
        // steps move or turn it.
        figure.SetParent(root, keepWorldPose: false);
        (figure.LocalPosition, figure.LocalRotation, figure.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    /// <summary>Loads the model in its first look, for a scene without entities.</summary>
    private static void LoadModel(SceneObject root, int modelId)
    {
        var resources = ResourceManager.Instance;
        // Model 6003 gives look 6003 * 100 + 1 = 600301, the id for both skin and material.
        var look = modelId * LooksOfModel + FirstLook;
        Load<Template>(AssetType.Model, modelId, template =>
        {
            var renderer = template.Copy(root).GetBelow<SkinnedRenderer>(hiddenToo: true);
            if (renderer is null) return;
            renderer.Object.LocalRotation = Space.FromAngles(-90, 0, 0);
            Load<Mesh>(AssetType.ModelSkin, look, mesh => renderer.Mesh = mesh);
            Load<Material>(AssetType.ModelMat, look, material => renderer.SharedMaterials = [material]);
        });

        void Load<T>(AssetType type, int id, Action<T> take) where T : Asset
        {
            var name = resources.GetAssetName(type, id);
            if (!resources.IsKnown(type, name)) return;
            resources.LoadAsset<T>(type, name, asset =>
            {
                // Loading may finish after the story has removed the root, and then the asset is
                // dropped.
                if (asset is not null && root.Exists()) take(asset);
            });
        }
    }
}
