/*
 * Maps scene names to the actions that build them and supplies the parts that scenes share:
 * colours, a camera with the sun, an interface canvas, meshes and a ground. To open a scene, look
 * up its name in All and call the action, as WidgetScenes does with a panel's scene; the action
 * then fills the world, often through the Add methods here.
 */
namespace Tours.Scenes;

/// <summary>Small scenes that show one thing each. Each can be opened alone, and tours check what they show.</summary>
internal static class TestScenes
{
    /// <summary>
    /// A name that occurs twice among the spread lists throws when this is built, while an entry
    /// below replaces one of the same name. Static fields are set in textual order, so the colours
    /// further down still have default values here: a Scenes list must read them inside its
    /// actions, not while it is listed.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Action> All = new Dictionary<string, Action>(
    [
        .. PanelScene.Scenes, .. MapScene.Scenes, .. PoseScene.Scenes, .. EffectSheet.Scenes, .. PaintingScene.Scenes,
        .. FighterScenes.Scenes, .. FightPanelScenes.Scenes, .. HudScenes.Scenes, .. ThingScenes.Scenes, .. LifeScenes.Scenes,
        .. SkillScenes.Scenes, .. WidgetScenes.Scenes, .. AiScenes.Scenes,
    ])
    {
        ["space"] = SpaceScene.Build,
        ["interface"] = InterfaceScene.Build,
        ["elements"] = ElementScene.Build,
        ["figure"] = FigureScene.Build,
        ["effects"] = EffectScene.Build,
        ["pictures"] = PictureScene.Build,
        ["kept"] = KeptScene.Build,
        ["layers"] = LayerScene.Build,
        ["canvases"] = CanvasScene.Build,
        ["console"] = ConsoleScene.Build,
        ["grey"] = GreyScene.Build,
        ["gallery"] = GalleryScene.BuildFigures,
        ["motion"] = MotionScene.Build,
        ["town"] = SurroundingsScene.BuildTown,
        ["shore"] = SurroundingsScene.BuildShore,
        ["court"] = SurroundingsScene.BuildCourt,
        ["slow"] = SlowScene.Build,
    };

    /// <summary>The frames of a scene that are worth a picture; one second for most.</summary>
    public static int[] MomentsOf(string scene) => scene switch
    {
        "street" => [60, 200],
        "drops" => [18, 110, 160, 180, 200, 220],
        _ => LifeScenes.MomentsOf(scene) ?? SkillScenes.MomentsOf(scene),
    };

    public static readonly Color Stone = Color.Parse("#6F7B86");
    public static readonly Color Moss = Color.Parse("#6E8F5A");
    public static readonly Color Wood = Color.Parse("#8A5A3C");
    public static readonly Color Lantern = Color.Parse("#D9512C");
    public static readonly Color Water = Color.Parse("#4D8FA6");
    public static readonly Color Skin = Color.Parse("#E8B894");
    public static readonly Color Gold = Color.Parse("#D9B66A");

    /// <summary>A camera that looks down at a place, and the afternoon sun.</summary>
    public static Camera AddCamera(Vector3 target, float distance = 12, float pitch = 40, float yaw = 0)
    {
        var sun = new SceneObject("Sun").Add<Daylight>();
        sun.Object.Angles = new Vector3(50, 35, 0);
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.FieldOfView = 45;
        camera.Clear = ClearMode.Sky;
        camera.Object.Angles = new Vector3(pitch, yaw, 0);
        // Needs the angles set first, as Forward follows from them. By default the camera stands
        // about 7.7 up and 9.2 back from its target.
        camera.Object.Position = target - camera.Object.Forward * distance;
        return camera;
    }

    /// <summary>A canvas over the picture of the scene.</summary>
    public static Canvas AddCanvas()
    {
        // Clears depth alone, so the scene's picture stays beneath; a z of -1000 puts things at 0
        // well within the range of 1 to 3000.
        var camera = new SceneObject("UICamera") { Position = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far, camera.Clear, camera.Order, camera.LayerMask) =
            (true, 1, 3000, ClearMode.Depth, 10, 0);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        return canvas;
    }

    public static MeshRenderer AddMesh(string name, Mesh mesh, Vector3 position, Material? material = null)
    {
        var renderer = new SceneObject(name) { Position = position }.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterial = material ?? new Material();
        return renderer;
    }

    /// <summary>A floor of slabs that differ a little.</summary>
    public static MeshRenderer AddGround(int size = 12)
    {
        var builder = new MeshBuilder();
        for (var x = -size; x < size; x++)
        {
            for (var z = -size; z < size; z++)
            {
                // The sum is formed before the & and gives 0 to 3 for negative places too: x = -1,
                // z = 0 gives -7 & 3 = 1 and a shade of 0.96.
                var shade = 0.92f + (x * 7 + z * 13 & 3) * 0.04f;
                // Moss runs in diagonals, one slab in eight along each row.
                builder.Color = (x + z & 7) == 0 ? Moss : new Color(Stone.R * shade, Stone.G * shade, Stone.B * shade);
                builder.Quad(new Vector3(x, 0, z), new Vector3(x, 0, z + 1), new Vector3(x + 1, 0, z + 1),
                    new Vector3(x + 1, 0, z));
            }
        }
        return AddMesh("Ground", builder.Build("ground"), Vector3.Zero);
    }
}
