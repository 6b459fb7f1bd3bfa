/// <summary>Finds places on which an entity can stand.</summary>
public sealed partial class MoveManager
{
    private const float SampleDistance = 30;
    private const float SameHeight = 0.2f;
    private const float RayStart = 30;
    private const float RayLength = 50;

    /// <summary>The nearest walkable place; `pos` itself if none is near.</summary>
    public static Vector3 GetNearWalkablePoint(Vector3 pos)
    {
        if (NavGround.Current is not { } mesh || !mesh.FindNearest(pos, SampleDistance, out var place)) return pos;
        return place.X == pos.X && place.Z == pos.Z && MathF.Abs(place.Y - pos.Y) <= SameHeight ? pos : place;
    }

    /// <summary>
    /// The ground below `rayPos`, or else the nearest walkable place to `samplePos`, or else <see cref="defalseVector3"/>.
    /// </summary>
    public static Vector3 GetWalkablePoint(Vector3 rayPos, Vector3 samplePos, Vector3 direction,
        float rayDistance, float sampleDistance, int layerMask)
    {
        if (FindBelow(rayPos, rayDistance, layerMask, out var ground)) return ground;
        return NavGround.Current is { } mesh && mesh.FindNearest(samplePos, sampleDistance, out var place)
            ? place : defalseVector3;
    }

    /// <summary>The nearest walkable place to a point on the ground, at any height.</summary>
    internal static Vector3 GetNearWalkablePoint2(float x, float z)
    {
        var isFound = FindBelow(new Vector3(x, RayStart, z), RayLength, GameLayer.GetLayerMask(GameLayer.Ground), out var ground);
        return GetNearWalkablePoint(isFound ? ground : new Vector3(x, 0, z));
    }

    private static bool FindBelow(Vector3 from, float distance, int layerMask, out Vector3 ground)
    {
        var isHit = Collisions.Ray(new Ray(from, -Vector3.UnitY), distance, (uint)layerMask, out var hit);
        ground = hit.Point;
        return isHit;
    }
}
