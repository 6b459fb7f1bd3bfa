namespace MORV.EntityExt;

/// <summary>How fast time runs for the entity that began something. Once that entity is gone, time runs at the common pace.</summary>
internal readonly struct Pace(ITimeSpace? space)
{
    private readonly int life = space?.Life ?? 0;

    public float TimeScale => Living?.TimeScale ?? 1;

    /// <summary>Null once the entity is gone, also when its object serves another one now.</summary>
    public ITimeSpace? Living => space?.Life == life ? space : null;

    public float TimeOf(float frameTime) => Living?.DeltaTime ?? frameTime;
}
