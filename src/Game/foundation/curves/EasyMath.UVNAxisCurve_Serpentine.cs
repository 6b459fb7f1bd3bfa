namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Swings from side to side, once every 3 units and with decreasing width.</summary>
    public class UVNAxisCurve_Serpentine(float totalCurveTime, Vector3 startPos, Vector3 targetPos)
        : UVNAxisCurve(totalCurveTime, startPos, targetPos, 0, ms_xValue, 0, 0)
    {
        protected const float ms_xValue = 3;

        protected override Vector3 PositionAt(float time)
        {
            var swing = AdjustXPos(EvaluateCurve(m_zDistance / 3 * time % 1));
            return FlyOn(swing * (1 - time), time);
        }

        /// <summary>Centres the swing on the straight line.</summary>
        protected Vector3 AdjustXPos(Vector3 swing) => swing with { X = swing.X - m_arcScale * ms_xValue / 2 };
    }
}
