/// <summary>Passes a water surface the matrix from the scene to the screen, so that it can show reflections.</summary>
public sealed class WaterReflection : Component
{
    /// <summary>From the graphics card's coordinates to those of a texture.</summary>
    private static readonly Matrix4x4 ToPicture = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new Vector3(0.5f));

    private SceneRenderer? surface;

    protected override void OnEnable()
    {
        surface = Get<SceneRenderer>();
        surface?.BeforeDrawing += Reflect;
    }

    protected override void OnDisable() => surface?.BeforeDrawing -= Reflect;

    /// <summary>Not always the main camera, since a story shows the scene with its own.</summary>
    private void Reflect(Camera camera)
    {
        var scale = Object.WorldScale;
        var unscaled = Matrix4x4.CreateScale(1 / scale.X, 1 / scale.Y, 1 / scale.Z);
        surface!.Material?.Set("_WaterProjectMatrix", unscaled * camera.ViewProjection * ToPicture);
    }
}
