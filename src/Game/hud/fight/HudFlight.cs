namespace UIHud;

/// <summary>A keyframe of a number's flight.</summary>
/// <param name="Frame">The frame's number, at 30 frames a second.</param>
/// <param name="Way">The fraction of the flight's `way` that is covered at this frame.</param>
internal readonly record struct HudKey(int Frame, float X, float Y, float Scale, float Alpha, float Way = 0);

/// <summary>
/// Moves a number, or anything else that flies off fighters, from keyframe to keyframe. It can be started again when it has
/// ended.
/// </summary>
internal sealed class HudFlight
{
    private static readonly HudKey[] Down =
    [
        new(1, 35, 50, 0.3f, 0.2f), new(7, 35, 70, 0.9f, 1), new(10, 35, 50, 0.9f, 1), new(24, 35, 50, 0.9f, 1),
        new(35, 35, 50, 0.9f, 0),
    ];

    private static readonly HudKey[] AddHp =
    [
        new(1, 35, 0, 0.4f, 0.2f), new(12, 35, 24, 1.1f, 0.6f), new(16, 35, 24, 1.1f, 0.8f), new(30, 35, 40, 1, 1),
        new(52, 35, 180, 0.6f, 0),
    ];

    private static readonly HudKey[] CritHit =
    [
        new(1, -30, 30, 3, 1), new(4, -30, 30, 0.9f, 1), new(10, -30, 30, 0.9f, 1), new(43, -30, 30, 0.9f, 0.8f),
        new(52, -30, 30, 0.9f, 0),
    ];

    private static readonly HudKey[] Up = MakeFlight(0.6f, 0.75f, 0.85f, 0.9f);
    private static readonly HudKey[] Aside = MakeFlight(0.3f, 0.6f, 0.7f, 0.8f);

    public static readonly HudKey[] Experience =
    [
        new(1, 50, -120, 0.6f, 0.2f), new(10, 50, -70, 1, 0.6f), new(25, 50, -45, 1, 0.8f), new(90, 50, -45, 1, 1),
        new(105, 50, -45, 1, 0),
    ];

    private readonly GlobalTimer.UPDATE step;
    private readonly Action<Vector3, float, float> show;
    private readonly Action end;
    private HudKey[] keys = [];
    private Vector3 way;
    private float elapsed;
    private int segment;

    /// <param name="show">Receives the offset from the start, the scale and the opacity.</param>
    public HudFlight(Action<Vector3, float, float> show, Action end) => (step, this.show, this.end) = (Step, show, end);

    public static HudKey[] KeysOf(HUD_DIRECTION direction) => direction switch
    {
        HUD_DIRECTION.DOWN => Down,
        HUD_DIRECTION.ADD_HP => AddHp,
        HUD_DIRECTION.CRIT_HIT => CritHit,
        HUD_DIRECTION.UP => Up,
        _ => Aside,
    };

    /// <param name="way">The whole distance, for keyframes with a `Way`.</param>
    public void Start(HudKey[] keys, Vector3 way = default)
    {
        (this.keys, this.way, elapsed, segment) = (keys, way, 0, 0);
        // Invisible until the first step.
        show(Vector3.Zero, 0, 0);
        GlobalTimer.Instance.AddUpdateAction(step);
    }

    private static HudKey[] MakeFlight(float first, float second, float third, float fourth) =>
    [
        new(0, 0, 0, 0.6f, 1), new(3, 0, 0, 1, 1, first), new(5, 0, 0, 0.9f, 1, second), new(14, 0, 0, 0.9f, 1, third),
        new(18, 0, 0, 0.9f, 0.8f, fourth), new(22, 0, 0, 0.9f, 0, 1),
    ];

    private void Step(float dt)
    {
        elapsed += dt;
        var frame = (int)MathF.Ceiling(elapsed * GlobalTimer.FIXED_UPDATE_FRAME);
        var (from, to) = (segment == 0 ? default : keys[segment - 1], keys[segment]);
        var share = to.Frame == from.Frame ? 1 : Math.Clamp((frame - from.Frame) / (float)(to.Frame - from.Frame), 0, 1);
        show(Vector3.Lerp(OffsetOf(from), OffsetOf(to), share), float.Lerp(from.Scale, to.Scale, share),
            Math.Clamp(float.Lerp(from.Alpha, to.Alpha, share), 0, 1));
        if (frame < to.Frame || ++segment < keys.Length) return;
        GlobalTimer.Instance.RemoveUpdateAction(step);
        end();
    }

    private Vector3 OffsetOf(in HudKey key) => new Vector3(key.X, key.Y, 0) + way * key.Way;
}
