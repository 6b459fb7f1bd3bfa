/*
 * Builds the login scene in code and hands it over as a list of assets. Make runs Build on a new
 * instance, which adds daylight, camera, water, shore, mirrored shore and mist below one root,
 * then wraps that root in a template. The steps share the root and the asset list, so each works
 * only on the instance it belongs to. The shore is a group of its own because it is used twice:
 * Build copies it for the reflection, and MakeShore returns it alone, without camera, water or
 * mist.
 */
using System.Numerics;
using Engine;
using GameCore.LayerExt;
using Pack.Art.Effects;
using Pack.Art.Figures;
using Pack.Art.Studio;
using Pack.Bundles;

namespace Pack.Art.Maps;

/// <summary>
/// The lake in front of the town at daybreak, where players log in. No entity walks here: the scene is
/// made for its own single camera.
/// </summary>
internal sealed partial class LakeMap
{
    /// <summary>The point of view of the login scene.</summary>
    public static readonly Lens FromTheBoat = new(new Vector3(0, 2.3f, -13), new Vector3(2, 0, 0), 40);

    /// <summary>
    /// Everything made here that the scene refers to has to land in this list, since Build returns
    /// only the scene, its template and what is in here.
    /// </summary>
    private readonly List<Asset> assets = [];
    private readonly Dictionary<string, Mesh> meshes = [];
    private readonly OtherBundles others;
    private readonly Material surface = new() { Name = "surface" };
    private readonly Material feathers = new() { Name = "feathers", Color = new Color(1.3f, 1.28f, 1.24f) };
    private readonly Material paper = new() { Name = "lantern paper", Color = new Color(2.4f, 2.9f, 2.4f) };
    private readonly Material glow;
    private readonly SceneObject root = SceneObject.CreateStored("SceneLogin");

    private LakeMap(OtherBundles others)
    {
        this.others = others;
        // The picture goes into the list beside the material that shows it, because both are
        // assets of their own.
        var light = Light.Make("glow");
        glow = new Material(others.At<Shader>("shader#Glow")) { Name = "shine", MainTexture = light };
        assets.AddRange([surface, feathers, paper, glow, light]);
    }

    /// <summary>
    /// Build is no iterator, so the whole scene is made during this call and not when the result is
    /// enumerated.
    /// </summary>
    public static IEnumerable<Asset> Make(OtherBundles others) => new LakeMap(others).Build();

    /// <summary>The shore with all of its objects, for pictures.</summary>
    public static SceneObject MakeShore() => new LakeMap(new OtherBundles()).AddShore();

    /// <summary>
    /// The order matters: the shore must be complete before it is copied, and the layer is set once
    /// everything hangs below the root, or late objects would miss the camera's mask.
    /// </summary>
    private IEnumerable<Asset> Build()
    {
        Daytime.Sunrise.AddTo(root);
        AddCamera();
        AddWater();
        // The reflection in the calm water: a copy of the shore, upside down.
        var mirrored = AddShore().Copy(root);
        (mirrored.Name, mirrored.LocalScale) = ("Mirrored", new Vector3(1, -1, 1));
        // Added after the copy and to the root instead of the shore, so the mist has no
        // upside-down twin.
        AddMist();
        // The game's main camera stands idle meanwhile; on this layer it need not draw what the scene's own camera covers.
        SetLayer(root, GameLayer.GetLayer(GameLayer.Water));
        var content = new Template(root) { Name = "content" };
        // The list is spread last, when the steps above have filled it.
        return [new SceneAsset("SceneLogin", content), content, .. assets];
    }

    /// <summary>
    /// The group stays at the origin with the water at height 0, so the flip in Build turns height
    /// h into -h: the inn at 0.6 appears at -0.6.
    /// </summary>
    private SceneObject AddShore()
    {
        var shore = new SceneObject("Shore", root);
        AddFar(shore);
        AddNear(shore);
        AddLife(shore);
        return shore;
    }

    /// <summary>Adds the scene's camera, which sways like a boat.</summary>
    private void AddCamera()
    {
        // The parent holds the place of the eye, so the camera itself starts at local zero and its
        // drift is an offset from there.
        var sway = new SceneObject("Sway", root) { LocalPosition = FromTheBoat.Eye };
        var camera = new SceneObject("LoginCamera", sway) { LocalAngles = FromTheBoat.Angles }.Add<Camera>();
        (camera.FieldOfView, camera.Near, camera.Far) = (FromTheBoat.FieldOfView, 0.3f, 400);
        (camera.Clear, camera.Order) = (ClearMode.Sky, 1);
        // The layer's number is a bit position, so the mask has a single bit and the camera draws
        // no other layer.
        camera.LayerMask = 1u << GameLayer.GetLayer(GameLayer.Water);
        Drift(camera.Object, 48, new Vector3(0.9f, 0.12f, 0.5f), new Vector3(0.4f, 1.6f, 0));
    }

