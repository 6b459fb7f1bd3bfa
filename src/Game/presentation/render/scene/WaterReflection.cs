/// <summary>Tells a water surface where on the screen a point of the scene shows, so that it can mirror it.</summary>
public sealed class WaterReflection : Component
{
    /// <summary>From the graphics card's box to the places of a picture.</summary>
    private static readonly Matrix4x4 ToPicture = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new Vector3(0.5f));

    private SceneRenderer? surface;

    protected override void OnEnable()
    {
        surface = Get<SceneRenderer>();
        surface?.BeforeDrawing += Reflect;
    }

    protected override void OnDisable() => surface?.BeforeDrawing -= Reflect;

    /// <summary>Not always the main camera: a story shows the scene with its own.</summary>
    private void Reflect(Camera camera)
    {
        var scale = Object.WorldScale;
        var unscaled = Matrix4x4.CreateScale(1 / scale.X, 1 / scale.Y, 1 / scale.Z);
        surface!.Material?.Set("_WaterProjectMatrix", unscaled * camera.ViewProjection * ToPicture);
    }
}
