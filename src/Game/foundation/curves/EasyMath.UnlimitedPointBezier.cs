namespace GameBase.MathExt;

public static partial class EasyMath
{
    public enum PointType
    {
        PointVec2,
        PointVec3,
    }

    /// <summary>
    /// A curve from the first point to the last one that is pulled towards those between. The caller's list is used without a
    /// copy.
    /// </summary>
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

        /// <summary>The point at a fraction of the curve, 0 to 1. For 2D points, z is 0.</summary>
        public Vector3 InterpolationPos(float interpolation)
        {
            var last = (pointType == PointType.PointVec3 ? pointListVec3.Count : pointListVec2.Count) - 1;
            ArgumentOutOfRangeException.ThrowIfNegative(last);
            var sum = Vector3.Zero;
            // Each binomial coefficient is computed from the previous one, so that long lists neither overflow nor take long.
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
