/*
 * Provides eight ready-made paths as cubic Bézier curves, built from four direction vectors. Each
 * CurveFree holds three control points and passes them to GetPointWithNormalizedInterpolation,
 * which treats (0, 0) as the fourth.
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Cubic curves in the plane that start at (0, 0); the caller adds the start point.</summary>
    public static class ThreePointBezierVec2
    {
        public static readonly Vector2 mc_startPoint = Vector2.Zero;
        public static readonly Vector2 mc_directUp = new(0, 50);
        public static readonly Vector2 mc_directRight = new(100, 0);
        public static readonly Vector2 mc_directDown = new(0, -50);
        public static readonly Vector2 mc_directLeft = new(-100, 0);

        /// <summary>
        /// Static fields are initialized in textual order, so the directions must stay above the
        /// curves; otherwise these would be built from zero vectors.
        /// </summary>
        public static readonly CurveFree CurveUp = new(mc_directUp, mc_directUp * 2, mc_directUp * 4);
        public static readonly CurveFree CurveDown = new(mc_directDown, mc_directDown * 2, mc_directDown * 3);
        public static readonly CurveFree CurveLeft = new(mc_directLeft, mc_directLeft * 2, mc_directLeft * 3);
        public static readonly CurveFree CurveRight = new(mc_directRight, mc_directRight * 2, mc_directRight * 3);
        public static readonly CurveFree CurveLeftDown = Bent(mc_directLeft, mc_directDown);
        public static readonly CurveFree CurveLeftUp = Bent(mc_directLeft, mc_directUp);
        public static readonly CurveFree CurveRightDown = Bent(mc_directRight, mc_directDown);
        public static readonly CurveFree CurveRightUp = Bent(mc_directRight, mc_directUp);

        public static Vector2 GetPointWithNormalizedInterpolation(
            Vector2 point1, Vector2 point2, Vector2 point3, float interpolation)
        {
            // Values outside 0 to 1 stop at the ends of the curve.
            var t = Math.Clamp(interpolation, 0, 1);
            var rest = 1 - t;
            // The start point's term is left out because it is zero. CurveRight at 0.5 gives x =
            // 37.5 + 75 + 37.5 = 150.
            return 3 * t * rest * rest * point1 + 3 * t * t * rest * point2 + t * t * t * point3;
        }

        /// <summary>
        /// Right and up give (100, 0), (100, 50) and (100, 150): the path leaves sideways and ends
        /// vertically.
        /// </summary>
        private static CurveFree Bent(Vector2 side, Vector2 height) => new(side, side + height, side + height * 3);

        public sealed class CurveFree(Vector2 p1, Vector2 p2, Vector2 p3)
        {
            public readonly Vector2 point1 = p1;
            public readonly Vector2 point2 = p2;
            public readonly Vector2 point3 = p3;

            public Vector2 InterpolationPos(float interpolation) =>
                GetPointWithNormalizedInterpolation(point1, point2, point3, interpolation);
        }
    }
}
