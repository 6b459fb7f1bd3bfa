namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Hops towards the target, once for every 4 units of the way.</summary>
    public class SerpentineCurve(float totalCurveTime, Vector3 startPos, Vector3 targetPos)
        : ConstCurve(totalCurveTime, startPos, targetPos, 0, 3, 0)
    {
        protected override Vector3 PositionAt(float time)
        {
            var hop = EvaluateCurve(m_targetVector.Length() * 0.25f * time % 1).X;
            return new Vector3(0, hop, 0) + m_targetVector * time + m_startPos;
        }
    }
}
