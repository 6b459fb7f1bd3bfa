namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>A bent path from (0, 0, 0) to (1, 1, 1), stretched along each axis to a target.</summary>
    public class ScaleableAnimeCurve : BentCurve
    {
        protected const float ms_preCurveNormalizedTime = 0.7f;
        protected const float ms_rearCurveNormalizedTime = 0.3f;
        private const float LeastStretch = 0.1f;

        protected Vector3 m_innerPoint;
        protected Vector3 m_targetVector;

        /// <summary>The associate bends the path; the rotation in degrees turns the bend from +x towards +y.</summary>
        public ScaleableAnimeCurve(float totalCurveTime, Vector3 targetVector, float curveAssociate, float curveRotate)
        {
            m_totalCurveTime = totalCurveTime;
            m_innerPoint = Vector3.Transform(new Vector3(1, curveAssociate, 0), Space.FromAngles(0, 0, curveRotate));
            ResetTargetPos(targetVector);
            InitCurve();
        }

        /// <summary>No axis is stretched by less than 0.1.</summary>
        public void ResetTargetPos(Vector3 targetVector) =>
            m_targetVector = new Vector3(Stretch(targetVector.X), Stretch(targetVector.Y), Stretch(targetVector.Z));

        public Vector3? ScaleCurvePosByDeltaTime(float deltaTime) =>
            Advance(deltaTime) ? Evaluate(m_normalizedTime) * m_targetVector : null;

        /// <summary>Looks at a time without moving on to it.</summary>
        public Vector3? ScaleCurvePosByCurrentTime(float currentTime)
        {
            if (!(currentTime < m_totalCurveTime)) return null;
            m_normalizedTime = currentTime / m_totalCurveTime;
            return Evaluate(m_normalizedTime) * m_targetVector;
        }

        /// <summary>As the bend's offset from a straight way that ends at the square of each axis.</summary>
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
