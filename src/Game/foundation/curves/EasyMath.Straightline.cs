namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>
    /// Moves towards a target at constant speed and without an end. Each step returns the next point, which the caller passes as
    /// the new start.
    /// </summary>
    public class Straightline : ConstCurve
    {
        protected float m_speed = 10;

        public Straightline(float totalCurveTime, Vector3 startPos, Vector3 targetPos, float speed)
            : base(totalCurveTime, startPos, targetPos, 0, 0, 0)
        {
            m_speed = speed;
        }

        public override void ResetTargetVector(Vector3 targetPos, Vector3? startPos = null)
        {
            m_startPos = startPos ?? m_startPos;
            base.ResetTargetVector(targetPos);
        }

        public override Vector3? UpdateCurvePosByDeltaTime(float deltaTime) =>
            m_startPos + m_targetVector.Normalized() * deltaTime * m_speed;

        protected override Vector3 PositionAt(float time) => m_startPos + m_targetVector * time;
    }
}