    private void AddWater()
    {
        // The plane lies at height 0, where the shore and its mirror image meet. It begins at z
        // -30, 17 units behind the eye at -13, so its near edge stays out of view.
        var plane = new MeshBuilder().Quad(new(-300, 0, -30), new(-300, 0, 300), new(300, 0, 300), new(300, 0, -30))
            .Build("water");
        assets.Add(plane);
        // Both renderers show the same mesh, which is therefore listed once; only their materials
        // differ.
        foreach (var name in new[] { "LakeSky", "LakeSurface" })
        {
            var renderer = new SceneObject(name, root).Add<MeshRenderer>();
            (renderer.Mesh, renderer.SharedMaterial) = (plane, MaterialOf("Scene/" + name));
        }
    }

    private void AddFar(SceneObject shore)
    {
        // The sun comes up where the mountains leave a gap.
        foreach (var (x, z, wide, tall, kind) in new[]
        {
            (-62f, 96f, 34f, 30f, 1), (-34f, 110f, 26f, 22f, 2), (-88f, 82f, 30f, 36f, 3), (44f, 108f, 30f, 27f, 2),
            (76f, 92f, 34f, 38f, 1), (-46f, 74f, 20f, 13f, 3), (30f, 84f, 15f, 9f, 1), (60f, 70f, 22f, 16f, 2),
            (-12f, 128f, 22f, 11f, 1), (104f, 74f, 30f, 30f, 3), (-112f, 70f, 30f, 30f, 2),
        })
        {
            Put(shore, Props.Peak(kind), new Vector3(x, -0.5f, z), x * 3).LocalScale = new Vector3(wide, tall, wide);
        }
        // Heights on the bank are written by hand and not looked up, so whoever moves or rescales
        // it must also adjust the houses, gate, willow and poles below.
        Put(shore, Props.Bank(1), new Vector3(-31, 0, 42), 20).LocalScale = new Vector3(26, 1.1f, 9);
        Put(shore, Props.House("inn", 10, 6.5f, 3.4f, true), new Vector3(-32, 0.6f, 43), 14);
        Put(shore, Props.House("house wide", 9, 5.5f, 3.2f, false), new Vector3(-20, 0.6f, 41), 8);
        Put(shore, Props.House("house small", 6, 5, 3, false), new Vector3(-43, 0.6f, 42), 24);
        Put(shore, Props.Gate(), new Vector3(-12.5f, 0.3f, 38), 8);
        Put(shore, Props.Willow(2), new Vector3(-25.5f, 0.5f, 37.5f), 40, 1.1f);
        Put(shore, Props.LanternPole(), new Vector3(-15.5f, 0.3f, 35.5f), 120, 1.1f);
        Put(shore, Props.LanternPole(), new Vector3(-29, 0.4f, 36), 60, 1.1f);

        Put(shore, Props.Pavilion(), new Vector3(9.5f, 0, 24), 24);
        Put(shore, Props.Rock(3), new Vector3(6, -0.2f, 22.5f), 20, 1.3f);
        Put(shore, Props.Rock(5), new Vector3(13.4f, -0.2f, 22), 80, 1.7f);
    }

    private void AddNear(SceneObject shore)
    {
        Put(shore, Props.Jetty(13), new Vector3(-6.4f, -0.12f, -11), 14);
        Put(shore, Props.LanternPole(), new Vector3(-3.5f, 0.4f, 1.7f), 20);
        // The two willows that follow stand on this bank at height 0.3 and have to move with it.
        Put(shore, Props.Bank(2), new Vector3(13.4f, 0, 2.4f), 0).LocalScale = new Vector3(6.5f, 0.8f, 5);
        Put(shore, Props.Willow(1), new Vector3(10.4f, 0.3f, 2.6f), 30, 1.2f);
        Put(shore, Props.Willow(3), new Vector3(15.5f, 0.3f, 4.4f), 130, 1.3f);
        Put(shore, Props.Rock(2), new Vector3(7.2f, -0.25f, 0.6f), 10, 0.8f);
        Put(shore, Props.Rock(7), new Vector3(-8.2f, -0.35f, 2.4f), 140, 0.9f);
        Put(shore, Props.Rock(9), new Vector3(-6.9f, -0.3f, 1.5f), 50, 0.55f);
        Put(shore, Props.Reeds(1), new Vector3(8.1f, 0, -1.6f), 0);
        Put(shore, Props.Reeds(2), new Vector3(-8.4f, 0, -0.4f), 60);
        Put(shore, Props.Reeds(3), new Vector3(-9.8f, 0, 1.8f), 190, 1.2f);
    }

