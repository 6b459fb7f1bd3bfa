namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>A curved path from (0, 0, 0) to (1, 1, 1), scaled along each axis to reach a target.</summary>
    public class ScaleableAnimeCurve : BentCurve
    {
        protected const float ms_preCurveNormalizedTime = 0.7f;
        protected const float ms_rearCurveNormalizedTime = 0.3f;
        private const float LeastStretch = 0.1f;

        protected Vector3 m_innerPoint;
        protected Vector3 m_targetVector;

        /// <summary>
        /// `curveAssociate` sets the strength of the curve; `curveRotate`, in degrees, turns it from +x towards +y.
        /// </summary>
        public ScaleableAnimeCurve(float totalCurveTime, Vector3 targetVector, float curveAssociate, float curveRotate)
        {
            m_totalCurveTime = totalCurveTime;
            m_innerPoint = Vector3.Transform(new Vector3(1, curveAssociate, 0), Space.FromAngles(0, 0, curveRotate));
            ResetTargetPos(targetVector);
            InitCurve();
        }

        /// <summary>Sets the target. The scale of an axis is at least 0.1.</summary>
        public void ResetTargetPos(Vector3 targetVector) =>
            m_targetVector = new Vector3(Stretch(targetVector.X), Stretch(targetVector.Y), Stretch(targetVector.Z));

        public Vector3? ScaleCurvePosByDeltaTime(float deltaTime) =>
            Advance(deltaTime) ? Evaluate(m_normalizedTime) * m_targetVector : null;

        /// <summary>The position at a time, without advancing to it.</summary>
        public Vector3? ScaleCurvePosByCurrentTime(float currentTime)
        {
            if (!(currentTime < m_totalCurveTime)) return null;
            m_normalizedTime = currentTime / m_totalCurveTime;
            return Evaluate(m_normalizedTime) * m_targetVector;
        }

        /// <summary>Like the position, but as the offset from a straight path on which each axis is squared.</summary>
        public Vector3? OffsetCurvePosByDeltaTime(float deltaTime)
        {
            if (!Advance(deltaTime)) return null;
            var straight = m_targetVector * m_normalizedTime;
            return (Evaluate(m_normalizedTime) - new Vector3(m_normalizedTime) + straight) * m_targetVector;
        }

        protected void InitCurve()
        {
            var path = new UnlimitedPointBezier([Vector3.Zero, m_innerPoint, Vector3.One]);
            var bend = path.InterpolationPos(ms_preCurveNormalizedTime);
            BendSmoothly(Vector3.Zero, ms_preCurveNormalizedTime, bend,
                ms_preCurveNormalizedTime + ms_rearCurveNormalizedTime, Vector3.One);
        }

        protected Vector3 Evaluate(float time) => time switch
        {
            < ms_preCurveNormalizedTime => BeforeBend(time),
            < ms_preCurveNormalizedTime + ms_rearCurveNormalizedTime => AfterBend(time),
            _ => Vector3.Zero,
        };

        private static float Stretch(float length) => length switch
        {
            >= 0 and < LeastStretch => LeastStretch,
            < 0 and > -LeastStretch => -LeastStretch,
            _ => length,
        };
    }
}
