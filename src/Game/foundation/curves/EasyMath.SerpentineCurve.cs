/*
 * Repeats the sideways bulge of the base curve as height above the straight line.
 */
namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Jumps towards the target, once every 4 units.</summary>
    public class SerpentineCurve(float totalCurveTime, Vector3 startPos, Vector3 targetPos)
        : ConstCurve(totalCurveTime, startPos, targetPos, 0, 3, 0)
    {
        protected override Vector3 PositionAt(float time)
        {
            // At length 8 and time 0.25 the phase is 0.5, a hop's top.
            var hop = EvaluateCurve(m_targetVector.Length() * 0.25f * time % 1).X;
            return new Vector3(0, hop, 0) + m_targetVector * time + m_startPos;
        }
    }
}
