using System.Numerics;

namespace Engine;

public sealed partial class UiRect
{
    /// <summary>
    /// The point in the element's own plane that is at a point of the screen; null if the plane isn't visible there. Without a
    /// camera, the screen point is used as a world position.
    /// </summary>
    public Vector2? LocalPoint(Vector2 screenPoint, Camera? camera)
    {
        if (camera.Exists()) return LocalPoint(camera.ScreenRay(screenPoint), camera.Far - camera.Near);
        return LocalPoint(new Ray(new Vector3(screenPoint, Object.Position.Z), Object.Forward), float.PositiveInfinity);
    }

    /// <summary>Whether the element's rectangle is at a point of the screen.</summary>
    public bool IsAt(Vector2 screenPoint, Camera? camera) => LocalPoint(screenPoint, camera) is { } local && Contains(local);

    internal Vector2? LocalPoint(Ray ray, float reach)
    {
        if (ray.Hit(Object.Position, Object.Forward) is not { } distance || distance > reach) return null;
        var local = Object.PointFromWorld(ray.At(distance));
        return new Vector2(local.X, local.Y);
    }
}
