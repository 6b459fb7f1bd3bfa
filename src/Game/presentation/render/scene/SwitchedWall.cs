/// <summary>
/// A wall that the course of a fight switches on and off. It bars the way at once or not at all, but what is seen of it rises from the
/// ground and sinks back.
/// </summary>
public sealed partial class SwitchedWall : Component
{
    private const float Seconds = 0.8f;

    private Tween? move;

    /// <summary>Stands beside the wall, since it is still seen when the wall is gone. Down in the ground it is switched off.</summary>
    [Stored] public SceneObject? Look { get; set; }

    /// <summary>How deep it has to sink until nothing of it shows.</summary>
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
