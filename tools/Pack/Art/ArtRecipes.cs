using Pack.Bundles;

namespace Pack.Art;

/// <summary>Everything that is drawn or built by code.</summary>
internal static class ArtRecipes
{
    public static IEnumerable<BundleRecipe> All() =>
    [
        new("scenes/qingshi", [], _ => TownMap.Make()),
        new("scenes/zhuyuan", [], _ => CourtMap.Make()),
    ];
}
