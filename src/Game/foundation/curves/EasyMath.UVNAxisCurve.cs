namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>
    /// A flight with a slow start. Its curve lies in a coordinate system that looks from the start to the target.
    /// </summary>
    public class UVNAxisCurve(
        float totalCurveTime, Vector3 startPos, Vector3 targetPos, float rotation,
        float? size_x = null, float? size_y = null, float? size_z = null)
        : ConstCurve(totalCurveTime, startPos, targetPos, rotation, size_x, size_y, size_z)
    {
        protected float m_zDistance;
        protected Matrix4x4 m_localToWorld;

        public override void ResetTargetVector(Vector3 targetPos, Vector3? startPos = null)
        {
            base.ResetTargetVector(targetPos, startPos);
            m_zDistance = m_targetVector.Length();
            m_localToWorld = Matrix4x4.CreateFromQuaternion(Space.LookRotation(m_targetVector));
            m_localToWorld.Translation = m_startPos;
        }

        public Vector3? BaseUpdateCurvePosByNormalizedTime(float normalizedTime) =>
            UpdateCurvePosByNormalizedTime(normalizedTime);

        protected override Vector3 PositionAt(float time) => FlyOn(EvaluateCurve(time), time);

        /// <summary>The distance grows with the square of the time.</summary>
        protected Vector3 FlyOn(Vector3 bulge, float time) =>
            Vector3.Transform(bulge + new Vector3(0, 0, m_zDistance * time * time), m_localToWorld);
    }
}
