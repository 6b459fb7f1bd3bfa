/*
 * Lists the recipes that turn the painters of this namespace into bundles. Three tables pair a
 * name or id with a paint function, and All yields a recipe for each entry plus one for the stage
 * material. The painting sits inside the recipes' functions, so enumerating All paints nothing.
 * Make can also be called directly to paint a single atlas by name.
 */
using Engine;
using Pack.Art.Painting;
using Pack.Bundles;

namespace Pack.Art.Interface;

/// <summary>The bundles of interface pictures.</summary>
internal static class InterfaceRecipes
{
    /// <summary>
    /// In nested calls the inner painter runs first, so for "common" the controls are added before
    /// the marks. Both write into one atlas and share its names.
    /// </summary>
    private static readonly (string Name, Func<Atlas, Atlas> Paint)[] Atlases =
    [
        ("common", static atlas => Marks.AddCommonTo(Controls.AddTo(atlas))),
        ("fight", static atlas => Marks.AddFightTo(SkillIcons.AddStatesTo(atlas))),
        ("skill", SkillIcons.AddTo),
        ("emoji", Faces.AddTo),
        ("head", static atlas => HeroSheets.AddTo(Portraits.AddTo(atlas))),
        ("item", Items.AddTo),
        ("story", static atlas => atlas.Add("story_lights", Paintings.CourtAtNight())),
        ("login", static atlas => atlas.Add("name", Wordmark.Alone())),
    ];

    /// <summary>Textures by their path below "UI".</summary>
    private static readonly (string Name, Func<Picture> Paint)[] Pictures =
    [
        ("Textures/Loading/pic_loading_1", Paintings.Dawn),
        ("Textures/Loading/pic_loading_2", Paintings.Lion),
        ("Textures/Loading/pic_loading_3", Paintings.Market),
        ("Textures/Loading/pic_loading_4", static () => Paintings.Sunrise(1334)),
        ("Textures/Loading/pic_loading_5", static () => Paintings.Sunrise(1624)),
        ("Textures/Loading/pic_loading_6", static () => Paintings.Sunrise(2667)),
        ("Textures/PvpLoading/stone_lion", static () => Paintings.Alone(3001, "Skill3", 0.5f, 1.8f, 8)),
        ("Textures/Hero/bg_hero_1", static () => Paintings.Empty(true)),
        ("Textures/Hero/bg_hero_2", static () => Paintings.Empty(false)),
        ("Textures/Hero/stage_hero_1", static () => HeroSheets.Podium(Ink.Elements[0])),
        ("Textures/Hero/stage_hero_2", static () => HeroSheets.Podium(Ink.Elements[2])),
        ("RenderTexture", static () => new Picture(256, 256)),
    ];

    /// <summary>Materials of the notice board.</summary>
    private static readonly (int Id, Func<Picture> Paint)[] Posters =
    [
        (70000, static () => Paintings.Poster(4002, [], "热茶", Ink.Jade, 1, 4.6f)),
        (70001, static () => Paintings.Poster(1001, [1001, 1101, 1301], "剑客", Palette.Water, 1, 4.6f)),
        (70002, static () => Paintings.Poster(1001, [1003, 1102], "术士", Palette.Lantern, 1, 4.6f)),
        (70003, static () => Paintings.Poster(3001, [], "悬赏", Ink.Warning, 1.9f, 8.4f)),
    ];

    public static IEnumerable<BundleRecipe> All()
    {
        foreach (var (name, paint) in Atlases)
            yield return new BundleRecipe("ui/sprites/" + name, [], _ => Make(name)) { IsMedia = true };
        // The bundle path is in lower case but the texture keeps its own:
        // "Textures/Hero/bg_hero_1" gives the bundle "ui/textures/hero/bg_hero_1" with the texture
        // "bg_hero_1". The loop variables are new in each round, so a function that runs later
        // still has its own paint.
        foreach (var (name, paint) in Pictures)
            yield return new BundleRecipe("ui/" + name.ToLowerInvariant(), [], _ => [paint().ToTexture(Path.GetFileName(name))])
            { IsMedia = true };
        // This material has no picture of its own; it takes its shader from the assets handed to
        // the function, under exactly this key.
        yield return new BundleRecipe("ui/textures/stage", [], static others =>
            [new Material(others.At<Shader>("shader#Unlit/Stage")) { Name = "figure" }]);
        foreach (var (id, paint) in Posters) yield return new BundleRecipe($"prefab/model/material/m_{id}", [], _ =>
            PosterMaterial(id, paint()));
    }

    private static IEnumerable<Asset> PosterMaterial(int id, Picture picture)
    {
        var texture = picture.ToTexture("poster");
        texture.Filter = TextureFilter.Smooth;
        // The texture is returned beside the material that refers to it, so that both belong to
        // the bundle.
        return [new Material { Name = "m_" + id, MainTexture = texture }, texture];
    }

    /// <summary>
    /// Starts with an empty atlas on each call. The name must match an entry exactly, including
    /// case, or First throws.
    /// </summary>
    public static IEnumerable<Asset> Make(string atlas) => Atlases.First(a => a.Name == atlas).Paint(new Atlas(atlas)).Make();
}
