/*
 * Eases the field of view towards a target and ends when it is within 0.1 of it. Unreadable values
 * do not end the step: the defaults below apply.
 */
namespace DAruviva;

/// <summary>Changes the camera's field of view.</summary>
public sealed class NExcuteCamemaFOV : NodeExcuteBase
{
    private const float Near = 0.1f;

    private float target = MovieExcute.FieldOfView;
    private float speed = AtOnce;

    public override void Excuting(float deltaTime)
    {
        if (camera.IfExists() is { } seen)
        {
            // Each frame covers a share of the rest: from 60 to 40 at speed 5 and 0.02 seconds, 58
            // comes first, then 56.2.
            seen.FieldOfView = speed == AtOnce
                ? target
                : float.Lerp(seen.FieldOfView, target, Math.Clamp(speed * deltaTime, 0, 1));
            if (MathF.Abs(seen.FieldOfView - target) > Near) return;
        }
        ExcuteEnd();
    }

    protected override void Begin()
    {
        if (TryRead(node.value, out float degrees)) target = degrees;
        if (TryRead(node.value2, out float factor)) speed = factor;
    }
}
