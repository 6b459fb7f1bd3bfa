namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>
    /// A curve with a duration. Its owner advances it in every frame, and drops it when it returns no more values.
    /// </summary>
    public abstract class TimedCurve
    {
        protected float m_totalCurveTime = 1;
        protected float m_elapsedTime;
        protected float m_normalizedTime;

        /// <summary>Advances the time; false, without a change, if the step would reach the end.</summary>
        protected bool Advance(float deltaTime)
        {
            var elapsed = m_elapsedTime + deltaTime;
            if (!(elapsed < m_totalCurveTime)) return false;
            m_elapsedTime = elapsed;
            m_normalizedTime = elapsed / m_totalCurveTime;
            return true;
        }
    }
}
