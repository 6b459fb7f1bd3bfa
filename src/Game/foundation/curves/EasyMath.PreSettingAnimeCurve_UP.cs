/*
 * Holds the item after its rise by passing one point to BuildCurves as both top and end.
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Moves up and stays there.</summary>
    public class PreSettingAnimeCurve_UP : PreSettingAnimeCurve
    {
        public PreSettingAnimeCurve_UP(float totalCurveTime, float rotation, float upCurveTime)
            : base(totalCurveTime)
        {
            m_upCurveTime = upCurveTime;
            m_downCurveTime = 1 - upCurveTime;
            InitCurves(rotation);
        }

        public override void InitCurves(float rotation)
        {
            var (sin, cos) = MathF.SinCos(rotation);
            // With the lengths 100 and 40, rotation 0 gives (100, 60) and a quarter turn about (0,
            // 100).
            var top = new Vector2(cos * ms_lenX, 1.5f * ms_lenY + MathF.Abs(sin * ms_lenY));
            BuildCurves(Vector2.Zero, top, top);
        }
    }
}
