namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>
    /// An arch whose top comes late in the flight. Creating one moves the top of all other flights there, too, until the process
    /// ends.
    /// </summary>
    public class UVNAxisCurve_Rainbow : UVNAxisCurve
    {
        public UVNAxisCurve_Rainbow(float totalCurveTime, Vector3 startPos, Vector3 targetPos, float rotation)
            : base(totalCurveTime, startPos, targetPos, rotation)
        {
            ms_preCurveNormalizedTime = 0.7f;
            ms_rearCurveNormalizedTime = 0.3f;
            var top = new Vector3(0, MathF.Abs(MathF.Sin(rotation) * m_arcScale * 5), 0);
            BendSmoothly(Vector3.Zero, 0.7f, top, 1, new Vector3(0, 0, 0.1f));
        }
    }
}
