namespace MORV.EntityExt;

/// <summary>Moves a monster to its place when it appears: on foot, by a jump, or from above.</summary>
internal sealed class BirthShow
{
    private const float Rest = 0.3f;
    private const float JumpSpeed = 8;

    /// <summary>Measured from the higher end of the jump.</summary>
    private const float JumpHeight = 3;

    private Mode mode;
    private Vector3 start;
    private float time;
    private float length;
    private float fallSpeed;
    private float gravity;

    private enum Mode
    {
        None,
        Walk,
        Jump,
        Drop,
    }

    public Vector3 End { get; private set; }

    public bool Walks => mode == Mode.Walk;

    /// <summary>The mark on the ground below a monster that drops from above.</summary>
    public (int EffectId, Vector3 Scale)? Guard { get; private set; }

    /// <summary>Whether the monster has stood at its place for a moment.</summary>
    public bool HasRested => time > length + Rest;

    /// <summary>False if the parameters name no show, or are too few for it.</summary>
    public bool Begin(int[]? p, Vector3 place, Vector3 forward, float speed)
    {
        Guard = null;
        (time, length, End) = (0, 0, place);
        mode = p is { Length: > 0 } ? (Mode)p[0] : Mode.None;
        var distance = p is { Length: > 1 } ? p[1] : 0;
        start = place - forward.Normalized() * distance;
        switch (mode)
        {
            case Mode.Walk when p!.Length >= 2:
                length = speed > 0 ? distance / speed : 0;
                return true;
            case Mode.Jump when p!.Length >= 3:
                start.Y += p[2];
                PlanJump(distance, p[2] < 0);
                return true;
            case Mode.Drop when p!.Length >= 7:
                length = p[3] == 0 ? 0 : Math.Abs(distance / p[3]);
                start = place + new Vector3(0, distance, 0);
                Guard = (p[2], new Vector3(p[4], p[5], p[6]) / 100);
                return true;
            default: return false;
        }
    }

    /// <summary>Advances the time and gives the new place; false once the monster has arrived.</summary>
    public bool Step(float seconds, out Vector3 place)
    {
        time += seconds;
        place = End;
        if (time >= length) return false;
        place = Vector3.Lerp(start, End, time / length);
        if (mode == Mode.Jump) place.Y = start.Y + fallSpeed * time + gravity / 2 * time * time;
        return true;
    }

    private void PlanJump(float distance, bool startsLower)
    {
        var drop = Math.Abs(start.Y - End.Y);
        length = distance / JumpSpeed;
        var longer = length / (MathF.Sqrt(JumpHeight / (JumpHeight + drop)) + 1);
        var shorter = length - longer;
        gravity = -2 * JumpHeight / (shorter * shorter);
        fallSpeed = -gravity * (startsLower ? longer : shorter);
    }
}
