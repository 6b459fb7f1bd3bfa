using System.Numerics;
using Engine;

/// <summary>Tells a water surface where on the screen a point of the scene shows, so that it can mirror it.</summary>
public sealed class WaterReflection : Component
{
    /// <summary>From the graphics card's box to the places of a picture.</summary>
    private static readonly Matrix4x4 ToPicture = Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new Vector3(0.5f));

    private Camera? cam;
    private Material? mat;

    protected override void OnDisable() => (cam, mat) = (null, null);

    protected override void OnLateStep()
    {
        cam = cam.IfExists() ?? Camera.Main;
        mat ??= Get<SceneRenderer>()?.Material;
        if (cam is null || mat is null) return;
        var scale = Object.WorldScale;
        var unscaled = Matrix4x4.CreateScale(1 / scale.X, 1 / scale.Y, 1 / scale.Z);
        mat.Set("_WaterProjectMatrix", unscaled * cam.ViewProjection * ToPicture);
    }
}
