namespace GameBase.UtilsExt;

public static partial class UtilsExtends
{
    /// <summary>The largest distance from walkable ground at which a position is moved there.</summary>
    private const float GroundReach = 10;

    /// <summary>
    /// A walkable position near a random point of a circle around the position; the position itself if there is none.
    /// </summary>
    public static Vector3 RandomPos(this Vector3 position, float radius)
    {
        var offset = RandomSource.InsideUnitCircle.Normalized() * radius;
        return FindGround(position + new Vector3(offset.X, 0, offset.Y), out var place) ? place : position;
    }

    /// <summary>Whether the position can be walked on; `fixedPosition` is the nearest place on the ground.</summary>
    public static bool IsPosAvailable(this Vector3 position, out Vector3 fixedPosition)
    {
        var isFinite = float.IsFinite(position.X) && float.IsFinite(position.Y) && float.IsFinite(position.Z);
        if (isFinite && FindGround(position, out fixedPosition)) return true;
        fixedPosition = position;
        return false;
    }

    private static bool FindGround(Vector3 position, out Vector3 place)
    {
        place = position;
        return NavGround.Current.IfExists() is { } mesh && mesh.FindNearest(position, GroundReach, out place);
    }
}
