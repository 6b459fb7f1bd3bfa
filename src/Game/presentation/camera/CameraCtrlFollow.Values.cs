/// <summary>The camera's position relative to the followed point, and the speed of its changes.</summary>
public partial class CameraCtrlFollow
{
    /// <summary>The number of values that scenes, triggers and skills pass, in the order of <see cref="SaveTo"/>.</summary>
    public const int ValueCount = 16;

    /// <summary>Dampings of distance and angles during a soft move.</summary>
    private const float SoftDistance = 0.8f, SoftRotation = 2;

    /// <summary>The distance on screens that are not very wide.</summary>
    private float usualDistance = 9;

    /// <summary>Seconds for which the camera still moves softly.</summary>
    private float softTime;

    public bool openFollowPosition { get; private set; } = true;

    public bool openFollowRotation { get; private set; } = true;

    public bool openFollowFOV { get; private set; } = true;

    public bool openShake { get; private set; } = true;

    public bool openZoom { get; private set; } = true;

    public float heightOffset { get; protected set; } = 1.2f;

    public float widthOffset { get; protected set; }

    public float FOV { get; protected set; } = 60;

    /// <summary>Very wide screens bring the camera nearer, also when the window becomes wide.</summary>
    public float distance
    {
        get => ScreenAdaptHelper.AdaptDistance(usualDistance);
        protected set => usualDistance = value / ScreenAdaptHelper.GetDistanceScaleFactor();
    }

    /// <summary>Degrees downwards, and around the vertical axis.</summary>
    public float verAngle { get; protected set; } = 23;

    public float horAngle { get; protected set; } = 190;

    /// <summary>How quickly each value approaches its goal.</summary>
    public float FOVDamping { get; private set; } = 2;

    public float moveDamping { get; private set; } = 6;

    public float distanceDamping { get; private set; } = 2;

    public float rotateVerDamping { get; private set; } = 5;

    public float rotateHorDamping { get; private set; } = 5;

    /// <summary>How often the values were set.</summary>
    internal int Reloads { get; private set; }

    /// <summary>Lets the camera approach the present view slowly for a moment.</summary>
    public void MoveSoftly(float seconds) => softTime = seconds;

    /// <summary>Ignores a list that is too short.</summary>
    public virtual void Reload(float[]? arguments)
    {
        if (arguments is not { Length: >= ValueCount } values) return;
        Reloads++;
        softTime = 0;
        (openFollowPosition, openFollowRotation, openFollowFOV) = (values[0] == 1, values[1] == 1, values[2] == 1);
        (openShake, openZoom) = (values[3] == 1, values[4] == 1);
        (heightOffset, widthOffset, FOV) = (values[5], values[6], values[7]);
        (usualDistance, verAngle, horAngle) = (values[8], values[9], values[10]);
        (FOVDamping, moveDamping, distanceDamping) = (values[11], values[12], values[13]);
        (rotateVerDamping, rotateHorDamping) = (values[14], values[15]);
    }

    /// <summary>Writes the values that <see cref="Reload"/> reads; creates a new list if the given one is too short.</summary>
    public virtual void SaveTo(ref float[]? arguments)
    {
        if (arguments is not { Length: >= ValueCount }) arguments = new float[ValueCount];
        ReadOnlySpan<float> values =
        [
            Flag(openFollowPosition), Flag(openFollowRotation), Flag(openFollowFOV), Flag(openShake), Flag(openZoom),
            heightOffset, widthOffset, FOV, usualDistance, verAngle, horAngle,
            FOVDamping, moveDamping, distanceDamping, rotateVerDamping, rotateHorDamping,
        ];
        values.CopyTo(arguments);

        static float Flag(bool isOn) => isOn ? 1 : 0;
    }
}
