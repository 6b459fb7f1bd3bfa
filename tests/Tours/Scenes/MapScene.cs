/*
 * Lists the map scenes by name and builds them on demand. `Scenes` pairs each name with an action,
 * and most of these just call `SurroundingsScene.Build` with a map and a place. The others build
 * the map first and then change it: they place figures for a fight, a boss or a beast, or switch
 * the lightmap for night. Figures come from `AddFigure`, which copies a model, dresses it if skins
 * are given, and starts an action.
 */
using MORV.AvatarExt;
using Pack.Tables;

namespace Tours.Scenes;

/// <summary>The maps of the sample game as players see them, with a figure for scale.</summary>
internal static class MapScene
{
    /// <summary>
    /// Asks `SampleGame.Load` at every read; dressed and undressed figures alike use this one
    /// material.
    /// </summary>
    private static Material Skin => SampleGame.Load<Material>("prefab/model/material/m_1001");

    /// <summary>
    /// Each read builds the whole list anew, including the rows of the scene table, while a map is
    /// built when its action is called. Of several rows with the same `SceneName` the first one
    /// counts, and its `DefaultPos` is the place. The key keeps the spelling of the table, but the
    /// map is looked up in lower case.
    /// </summary>
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("map-market", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(0, 0, 4))),
        new("map-gate-north", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(0, 0, 12.5f))),
        new("map-quay", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(3, 0, -3.5f))),
        new("map-shore", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(-12, 0, -10))),
        new("map-west", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(-14, 0, 3))),
        new("map-town", static () => SurroundingsScene.Build("sceneqingshi", new Vector3(0, 0, 0), 62, 56)),
        new("map-night", static () => BuildNight(new Vector3(2.6f, 0, 5.5f))),
        new("map-night-quay", static () => BuildNight(new Vector3(-2.2f, 0, -5.9f))),
        new("map-ferry", static () => SurroundingsScene.Build("scenedukou", new Vector3(0, 0, 0))),
        new("map-stage", static () => SurroundingsScene.Build("scenedukou", new Vector3(1, 0, 13))),
        new("map-road", static () => SurroundingsScene.Build("scenedukou", new Vector3(0, 0, -8))),
        new("map-river", static () => SurroundingsScene.Build("scenedukou", new Vector3(0, 0, 0), 46, 52)),
        new("map-guild", static () => SurroundingsScene.Build("sceneyiguan", new Vector3(1, 0, -1))),
        new("map-guild-hall", static () => SurroundingsScene.Build("sceneyiguan", new Vector3(-2, 0, 7))),
        new("map-valley", static () => SurroundingsScene.Build("sceneshangu", new Vector3(0, 0, 4))),
        new("map-fields", static () => SurroundingsScene.Build("sceneshangu", new Vector3(-8, 0, 2))),
        new("map-brook", static () => SurroundingsScene.Build("sceneshangu", new Vector3(8, 0, -2))),
        new("map-tower", static () => SurroundingsScene.Build("sceneguta", new Vector3(0, 0, 1))),
        new("map-floor", static () => SurroundingsScene.Build("scenetaceng", new Vector3(0, 0, 0))),
        new("map-front", static () => SurroundingsScene.Build("scenezhanqi", new Vector3(0, 0, 0))),
        new("map-ridge", static () => BuildBeast("sceneshiling", 3001, 1.4f)),
        new("map-well", static () => BuildBeast("scenesuolong", 3002, 1)),
        new("map-camp", static () => SurroundingsScene.Build("scenelieying", new Vector3(1, 0, 0))),
        new("map-lair", static () => BuildBeast("scenelongxue", 3002, 1)),
        new("map-yard", static () => SurroundingsScene.Build("scenezhuyuan", new Vector3(0, 0, -13))),
        new("map-gate", static () => SurroundingsScene.Build("scenezhuyuan", new Vector3(1, 0, -4.5f))),
        new("map-lion", static () => SurroundingsScene.Build("scenezhuyuan", new Vector3(0, 0.3f, 9))),
        new("map-fight", BuildFight),
        new("map-boss", BuildBoss),
        new("map-hall", static () => SurroundingsScene.Build("scenezhuyuan", new Vector3(2, 0.3f, 15))),
        new("map-court", static () => SurroundingsScene.Build("scenezhuyuan", new Vector3(0, 0, 2), 52, 58)),
        // Every map by its own name, at the place where players arrive.
        .. TablePacker.ReadRows<ConfigSerDataScene>(Path.Combine(SampleGame.Content, "tables", "Scene.txt"))
            .DistinctBy(static row => row.SceneName).Select(static row => KeyValuePair.Create(row.SceneName,
                (Action)(() => SurroundingsScene.Build(row.SceneName.ToLowerInvariant(), new Vector3(row.DefaultPos))))),
    ];

    /// <summary>A crowded fight, whose figures a player must tell apart at a glance.</summary>
    private static void BuildFight()
    {
        SurroundingsScene.Build("scenezhuyuan", new Vector3(0, 0, -9));
        // The object belongs to the map, so this must follow `Build`. Without "SceneWall" or its
        // child "1" the scene fails here.
        World.Find("SceneWall")!.Find("1")!.Active = true;
        // Two figures, this one and the last, stand at the near end and are turned by 20 and 40
        // degrees. The others are turned by 120 to 250 degrees, so the two sides roughly face each
        // other.
        AddFigure(5001, new Vector3(-1.7f, 0, -9.8f), 20, "Run");
        AddFigure(2001, new Vector3(-2.4f, 0, -6.4f), 150, "Attack1");
        AddFigure(2001, new Vector3(-0.6f, 0, -5.6f), 175, "Run");
        AddFigure(2001, new Vector3(1.6f, 0, -6.2f), 205, "Skill1_1");
        AddFigure(2001, new Vector3(2.9f, 0, -8.4f), 250, "Idle");
        AddFigure(2011, new Vector3(-4.6f, 0, -7.6f), 120, "Idle");
        foreach (var (x, z) in new[] { (4.6f, -4.6f), (-3.4f, -3.6f) }) AddFigure(2002, new Vector3(x, 0, z), 190, "Attack1");
        AddFigure(2003, new Vector3(5.2f, 0, -8), 240, "Idle");
        // The only figure here dressed from skins: the meshes of 1003 and 1102 are merged into
        // one.
        AddFigure(1001, new Vector3(-3, 0, -10.6f), 40, "Skill4_1", 1003, 1102);
    }

    private static void BuildBoss()
    {
        SurroundingsScene.Build("scenezhuyuan", new Vector3(0, 0.3f, 7));
        // The height of 0.3 repeats that of the place above. `AddFigure` takes positions as they
        // are and does not look for the ground.
        AddFigure(3001, new Vector3(0.6f, 0.3f, 12.4f), 185, "Attack1");
        AddFigure(2002, new Vector3(-4.6f, 0.3f, 10), 160, "Run");
    }

    private static void BuildNight(Vector3 place)
    {
        SurroundingsScene.Build("sceneqingshi", place);
        // Automatic turning is stopped first, so that it does not replace the lightmap chosen by
        // hand in the next line. Nothing here switches it on again.
        LightmapTurnManager.Instance.LightmapTurnAuto = false;
        LightmapTurnManager.Instance.TurnLightmapManually(1);
    }

    private static void BuildBeast(string map, int beast, float size)
    {
        // The view is set up around (-1, 0, 0), while the beast stands further back at z = 4.8.
        SurroundingsScene.Build(map, new Vector3(-1, 0, 0));
        // `AddFigure` leaves the scale alone and returns the object, so the size is applied here,
        // equally on all axes.
        AddFigure(beast, new Vector3(0, 0, 4.8f), 180).LocalScale = new Vector3(size);
    }

    /// <summary>Adds a figure that plays an action, dressed in skins by their numbers.</summary>
    public static SceneObject AddFigure(int model, Vector3 place, float yaw, string action = "Idle", params int[] skins)
    {
        var figure = SampleGame.Load<Template>($"prefab/model/{model}").Copy();
        (figure.Position, figure.Angles) = (place, new Vector3(0, yaw, 0));
        // The model must carry this component with a renderer and an animator; if one is missing,
        // the figure fails here or below.
        var parts = figure.Get<ModelPropsProxy>()!;
        var renderer = (SkinnedRenderer)parts.Renderer!;
        // Without skins the model keeps its own mesh and bones and gets just the material.
        if (skins.Length > 0)
        {
            // Copied before the renderer is changed, because this one set is repeated for each
            // skin below.
            var bones = renderer.Bones.ToArray();
            renderer.Mesh = MeshMerger.Merge("dressed",
                [.. skins.Select(static id => SampleGame.Load<Mesh>($"prefab/model/skin/s_{id}"))]);
            // The merged mesh expects a full set of bones per skin, in the order of the skins.
            // With two skins and 30 bones the list has 60 entries; a single set would leave the
            // second part without its bones.
            renderer.Bones = [.. skins.SelectMany(_ => bones)];
            // One material for each merged part, though all of them are the same.
            renderer.SharedMaterials = [.. skins.Select(static _ => Skin)];
        }
        else renderer.SharedMaterial = Skin;
        // Comes last, when mesh, bones and materials fit together.
        parts.Animator!.Play(action);
        return figure;
    }
}
