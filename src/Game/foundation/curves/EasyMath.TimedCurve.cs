namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>Something that runs for a time; its owner steps it every frame and drops it when it answers no more.</summary>
    public abstract class TimedCurve
    {
        protected float m_totalCurveTime = 1;
        protected float m_elapsedTime;
        protected float m_normalizedTime;

        /// <summary>False, with nothing changed, once the step would reach the end.</summary>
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
