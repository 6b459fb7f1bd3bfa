/*
 * Moves a point from a start to a target, with separate tween types for the ground part and the
 * height. The constructor splits both points into these parts; UpdateCurvePosByDeltaTime advances
 * the time, blends each part and returns their sum. UpdateScale reads the same normalized time
 * without advancing it.
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>A movement whose horizontal part and height follow different rules.</summary>
    public class ComplexCurve : TimedCurve
    {
        /// <summary>
        /// The ground part has height 0 and the other part only height, so adding them restores the
        /// point: (3, 5, 7) is kept as (3, 0, 7) and (0, 5, 0).
        /// </summary>
        protected Vector3 m_startPos_XZ, m_startPos_Y;
        protected Vector3 m_endPos_XZ, m_endPos_Y;
        protected Vector3 curXZPos, curYPos;
        protected float m_startScale = 1;
        protected float m_tagScale = 1;
        protected TweenType m_tweenTypeXZ;
        protected TweenType m_tweenTypeY;

        /// <summary>The direction in which a rolling movement turns: 1 or 2.</summary>
        protected int m_specialVar = RandomSource.Range(1, 3);

        public ComplexCurve(
            float totalCurveTime, Vector3 startPos, Vector3 targetPos,
            TweenType curveTypeXZ, TweenType curveTypeY)
        {
            m_totalCurveTime = totalCurveTime;
            m_tweenTypeXZ = curveTypeXZ;
            m_tweenTypeY = curveTypeY;
            // The target goes first here, unlike in the constructor's own parameters.
            ResetTargetVector(targetPos, startPos);
        }

        public enum TweenType
        {
            /// <summary>The part of the movement doesn't change.</summary>
            DEFAULT = -1,
            linear,
            easeOutBounce,
            easeOutQuad,
            easeInQuad,
            easeOutQuart,
            rolling,
        }

        public Vector3? UpdateCurvePosByDeltaTime(float deltaTime)
        {
            // When Advance returns false, the caller gets null and both parts keep their last
            // values.
            if (!Advance(deltaTime)) return null;
            // A DEFAULT part skips the blend and adds its stored value to the sum, which is zero
            // until something sets it.
            if (m_tweenTypeXZ != TweenType.DEFAULT)
                curXZPos = CaculateByCurve(m_startPos_XZ, m_endPos_XZ, m_tweenTypeXZ, m_normalizedTime);
            if (m_tweenTypeY != TweenType.DEFAULT)
                curYPos = CaculateByCurve(m_startPos_Y, m_endPos_Y, m_tweenTypeY, m_normalizedTime);
            return curXZPos + curYPos;
        }

        /// <summary>
        /// From scale 1 to 2, a normalized time of 0.25 gives 1.25. Without ResetScale both ends
        /// are 1, so the size stays.
        /// </summary>
        public float UpdateScale() => float.Lerp(m_startScale, m_tagScale, Math.Clamp(m_normalizedTime, 0, 1));

        public void ResetScale(float tagetSclae, float startScale)
        {
            m_tagScale = tagetSclae;
            m_startScale = startScale;
        }

        /// <summary>Changes the end points; the time continues.</summary>
        public void ResetTargetVector(Vector3 targetPos, Vector3? startPos = null)
        {
            (m_endPos_XZ, m_endPos_Y) = Split(targetPos);
            // Without a new start the old one stays, so a linear part at half time jumps to the
            // middle between the old start and the new target.
            if (startPos is { } start) (m_startPos_XZ, m_startPos_Y) = Split(start);
        }

        /// <summary>
        /// Rolling adds an offset to the end point and isn't limited like the blend. Its progress
        /// is cubed, so half the time counts as only 0.125.
        /// </summary>
        protected Vector3 CaculateByCurve(Vector3 startPos, Vector3 endPos, TweenType type, float value) =>
            type == TweenType.rolling
                ? endPos + rollingY(endPos - startPos, value * value * value, m_specialVar)
                : Vector3.Lerp(startPos, endPos, Math.Clamp(SwitchTweenCurve(type, value), 0, 1));

        protected static float SwitchTweenCurve(TweenType type, float time) => type switch
        {
            // After its end, the bounce gives values above 1, which the blend limits to the end point.
            TweenType.easeOutBounce => easeOutBounce(0, 1, 1.3f * time),
            TweenType.easeOutQuad => easeOutQuad(0, 1, time),
            TweenType.easeInQuad => easeInQuad(0, 1, time),
            TweenType.easeOutQuart => easeOutQuart(0, 1, time),
            _ => linear(0, 1, time),
        };

        private static (Vector3 Ground, Vector3 Height) Split(Vector3 point) =>
            (new Vector3(point.X, 0, point.Z), new Vector3(0, point.Y, 0));
    }
}
