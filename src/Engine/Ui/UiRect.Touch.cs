using System.Numerics;

namespace Engine;

public sealed partial class UiRect
{
    /// <summary>
    /// The point of the element's own plane that shows at a point of the screen; null when the plane is not seen there. Without a
    /// camera, screen and world are taken as one.
    /// </summary>
    public Vector2? LocalPoint(Vector2 screenPoint, Camera? camera)
    {
        var ray = camera.Exists()
            ? camera.ScreenRay(screenPoint)
            : new Ray(new Vector3(screenPoint, Object.Position.Z), Object.Forward);
        return LocalPoint(ray, camera.Exists() ? camera.Far - camera.Near : float.PositiveInfinity);
    }

    /// <summary>Whether the element's rectangle is seen at a point of the screen.</summary>
    public bool IsAt(Vector2 screenPoint, Camera? camera) => LocalPoint(screenPoint, camera) is { } local && Contains(local);

    internal Vector2? LocalPoint(Ray ray, float reach)
    {
        if (ray.Hit(Object.Position, Object.Forward) is not { } distance || distance > reach) return null;
        var local = Object.PointFromWorld(ray.At(distance));
        return new Vector2(local.X, local.Y);
    }
}
