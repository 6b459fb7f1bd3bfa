/*
 * Adds a bulge to the straight line from start to target and speeds up the later part of the
 * flight. The constructor shapes the bulge once, and PositionAt then adds it to the line.
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Rises, then flies to the target three times as fast, and waits there until its time is over.</summary>
    public class UVNAxisCurve_Accelerate : UVNAxisCurve
    {
        protected const float ms_preCurveTime = 0.3f;
        protected float m_evaluateTime = ms_preCurveTime + 0.05f;

        public UVNAxisCurve_Accelerate(float totalCurveTime, Vector3 startPos, Vector3 targetPos, float rotation)
            : base(totalCurveTime, startPos, targetPos, rotation)
        {
            ResetCurve(rotation);
        }

        protected void ResetCurve(float rotation)
        {
            var (sin, cos) = MathF.SinCos(rotation);
            var top = new Vector3(cos * m_missileArcSize_x, MathF.Abs(sin * m_missileArcSize_y), 0) * m_arcScale;
            BendSmoothly(Vector3.Zero, ms_preCurveTime, top, 1, Vector3.Zero);
            // Assigned after BendSmoothly, so that these straight lines remain as the way back
            // from the top at 0.3 to 0 at 1.
            m_rearCurveX = KeyframeCurve.Line(ms_preCurveTime, top.X, 1, 0);
            m_rearCurveY = KeyframeCurve.Line(ms_preCurveTime, top.Y, 1, 0);
        }

        protected override Vector3 PositionAt(float time)
        {
            // From 0.35 on, time becomes 3 * time - 0.7, which joins without a jump: 0.45 gives
            // 0.65, and from about 0.567 the result stays 1.
            if (time > m_evaluateTime) time = MathF.Min((time - m_evaluateTime) * 2 + time, 1);
            var bulge = time <= ms_preCurveTime ? BeforeBend(time) : AfterBend(time);
            return bulge + m_targetVector * time + m_startPos;
        }
    }
}
