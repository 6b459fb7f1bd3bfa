namespace MORV.EntityExt;

/// <summary>
/// The speed of time of the entity that started an effect, projectile or area. Once that entity is
/// gone, time runs at normal speed.
/// </summary>
internal readonly struct Pace(ITimeSpace? space)
{
    private readonly int life = space?.Life ?? 0;

    public float TimeScale => Living?.TimeScale ?? 1;

    /// <summary>Null once the entity is gone, even if its object now serves another one.</summary>
    public ITimeSpace? Living => space?.Life == life ? space : null;

    public float TimeOf(float frameTime) => Living?.DeltaTime ?? frameTime;
}
