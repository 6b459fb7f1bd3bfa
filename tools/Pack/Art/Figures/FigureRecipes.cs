using System.Text.Json;
using Engine;
using MORV.AvatarExt;
using Pack.Bundles;

namespace Pack.Art.Figures;

/// <summary>The bundles of all figures: models, their parts with materials, and the motions of a rider.</summary>
internal static class FigureRecipes
{
    /// <summary>The motions of a rider are loaded like a model.</summary>
    private const int RiderId = 8001;

    public static IEnumerable<BundleRecipe> All()
    {
        var figures = FigureArt.All().ToList();
        foreach (var figure in figures)
        {
            yield return new BundleRecipe($"prefab/model/{figure.Id}", [], _ => figure.Model());
            foreach (var (id, skin) in figure.Skins) yield return new BundleRecipe($"prefab/model/skin/s_{id}", [], _ => [skin]);
        }
        yield return new BundleRecipe($"prefab/model/{RiderId}", [], _ => RiderMotions(figures[0]));
        yield return new BundleRecipe("config/config_avatar", [], _ => [new BytesAsset("Avatar", ListBones(figures))]);
        foreach (var (name, kind) in new[] { ("m_1001", "Advance"), ("m_1002", "Advance Bump") })
            yield return new BundleRecipe($"prefab/model/material/{name}", [], others =>
                [new Material(others.At<Shader>($"shader#Q/Character {kind}")) { Name = name }]);
    }

    private static IEnumerable<Asset> RiderMotions(Figure hero)
    {
        var root = SceneObject.CreateStored(RiderId.ToString());
        MotionClip[] clips = [hero.Motions["Stand"], hero.Motions["Walk"]];
        root.Add<AnimationClipProxy>().Clips = clips;
        return [new Template(root) { Name = RiderId.ToString() }, .. clips];
    }

    /// <summary>
    /// The names of the bones that each skin uses: the game merges skins, and binds the merged mesh by these names.
    /// </summary>
    private static byte[] ListBones(List<Figure> figures) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        ListSkin = figures.SelectMany(static f => f.Skins.Keys.Select(skin => new { SkinId = skin, ListBone = f.Rig.Names })),
    });
}
