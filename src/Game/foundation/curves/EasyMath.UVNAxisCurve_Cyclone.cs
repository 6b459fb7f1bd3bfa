namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Swings from low on one side to high on the other, once every 3 units and with decreasing width.</summary>
    public class UVNAxisCurve_Cyclone : UVNAxisCurve
    {
        protected const float ms_xValue = 2;
        protected const float ms_yValue = 2;

        public UVNAxisCurve_Cyclone(float totalCurveTime, Vector3 startPos, Vector3 targetPos)
            : base(totalCurveTime, startPos, targetPos, 0, ms_xValue, ms_yValue, 0)
        {
            ResetCurves();
        }

        protected void ResetCurves()
        {
            var corner = new Vector3(ms_xValue, ms_yValue, 0) * m_arcScale;
            BendSmoothly(-corner, 0.5f, Vector3.Zero, 1, corner);
        }

        protected override Vector3 PositionAt(float time) =>
            FlyOn(EvaluateCurve(m_zDistance / 3 * time % 1) * (1 - time), time);
    }
}
