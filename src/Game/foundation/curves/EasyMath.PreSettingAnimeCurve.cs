namespace GameBase.MathExt;

public static partial class EasyMath
{
    /// <summary>
    /// The animation of an item that pops up, moves to a side, stops and fades: position, alpha and scale over time.
    /// </summary>
    public class PreSettingAnimeCurve : TimedCurve
    {
        protected const float ms_alphaCurveTime = 0.6f;
        protected const float ms_preScaleCurveTime = 0.1f;
        protected const float ms_scaleCurveTime = 0.6f;
        protected static readonly KeyframeCurve ms_preScaleCurve = KeyframeCurve.Smooth(0, 1, ms_preScaleCurveTime, 3);
        protected static readonly KeyframeCurve ms_scaleCurve =
            KeyframeCurve.Smooth(ms_preScaleCurveTime, 3, ms_scaleCurveTime, 1.2f);

        protected float m_upCurveTime = 0.3f;
        protected float m_downCurveTime = 0.7f;
        protected float m_epsilonScale_X = 1;
        protected float m_epsilonScale_Y = 1;
        protected float ms_lenX = 100;
        protected float ms_lenY = 40;
        protected KeyframeCurve m_curveXUp = new(), m_curveXDown = new();
        protected KeyframeCurve m_curveYUp = new(), m_curveYDown = new();
        protected KeyframeCurve ms_alphaCurve = KeyframeCurve.Smooth(0.3f, 1, 0.9f, 0);

        public PreSettingAnimeCurve(float totalCurveTime, float rotation, float epsilonScaleY, float epsilonScaleX)
            : this(totalCurveTime)
        {
            m_epsilonScale_Y = epsilonScaleY;
            m_epsilonScale_X = epsilonScaleX;
            InitCurves(rotation);
        }

        /// <summary>For derived classes, which set the durations and then create the curves.</summary>
        protected PreSettingAnimeCurve(float totalCurveTime) => m_totalCurveTime = totalCurveTime;

        public virtual void InitCurves(float rotation)
        {
            var side = MathF.Cos(rotation) * ms_lenX * m_epsilonScale_X;
            var top = ms_lenY + MathF.Abs(MathF.Sin(rotation) * ms_lenY) * m_epsilonScale_Y;
            BuildCurves(Vector2.Zero, new Vector2(side, top), new Vector2(side, 0));
        }

        /// <summary>False outside the movement's time; the position is unchanged then.</summary>
        public virtual bool UpdatePos(float normalizedTime, ref Vector2 pos)
        {
            if (!(normalizedTime >= 0 && normalizedTime <= m_upCurveTime + m_downCurveTime)) return false;
            pos = normalizedTime <= m_upCurveTime
                ? new Vector2(m_curveXUp.Evaluate(normalizedTime), m_curveYUp.Evaluate(normalizedTime))
                : new Vector2(m_curveXDown.Evaluate(normalizedTime), m_curveYDown.Evaluate(normalizedTime));
            return true;
        }

        /// <summary>False before and after fading; the alpha is unchanged then.</summary>
        public virtual bool UpdateAlpha(float normalizedTime, ref float alpha)
        {
            if (!(normalizedTime >= m_upCurveTime && normalizedTime <= m_upCurveTime + ms_alphaCurveTime)) return false;
            alpha = ms_alphaCurve.Evaluate(normalizedTime);
            return true;
        }

        /// <summary>False after the pop; the scale is unchanged then.</summary>
        public virtual bool UpdateScale(float normalizedTime, ref float scale)
        {
            if (!(normalizedTime is >= 0 and <= ms_scaleCurveTime)) return false;
            scale = (normalizedTime < ms_preScaleCurveTime ? ms_preScaleCurve : ms_scaleCurve).Evaluate(normalizedTime);
            return true;
        }

        /// <summary>Advances all curves; false when the time is over.</summary>
        public virtual bool UpdateAllCurve(float deltaTime, ref Vector2 pos, ref float alpha, ref float scale)
        {
            if (!Advance(deltaTime)) return false;
            var isMoving = UpdatePos(m_normalizedTime, ref pos);
            UpdateAlpha(m_normalizedTime, ref alpha);
            UpdateScale(m_normalizedTime, ref scale);
            return isMoving;
        }

        /// <summary>Creates curves from a start up to a top and on to an end. Fading begins at the top.</summary>
        protected void BuildCurves(Vector2 start, Vector2 top, Vector2 end)
        {
            var endTime = m_upCurveTime + m_downCurveTime;
            m_curveXUp = KeyframeCurve.Smooth(0, start.X, m_upCurveTime, top.X);
            m_curveYUp = KeyframeCurve.Smooth(0, start.Y, m_upCurveTime, top.Y);
            m_curveXDown = KeyframeCurve.Smooth(m_upCurveTime, top.X, endTime, end.X);
            m_curveYDown = KeyframeCurve.Smooth(m_upCurveTime, top.Y, endTime, end.Y);
            ms_alphaCurve = KeyframeCurve.Smooth(m_upCurveTime, 1, m_upCurveTime + ms_alphaCurveTime, 0);
        }
    }
}
