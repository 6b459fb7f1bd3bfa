namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>A timed curve in which each axis follows one curve up to a bend and another one after it.</summary>
    public abstract class BentCurve : TimedCurve
    {
        /// <summary>A curve that is always 0.</summary>
        protected static readonly KeyframeCurve Flat = new();

        protected KeyframeCurve m_preCurveX = Flat, m_rearCurveX = Flat;
        protected KeyframeCurve m_preCurveY = Flat, m_rearCurveY = Flat;
        protected KeyframeCurve m_preCurveZ = Flat, m_rearCurveZ = Flat;

        protected Vector3 BeforeBend(float time) =>
            new(m_preCurveX.Evaluate(time), m_preCurveY.Evaluate(time), m_preCurveZ.Evaluate(time));

        protected Vector3 AfterBend(float time) =>
            new(m_rearCurveX.Evaluate(time), m_rearCurveY.Evaluate(time), m_rearCurveZ.Evaluate(time));

        /// <summary>Sets smooth curves for all axes, from a start through the bend to an end.</summary>
        protected void BendSmoothly(Vector3 start, float bendTime, Vector3 bend, float endTime, Vector3 end)
        {
            m_preCurveX = KeyframeCurve.Smooth(0, start.X, bendTime, bend.X);
            m_preCurveY = KeyframeCurve.Smooth(0, start.Y, bendTime, bend.Y);
            m_preCurveZ = KeyframeCurve.Smooth(0, start.Z, bendTime, bend.Z);
            m_rearCurveX = KeyframeCurve.Smooth(bendTime, bend.X, endTime, end.X);
            m_rearCurveY = KeyframeCurve.Smooth(bendTime, bend.Y, endTime, end.Y);
            m_rearCurveZ = KeyframeCurve.Smooth(bendTime, bend.Z, endTime, end.Z);
        }
    }
}