    private void AddLife(SceneObject shore)
    {
        // The holder takes the place and the boat is put at zero within it, so that drifting
        // doesn't have to know where the boat lies. The lanterns below do the same.
        var boat = Put(Holder(shore, new Vector3(0.4f, 0, 4.5f)), Props.Boat(), Vector3.Zero, 118, 1.05f);
        Drift(boat, 9, new Vector3(0.05f, 0.03f, 0.04f), new Vector3(0.6f, 1.5f, 1.4f));

        (float X, float Z)[] flowers =
        [
            (-2.3f, -2.2f), (1.5f, -2.4f), (4.9f, -0.4f), (4.6f, 5), (5.6f, 9.4f), (2.5f, 9.8f), (-3.2f, 10.5f), (0.8f, 14),
            (4.2f, 15.6f), (-5.6f, 15), (-1.2f, 19), (2.8f, 21), (-9, 21), (14, 16),
        ];
        for (var i = 0; i < flowers.Length; i++)
        {
            var (x, z) = flowers[i];
            var flower = Put(Holder(shore, new Vector3(x, 0, z)), Props.WaterLantern(), Vector3.Zero, i * 50, 1.1f);
            // The second argument runs through 20, 25, 30 and 35 and starts again, so i = 6 gives
            // 30. As the index is passed too, no two lanterns get the same values.
            Drift(flower, 20 + i % 4 * 5, new Vector3(0.4f, 0.015f, 0.25f), new Vector3(0, 30, 2), i);
        }

        AddBird(shore, CraneArt.MakeStanding(), new Vector3(-6.3f, 0, 0.2f), 62, 1.15f);
        // With a holder at zero, the path given to Move below is in the shore's own coordinates.
        var flight = Holder(shore, Vector3.Zero);
        var flock = new SceneObject("Flock", flight) { LocalPosition = new Vector3(-30, 17, 50) };
        for (var i = 0; i < 5; i++)
        {
            // The places form a wedge that points along x, the way the flock flies: i = 2 leads at
            // (0, 0, 0), 1 and 3 follow at x -2 and z -2.2 and 2.2, raised by 0.3, and 0 and 4
            // close it at x -4 and z -4.4 and 4.4.
            var place = new Vector3(-MathF.Abs(i - 2) * 2, 0.3f * (i % 2), (i - 2) * 2.2f);
            AddBird(flock, CraneArt.Make(i * 0.23f), place, 90, 1.5f);
        }
        // Share 0 gives (-60, 15, 52) and share 1 gives (90, 18, 38), so the flock crosses from
        // left to right while it climbs a little and comes nearer.
        Move(flock, 44, static share => (new Vector3(-60 + 150 * share, 15 + 3 * share, 52 - 14 * share), new Vector3(0, 5, 0)));
    }

    private void AddMist()
    {
        // The sheet is 2 wide and 1 tall with its foot at zero, so a bank's scale is half its
        // width and its full height, and it grows upwards only.
        var sheet = new MeshBuilder().Quad(new(-1, 0, 0), new(-1, 1, 0), new(1, 1, 0), new(1, 0, 0)).Build("sheet");
        assets.Add(sheet);
        (float Z, float Tall, float Strength)[] banks =
            [(9, 1.3f, 0.4f), (17, 2.2f, 0.5f), (30, 4, 0.6f), (50, 8, 0.75f), (68, 13, 0.8f)];
        foreach (var (z, tall, strength) in banks)
        {
            var bank = new SceneObject("Mist", root) { LocalPosition = new Vector3(0, -0.1f, z) };
            // Farther banks are wider, as the view widens with distance: z 9 gives a half width of
            // 44.4 and z 68 gives 138.8.
            bank.LocalScale = new Vector3(30 + z * 1.6f, tall, 1);
            var renderer = bank.Add<MeshRenderer>();
            // Each bank asks for a material under a name of its own, since its strength is stored
            // in the material's colour and a shared one would give all banks the last strength.
            var mist = MaterialOf("Scene/Mist", $"mist {z}");
            mist.Color = new Color(0.98f, 0.88f, 0.82f, strength);
            (renderer.Mesh, renderer.SharedMaterial) = (sheet, mist);
        }
    }
}
