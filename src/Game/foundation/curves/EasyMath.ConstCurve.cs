namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>A flight from a start to a target that is curved to the side and upwards.</summary>
    public class ConstCurve : BentCurve
    {
        // The end of the rising part and the duration of the falling part, the same for all flights.
        protected internal static float ms_preCurveNormalizedTime = 0.5f;
        protected internal static float ms_rearCurveNormalizedTime = 0.5f;

        /// <summary>The squared distance from which on the curve has its full size.</summary>
        protected static readonly float m_comparisonDis = 64;

        protected float m_missileArcSize_x = 4;
        protected float m_missileArcSize_y = 3;
        protected float m_missileArcSize_z;
        protected float m_arcScale;
        protected Vector3 m_startPos;
        protected Vector3 m_targetVector;

        /// <summary>The rotation, in radians, distributes the curve between the x axis and the upward direction.</summary>
        public ConstCurve(
            float totalCurveTime, Vector3 startPos, Vector3 targetPos, float rotation,
            float? missileArcSize_x = null, float? missileArcSize_y = null, float? missileArcSize_z = null)
        {
            m_totalCurveTime = totalCurveTime;
            m_startPos = startPos;
            ResetTargetVector(targetPos);
            m_missileArcSize_x = missileArcSize_x ?? m_missileArcSize_x;
            m_missileArcSize_y = missileArcSize_y ?? m_missileArcSize_y;
            m_missileArcSize_z = missileArcSize_z ?? m_missileArcSize_z;
            InitCurves(rotation, m_missileArcSize_x, m_missileArcSize_y, m_missileArcSize_z);
        }

        /// <summary>The vector from start to target.</summary>
        public Vector3 targetVector => m_targetVector;

        public float getCurveLifeTime => m_totalCurveTime;

        public virtual void InitCurves(float rotation, float size_x, float size_y, float size_z)
        {
            m_arcScale = MathF.Min(m_targetVector.LengthSquared() / m_comparisonDis, 1);
            var (sin, cos) = MathF.SinCos(rotation);
            var top = new Vector3(cos * size_x, MathF.Abs(sin * size_y), size_z) * m_arcScale;
            BendSmoothly(Vector3.Zero, ms_preCurveNormalizedTime, top,
                ms_preCurveNormalizedTime + ms_rearCurveNormalizedTime, Vector3.Zero);
        }

        /// <summary>Changes the target. Only a straight line uses the new start.</summary>
        public virtual void ResetTargetVector(Vector3 targetPos, Vector3? startPos = null) =>
            m_targetVector = targetPos - m_startPos;

        /// <summary>Advances the flight; null when its time is over.</summary>
        public virtual Vector3? UpdateCurvePosByDeltaTime(float deltaTime) =>
            Advance(deltaTime) ? UpdateCurvePosByNormalizedTime(m_normalizedTime) : null;

        /// <summary>The position at a fraction of the time; null outside 0 to 1.</summary>
        public Vector3? UpdateCurvePosByNormalizedTime(float normalizedTime) =>
            normalizedTime is >= 0 and <= 1 ? PositionAt(normalizedTime) : null;

        /// <summary>Makes the flight straight.</summary>
        public virtual void Clear() =>
            m_preCurveX = m_rearCurveX = m_preCurveY = m_rearCurveY = m_preCurveZ = m_rearCurveZ = Flat;

        protected virtual Vector3 PositionAt(float time) => EvaluateCurve(time) + m_targetVector * time + m_startPos;

        /// <summary>The offset from the straight line.</summary>
        protected Vector3 EvaluateCurve(float time)
        {
            if (!(time >= 0 && time <= ms_preCurveNormalizedTime + ms_rearCurveNormalizedTime)) return Vector3.Zero;
            return time <= ms_preCurveNormalizedTime ? BeforeBend(time) : AfterBend(time);
        }
    }
}
