namespace GameBase.UtilsExt;

public static partial class UtilsExtends
{
    /// <summary>How far from the walkable ground a place may lie and still be put on it.</summary>
    private const float GroundReach = 10;

    /// <summary>A walkable place near a random point of the circle round a position; else the position itself.</summary>
    public static Vector3 RandomPos(this Vector3 position, float radius)
    {
        var offset = RandomSource.InsideUnitCircle.Normalized() * radius;
        return FindGround(position + new Vector3(offset.X, 0, offset.Y), out var place) ? place : position;
    }

    /// <summary>Whether one can stand there; the fixed position is then the place on the walkable ground.</summary>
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
