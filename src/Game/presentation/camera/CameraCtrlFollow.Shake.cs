/// <summary>Temporary effects: the shake of a hit, and a short zoom.</summary>
public partial class CameraCtrlFollow
{
    private float shakeTime;
    private Vector3 shakeRange;
    private float period;
    private Vector3 _ShakeTickPhase;
    private float _ZoomTick;

    public Vector3 shakeOffset { get; private set; }

    /// <summary>Rotation of the picture, in degrees.</summary>
    public float shakeAngle { get; private set; }

    /// <summary>Remaining seconds.</summary>
    public float shakeTick { get; private set; }

    public float curZoomDis { get; private set; }

    public float curZoomFOV { get; private set; }

    /// <summary>A triangle wave between r and -r with the period T; r at the start of each period.</summary>
    public static float TriFun(float t, float r, float T) => 2 * r * MathF.Abs(1 - 2 / T * (t - MathF.Truncate(t / T) * T)) - r;

    /// <param name="freq">Waves in a second; 0 or less doesn't shake.</param>
    public void Shake(Vector3 range, float time, float freq)
    {
        if (!(time > 0) || !openShake || !(freq > 0)) return;
        (shakeTick, shakeTime, shakeRange, period) = (time, time, range, 1 / freq);
        _ShakeTickPhase = new Vector3(RandomSource.Unit, RandomSource.Unit, RandomSource.Unit) * period;
    }

    public void EndShake() => (shakeTick, shakeOffset, shakeAngle) = (0, Vector3.Zero, 0);

    public void Zoom(float zoomDis, float zoomFOV, float time)
    {
        if (time > 0 && openZoom) (_ZoomTick, curZoomDis, curZoomFOV) = (time, zoomDis, zoomFOV);
    }

    private void StepShake(float deltaTime)
    {
        if (shakeTick <= 0) return;
        shakeTick -= deltaTime;
        if (shakeTick <= 0 || !openShake)
        {
            EndShake();
            return;
        }
        var strength = shakeRange * (shakeTick / shakeTime);
        shakeOffset = new Vector3(
            Wave(_ShakeTickPhase.X, strength.X), Wave(_ShakeTickPhase.Y, strength.Y), Wave(_ShakeTickPhase.Z, strength.Z));
        shakeAngle = TriFun(shakeTick, shakeRange.Length() * 0.3f, period);

        // The range is random in every frame, since the eye would notice a regular wave.
        float Wave(float phase, float range) => TriFun(shakeTick + phase, range * RandomSource.Range(0.8f, 1.6f), period);
    }

    private void StepZoom(float deltaTime)
    {
        _ZoomTick -= deltaTime;
        if (_ZoomTick <= 0 || !openZoom) _ZoomTick = curZoomDis = curZoomFOV = 0;
    }
}
