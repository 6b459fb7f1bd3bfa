namespace MORV.EntityExt;

/// <summary>How fast time runs for whoever began something. Once he is gone it runs as for everybody.</summary>
internal readonly struct Pace(ITimeSpace? space)
{
    private readonly int life = space?.Life ?? 0;

    public float TimeScale => Living?.TimeScale ?? 1;

    /// <summary>Null once he is gone, whoever has his time now.</summary>
    public ITimeSpace? Living => space?.Life == life ? space : null;

    public float TimeOf(float frameTime) => Living?.DeltaTime ?? frameTime;
}
