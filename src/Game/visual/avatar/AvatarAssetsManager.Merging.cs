using System.Diagnostics.CodeAnalysis;

namespace MORV.EntityExt;

/// <summary>Merged meshes of several parts, shared by all entities with the same parts.</summary>
public sealed partial class AvatarAssetsManager
{
    private readonly Dictionary<string, AvatarCombineSkinAsset> merged = [];
    private Dictionary<int, List<string>>? bonesOfSkins;

    /// <summary>The names of the bones for the skin's vertices, in their order. The list must not be changed.</summary>
    public bool GetAvatarSkinBones(int skinId, [NotNullWhen(true)] out List<string>? bones)
    {
        bonesOfSkins ??= ReadBones();
        if (bonesOfSkins.TryGetValue(skinId, out bones)) return true;
        GameLogManager.Instance.LogError(GameLogDefine.Default,
            $"【Avatar Skin Error】Skin({skinId})'s Config is not Existing, Check Avatar.json.");
        return false;
    }

    /// <summary>The merged mesh of these parts. The user must return it; a mesh that still exists is reused.</summary>
    public AvatarCombineSkinAsset GetCombineSkinAsset(string name, List<Mesh> parts)
    {
        if (!merged.TryGetValue(name, out var asset))
            merged[name] = asset = new AvatarCombineSkinAsset(MeshMerger.Merge(name, parts));
        asset.ReferencedCount++;
        return asset;
    }

    public void ReclaimCombineSkinAsset(AvatarCombineSkinAsset? asset)
    {
        if (asset is not null) asset.ReferencedCount--;
    }

    /// <summary>Destroys the merged meshes without users.</summary>
    public void ClearCombineSkinAsset()
    {
        foreach (var (name, asset) in merged)
        {
            if (asset.ReferencedCount > 0) continue;
            asset.Skin.Destroy();
            merged.Remove(name);
        }
    }

    private static Dictionary<int, List<string>> ReadBones()
    {
        var bones = new Dictionary<int, List<string>>();
        if (ConfigManager.Instance.GetConfigText("Avatar") is not { Length: > 0 } text) return bones;
        foreach (var skin in new JsonNode(Json.Deserialize(text))["ListSkin"].toList())
            bones[skin["SkinId"].toInt()] = [.. skin["ListBone"].toList().Select(static bone => bone.toString())];
        return bones;
    }
}

/// <summary>A merged mesh and the number of its users.</summary>
public sealed class AvatarCombineSkinAsset(Mesh skin)
{
    public Mesh Skin => skin;

    public int ReferencedCount { get; set; }
}
