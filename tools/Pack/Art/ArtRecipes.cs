/*
 * Gathers the recipes for art made by code into two lists: bundles, and single files that lie
 * beside them. A recipe holds its name, the source files it reads and a function that makes the
 * content, so listing the recipes builds no map. The maps are used more than once, as scenes and
 * again as grids for walking, and the court also as a list of walls.
 */
using Engine;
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
    /// <summary>
    /// A map with a scene of its own needs two entries here, one for the scene and one for its grid
    /// under the scene's number. Those in RoundMaps get both by themselves, with their names in
    /// lower case.
    /// </summary>
    public static IEnumerable<BundleRecipe> All(string content) =>
    [
        new BundleRecipe("scenes/scenelogin", [], LakeMap.Make),
        new BundleRecipe("scenes/sceneqingshi", [], TownMap.Make),
        new BundleRecipe("scenes/scenedukou", [], FerryMap.Make),
        new BundleRecipe("scenes/sceneyiguan", [], GuildMap.Make),
        new BundleRecipe("scenes/sceneshangu", [], ValleyMap.Make),
        new BundleRecipe("scenes/scenezhuyuan", [], CourtMap.Make),
        .. RoundMaps.All.Select(static map => new BundleRecipe("scenes/" + map.Name.ToLowerInvariant(), [], map.Make)),
        new BundleRecipe("config/config_findingconfs", [], static _ =>
        [
            WalkGrid.Make(1001, TownMap.Build()),
            WalkGrid.Make(1002, FerryMap.Build()),
            WalkGrid.Make(1003, GuildMap.Build()),
            WalkGrid.Make(1004, ValleyMap.Build()),
            WalkGrid.Make(3001, CourtMap.Build()),
            .. RoundMaps.All.Select(static map => WalkGrid.Make(map.Scene, map.Build())),
        ]),
        .. FigureRecipes.All(),
        .. InterfaceRecipes.All(),
        new BundleRecipe("font/sysfont/mainfont", [Font.SystemFont],
            static _ => [new Font(File.ReadAllBytes(Font.SystemFont)) { Name = "MainFont" }]),
        FightFont.Make(content),
        ShaderRecipe.Make(content),
        .. EffectRecipes.All(),
        .. ScreenArt.All(),
        .. SoundRecipes.All(),
    ];

    /// <summary>The files that lie beside the bundles.</summary>
    public static IEnumerable<FileRecipe> Files(string content) =>
    [
        BuiltInRecipe.Make(content),
        new FileRecipe("CG01.mp4", [], OpeningMovie.Make) { IsMedia = true },
        // For the sample server, whose fights take place in the court.
        new FileRecipe("walls.json", [], static () => CourtMap.Build().ListWalls()),
    ];
}
