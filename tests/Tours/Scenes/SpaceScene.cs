namespace Tours.Scenes;

/// <summary>
/// Which way is where: a red block stands towards +x, a blue one towards +z, a golden arrow looks along yaw 90.
/// </summary>
internal static class SpaceScene
{
    public static void Build()
    {
        TestScenes.AddGround();
        TestScenes.AddCamera(Vector3.Zero);
        TestScenes.AddMesh("Right", Block(TestScenes.Lantern), new Vector3(3, 0.5f, 0));
        TestScenes.AddMesh("Ahead", Block(TestScenes.Water), new Vector3(0, 0.5f, 3));
        var arrow = new MeshBuilder { Color = TestScenes.Gold }.Lathe(Vector3.Zero, 6, (0, 0.3f), (1.5f, 0)).Build();
        var pointer = TestScenes.AddMesh("Pointer", arrow, new Vector3(0, 0.5f, 0));
        // The cone stands upright: its tip goes forward, and then yaw 90 turns it.
        pointer.Object.Rotation = Space.FromAngles(0, 90, 0) * Space.FromAngles(90, 0, 0);
    }

    private static Mesh Block(Color color) => new MeshBuilder { Color = color }.Box(Vector3.Zero, Vector3.One).Build();
}
