/// <summary>
/// A wall that a fight switches on and off. It blocks the way at once, while its visible part rises from the ground or sinks into
/// it.
/// </summary>
public sealed partial class SwitchedWall : Component
{
    private const float Seconds = 0.8f;

    private Tween? move;

    /// <summary>
    /// The visible part. It is a separate object, since it must outlast the wall, and is hidden when it is below the ground.
    /// </summary>
    [Stored] public SceneObject? Look { get; set; }

    /// <summary>The distance after which nothing of the visible part can be seen.</summary>
    [Stored] public float Height { get; set; } = 3;

    protected override void OnEnable() => Move(0, Ease.OutCubic);

    protected override void OnDisable() => Move(Height, Ease.InCubic);

    private void Move(float depth, Ease ease)
    {
        move?.Stop();
        if (Look.IfExists() is not { } look) return;
        if (!look.Active) look.Position = InGround(Height);
        look.Active = true;
        move = look.TweenPosition(InGround(depth), Seconds).With(ease).Then(() => look.Active = depth == 0);
    }

    private Vector3 InGround(float depth) => Object.Position - Vector3.UnitY * depth;
}
