using Pack.Art.BuiltIn;
using Pack.Art.Effects;
using Pack.Art.Figures;
using Pack.Art.Interface;
using Pack.Art.Maps;
using Pack.Art.Movies;
using Pack.Art.Shaders;
using Pack.Art.Sounds;
using Pack.Bundles;

namespace Pack.Art;

/// <summary>Everything that is drawn or built by code.</summary>
internal static class ArtRecipes
{
    public static IEnumerable<BundleRecipe> All(string content) =>
    [
        new BundleRecipe("scenes/scenelogin", [], LakeMap.Make),
        new BundleRecipe("scenes/sceneqingshi", [], TownMap.Make),
        new BundleRecipe("scenes/scenezhuyuan", [], CourtMap.Make),
        new BundleRecipe("config/config_findingconfs", [], static _ =>
        [
            WalkGrid.Make(1001, "SceneQingshi", TownMap.Half, TownMap.Build().Finish()),
            WalkGrid.Make(2001, "SceneZhuyuan", CourtMap.Half, CourtMap.Build().Finish()),
        ]),
        .. FigureRecipes.All(),
        .. InterfaceRecipes.All(),
        FightFont.Make(content),
        ShaderRecipe.Make(content),
        .. EffectRecipes.All(),
        .. ScreenArt.All(),
        .. SoundRecipes.All(),
    ];

    /// <summary>What lies beside the bundles.</summary>
    public static IEnumerable<FileRecipe> Files(string content) =>
    [
        BuiltInRecipe.Make(content),
        new FileRecipe("CG01.mp4", [], OpeningMovie.Make) { IsMedia = true },
    ];
}
