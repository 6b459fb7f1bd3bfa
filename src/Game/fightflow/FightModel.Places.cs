/// <summary>Conversion of positions and directions in messages.</summary>
public sealed partial class FightModel
{
    /// <summary>Angles from here on mean "no direction".</summary>
    private const float NoFace = 1000;
    private const float FaceOfNoDirection = 10001;

    /// <summary>The nearest point that can be walked on, at any distance.</summary>
    private static Vector3 GetGroundPoint(float x, float z, Vector3 refPoint)
    {
        var point = new Vector3(x, refPoint.Y, z);
        return NavGround.Current is { } ground && ground.FindNearest(point, float.MaxValue, out var place) ? place : point;
    }

    private static Vector3 FaceToDir(float face) =>
        face >= NoFace ? Vector3.Zero : Vector3.Transform(Vector3.UnitZ, Space.FromAngles(new Vector3(0, face, 0)));

    private static float DirToFace(Vector3 dir)
    {
        if (dir == Vector3.Zero) return FaceOfNoDirection;
        var angle = Space.Angle(Vector3.UnitZ, dir);
        return Vector3.Cross(Vector3.UnitZ, dir).Y < 0 ? -angle : angle;
    }

    /// <summary>The position of a square; the entity's present position if the square can't be walked on.</summary>
    private static Vector3 ToAPathPoint(EntityBase? entity, int x, int z)
    {
        var point = Scene?.aPathing?.GetAPathingPos(x, z) ?? new Vector3(x, 0, z);
        if (!float.IsNaN(point.Y) && point.Y != APathingConfig.NoGround) return point;
        GameLogManager.Instance.LogFormat("YE", entity is null ? "不可走区域，返回零点坐标{0} , {1}" : "不可走区域，返回原来坐标{0} , {1}", x, z);
        return entity?.position ?? Vector3.Zero;
    }
}
