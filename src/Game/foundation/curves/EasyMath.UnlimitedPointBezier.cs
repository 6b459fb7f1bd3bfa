namespace GameBase.MathExt;

public static partial class EasyMath
{
    public enum PointType
    {
        PointVec2,
        PointVec3,
    }

    /// <summary>A curve from its first point to its last that the points between pull at. The list stays the caller's.</summary>
    public sealed class UnlimitedPointBezier
    {
        public readonly PointType pointType;
        public readonly List<Vector2> pointListVec2 = [];
        public readonly List<Vector3> pointListVec3 = [];

        public UnlimitedPointBezier(List<Vector3>? points)
        {
            pointType = PointType.PointVec3;
            pointListVec3 = points ?? pointListVec3;
        }

        public UnlimitedPointBezier(List<Vector2>? points)
        {
            pointType = PointType.PointVec2;
            pointListVec2 = points ?? pointListVec2;
        }

        /// <summary>The point at a share of the way, 0 to 1. Curves of 2D points leave z at 0.</summary>
        public Vector3 InterpolationPos(float interpolation)
        {
            var last = (pointType == PointType.PointVec3 ? pointListVec3.Count : pointListVec2.Count) - 1;
            ArgumentOutOfRangeException.ThrowIfNegative(last);
            var sum = Vector3.Zero;
            // Each binomial coefficient comes from the one before, so long lists neither overflow nor slow down.
            var choices = 1.0;
            for (var i = 0; i <= last; i++)
            {
                var point = pointType == PointType.PointVec3 ? pointListVec3[i] : new Vector3(pointListVec2[i], 0);
                sum += point * (float)(choices * Binomial.BinomialNormalizeExpansion(interpolation, (uint)last, (uint)i));
                choices = choices * (last - i) / (i + 1);
            }
            return sum;
        }
    }
}
