namespace Tours.Scenes;

/// <summary>A skinned hero of merged parts walks in the sun: with his shadow, a trail from his hand, glass beside him and a soft glow.</summary>
internal static class FigureScene
{
    public const int FigureLayer = 8;

    public static void Build()
    {
        var camera = TestScenes.AddCamera(new Vector3(0, 0.8f, 0), 6.5f, 32, 20);
        camera.Object.Add<SoftGlow>();
        var ground = TestScenes.AddGround();
        ground.SharedMaterial = new Material(SunShadow.Ground);
        new SceneObject("Shadow").Add<SunShadow>();

        var hero = new SceneObject("Hero") { Layer = FigureLayer, Position = new Vector3(0, 0, -0.4f) }.Add<Figure>();
        hero.Object.Add<Stroll>();
        var trail = new SceneObject("Trail", hero.Hand) { LocalPosition = new Vector3(0.05f, -0.45f, 0) }.Add<TrailRenderer>();
        trail.SharedMaterial = new Material(Shader.BuiltIn("Glow"));
        trail.Colors = new ColorRamp(new Color(1, 0.75f, 0.35f), new Color(0.9f, 0.25f, 0.1f, 0));
        (trail.StartWidth, trail.Life) = (0.28f, 1.2f);
        trail.MarkDistance = 0.02f;

        var glass = new MeshBuilder { Color = TestScenes.Water }.Box(new Vector3(0, 0.75f, 0), new Vector3(1, 1.5f, 1)).Build();
        TestScenes.AddMesh("Glass", glass, new Vector3(1.9f, 0.02f, -0.9f), new Material(Shader.BuiltIn("Glass")));
        var lamp = new MeshBuilder { Color = Color.Parse("#FFD9A0") }.Lathe(Vector3.Zero, 6, (0, 0.2f), (0.2f, 0.32f), (0.5f, 0.32f), (0.7f, 0.2f));
        TestScenes.AddMesh("Lamp", lamp.Build(), new Vector3(1.9f, 0.1f, -0.9f));
        var post = new MeshBuilder { Color = TestScenes.Wood }.Lathe(Vector3.Zero, 6, (0, 0.18f), (2.2f, 0.14f)).Build();
        TestScenes.AddMesh("Post", post, new Vector3(-1.6f, 0, 0.8f));
    }
}
