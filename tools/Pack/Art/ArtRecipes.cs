using Engine;
using Pack.Bundles;

namespace Pack.Art;

/// <summary>Everything that is drawn or built by code.</summary>
internal static class ArtRecipes
{
    public static IEnumerable<BundleRecipe> All()
    {
        yield return new BundleRecipe("scenes/qingshi", [], static _ => TownMap.Make());
        yield return new BundleRecipe("scenes/zhuyuan", [], static _ => CourtMap.Make());
        yield return new BundleRecipe("prefab/model/material/m_1001", [], static _ => [new Material { Name = "m_1001" }]);
        foreach (var figure in new[] { HeroArt.Make() })
        {
            yield return new BundleRecipe($"prefab/model/{figure.Id}", [], _ => figure.Model());
            foreach (var (id, skin) in figure.Skins) yield return new BundleRecipe($"prefab/model/skin/s_{id}", [], _ => [skin]);
        }
    }
}
