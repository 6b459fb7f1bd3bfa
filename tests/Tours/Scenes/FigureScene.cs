/*
 * Sets up a small walkable stage and puts a figure on it that patrols between two points on
 * opposite sides of a wall. Build goes from static to moving things: the ground and wall need
 * their colliders and layers before the navigation mesh is built from them, and that mesh is in
 * place before the hero with its agent is added. From then on Patrol steers the agent and passes
 * its speed to the figure's animator, while LampSwitch reacts to contacts with the lamp's trigger
 * box.
 */
namespace Tours.Scenes;

/// <summary>
/// A skinned hero of merged parts walks to and fro round a wall, with a shadow, a trail from the hand, a soft glow, and a lamp in
/// glass that lights up when the hero comes near.
/// </summary>
internal static class FigureScene
{
    private const int FigureLayer = 8;
    private const int GroundLayer = 1;
    private const int WallLayer = 2;

    public static void Build()
    {
        var camera = TestScenes.AddCamera(new Vector3(0, 0.8f, 0), 7.5f, 38, 20);
        camera.Object.Add<SoftGlow>();
        var ground = TestScenes.AddGround();
        ground.SharedMaterial = new Material(SunShadow.Ground);
        // The box is 1 thick and centred at -0.5, so its top lies at height 0, level with the
        // hero's feet.
        AddCollider(ground.Object, GroundLayer, new Vector3(0, -0.5f, 0), new Vector3(24, 1, 24));
        new SceneObject("Shadow").Add<SunShadow>();

        var wall = new MeshBuilder { Color = TestScenes.Wood }.Box(new Vector3(0, 0.5f, 0), new Vector3(3, 1, 0.4f)).Build();
        AddCollider(TestScenes.AddMesh("Wall", wall, Vector3.Zero).Object, WallLayer, new Vector3(0, 0.5f, 0),
            new Vector3(3, 1, 0.4f));
        var post = new MeshBuilder { Color = TestScenes.Lantern }.Lathe(Vector3.Zero, 6, (0, 0.14f), (2, 0.1f)).Build();
        TestScenes.AddMesh("Post", post, new Vector3(-2.4f, 0, 0.6f));
        // The layers are passed as bit masks, 1 << 1 = 2 for ground and 1 << 2 = 4 for walls. A
        // collider that should shape the mesh needs one of these layers and must exist by now; the
        // lamp's has layer 0 and comes later.
        var mesh = NavMeshBuilder.Build(new Bounds(new Vector3(-6, -1, -6), new Vector3(6, 4, 6)), 1 << GroundLayer,
            1 << WallLayer);
        // Kept inactive until the mesh is assigned, so that NavGround becomes active with its mesh
        // already there.
        var field = new SceneObject("NavGround") { Active = false };
        field.Add<NavGround>().Mesh = mesh;
        field.Active = true;

        AddLamp();
        AddHero();
    }

    private static void AddHero()
    {
        var hero = new SceneObject("Hero") { Layer = FigureLayer, Position = new Vector3(0.5f, 0, 1.5f) }.Add<Figure>();
        var capsule = hero.Object.Add<CapsuleController>();
        (capsule.Height, capsule.Radius, capsule.Centre) = (1.8f, 0.35f, new Vector3(0, 0.9f, 0));
        var agent = hero.Object.Add<NavAgent>();
        (agent.Speed, agent.TurnSpeed) = (2.2f, 540);
        // The hero starts at the second place, so the first walk leads across. The wall covers x
        // from -1.5 to 1.5 and blocks the straight line; its right end is nearer to x = 0.5, and
        // the way round it passes through the lamp's trigger.
        hero.Object.Add<Patrol>().Places = [new Vector3(0.5f, 0, -1.5f), new Vector3(0.5f, 0, 1.5f)];

        // The shoulder pivot rests at 1.2, so -0.45 puts the trail at 0.75, by the top of the
        // modelled hand.
        var trail = new SceneObject("Trail", hero.Hand) { LocalPosition = new Vector3(0.05f, -0.45f, 0) }.Add<TrailRenderer>();
        trail.SharedMaterial = new Material(Shader.BuiltIn("Glow"));
        trail.Colors = new ColorRamp(new Color(1, 0.75f, 0.35f), new Color(0.9f, 0.25f, 0.1f, 0));
        (trail.StartWidth, trail.Life, trail.MarkDistance) = (0.2f, 1, 0.02f);
    }

    private static void AddLamp()
    {
        var place = new Vector3(2.4f, 0, -0.9f);
        var glass = new MeshBuilder { Color = TestScenes.Water }.Box(new Vector3(0, 0.47f, 0),
            new Vector3(0.8f, 0.9f, 0.8f)).Build();
        TestScenes.AddMesh("Glass", glass, place, new Material(Shader.BuiltIn("Glass")));
        var body = new MeshBuilder().Lathe(Vector3.Zero, 6, (0, 0.12f), (0.12f, 0.2f), (0.34f, 0.2f), (0.5f, 0.12f)).Build();
        var lamp = TestScenes.AddMesh("Lamp", body, place + new Vector3(0, 0.1f, 0),
            new Material { Color = new Color(0.5f, 0.42f, 0.36f) });
        // Reaches 1 to each side of the lamp, that is x from 1.4 to 3.4 and z from -1.9 to 0.1.
        AddCollider(lamp.Object, 0, Vector3.Zero, new Vector3(2, 2, 2)).IsTrigger = true;
        lamp.Object.Add<LampSwitch>();
    }

    private static BoxCollider AddCollider(SceneObject to, int layer, Vector3 centre, Vector3 size)
    {
        to.Layer = layer;
        var collider = to.Add<BoxCollider>();
        (collider.Centre, collider.Size) = (centre, size);
        return collider;
    }

    /// <summary>Goes from place to place as the ground allows, and tells the animator how fast.</summary>
    private sealed class Patrol : Component
    {
        private NavAgent agent = null!;
        private Animator animator = null!;
        private int next;

        public Vector3[] Places { get; set; } = [];

        protected override void OnStart() => (agent, animator) = (Get<NavAgent>()!, Get<Animator>()!);

        protected override void OnStep()
        {
            // Picks a new place only when the agent has no path left, taking the places in turn
            // and starting over after the last. Places must not be empty, since its length is the
            // divisor.
            if (!agent.HasPath) agent.GoTo(Places[next++ % Places.Length]);
            animator.Set("Speed", agent.Velocity.Length());
        }
    }

    /// <summary>Lights the lamp while the hero is in its trigger.</summary>
    private sealed class LampSwitch : Component
    {
        protected override void OnContactEnter(Collider other) => Light(new Color(2.4f, 1.9f, 1.1f));

        /// <summary>
        /// The same colour that AddLamp gives the material at the start; change both together.
        /// </summary>
        protected override void OnContactExit(Collider other) => Light(new Color(0.5f, 0.42f, 0.36f));

        private void Light(Color color) => Get<MeshRenderer>()!.Material!.Color = color;
    }
}
