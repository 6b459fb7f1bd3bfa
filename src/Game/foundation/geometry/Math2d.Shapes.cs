namespace GameBase.MathExt;

public static partial class Math2d
{
    public struct LineSegment
    {
        public Vector2 start, end;
    }

    public struct Circle(Vector2 center, float radius)
    {
        public Vector2 center = center;
        public float radius = radius;
    }

    /// <summary>A sector of a circle, symmetrical to a unit direction.</summary>
    public struct Sector
    {
        public Vector2 center;
        public float radius;
        public Vector2 sideDir1, sideDir2;
        public Vector2 dir;
        public float cosHalfAngle;

        public Sector(Vector2 center, float radius, Vector2 dir, float halfAngleRad)
        {
            this.center = center;
            this.radius = radius;
            this.dir = dir;
            cosHalfAngle = MathF.Cos(halfAngleRad);
            RotateDir(dir, halfAngleRad, out sideDir1, out sideDir2);
        }

        public readonly Circle ToCircle() => new(center, radius);

        /// <summary>Rotates the direction to the left and to the right.</summary>
        public static void RotateDir(Vector2 centerDir, float halfAngle, out Vector2 sideDir1, out Vector2 sideDir2) =>
            RotateDir(centerDir, MathF.Cos(halfAngle), MathF.Sin(halfAngle), out sideDir1, out sideDir2);

        public static void RotateDir(Vector2 centerDir, float cos_a, float sin_a, out Vector2 sideDir1, out Vector2 sideDir2)
        {
            var side = TurnLeft(centerDir) * sin_a;
            sideDir1 = centerDir * cos_a + side;
            sideDir2 = centerDir * cos_a - side;
        }
    }

    /// <summary>A rotated box: x of the half extents is measured across the axis, y along it.</summary>
    public struct Obb
    {
        public Vector2 center;
        public Vector2 exterts;
        public Vector2 axis;

        public Obb(Vector2 center, Vector2 axisDir, float width, float height)
        {
            this.center = center;
            exterts = new Vector2(width / 2, height / 2);
            axis = axisDir;
        }

        /// <summary>
        /// A box that starts at the middle of its end side. The last parameter only distinguishes this constructor.
        /// </summary>
        public Obb(Vector2 sideCenter, Vector2 axisDir, float halfWidth, float length, int unused)
            : this(sideCenter + axisDir * (length / 2), axisDir, halfWidth * 2, length)
        {
        }
    }
}
