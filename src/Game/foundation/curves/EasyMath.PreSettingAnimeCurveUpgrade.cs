/*
 * Replaces the base animation's rise and fall by a single movement that begins at (0, -150).
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Moves down to a side for its whole time and never fades.</summary>
    public class PreSettingAnimeCurveUpgrade : PreSettingAnimeCurve
    {
        protected const float ms_startY = -150;

        public PreSettingAnimeCurveUpgrade(float totalCurveTime, float rotation)
            : base(totalCurveTime)
        {
            // Set before InitCurves, which reads these fields. With 1 and 0, fading would begin
            // only at time 1, which Advance doesn't reach.
            m_upCurveTime = 1;
            m_downCurveTime = 0;
            ms_lenX = 150;
            ms_lenY = -100;
            InitCurves(rotation);
        }

        public override void InitCurves(float rotation)
        {
            var (sin, cos) = MathF.SinCos(rotation);
            var start = new Vector2(0, ms_startY);
            // Rotation 0 gives (150, -100), so the end is (150, -250).
            var way = new Vector2(cos * ms_lenX, ms_lenY + MathF.Abs(sin) * ms_lenY);
            BuildCurves(start, start + way * m_upCurveTime, start + way * (m_upCurveTime + m_downCurveTime));
        }
    }
}
