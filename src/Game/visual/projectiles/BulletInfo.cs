namespace MORV.EntityExt;

/// <summary>How a projectile looks, flies and hits, and what follows its end. Times are in seconds.</summary>
public sealed class BulletInfo : IJsonRecord
{
    public float lifetime;

    /// <summary>The start, relative to the caster.</summary>
    public Vector3 relaPoint;

    /// <summary>The seconds for which a target can't be hit again.</summary>
    public float interval;

    /// <summary>Whether a wall ends the projectile; `throughWall` overrides it.</summary>
    public bool blockWall;
    public bool throughWall;
    public int angle;
    public bool randomAngle;
    public int minRandomAngle;
    public int maxRandomAngle;
    public BulletEventEffect bulletEventEffect { get; init; } = new();
    public EFFECT_COLLIDE_TYPE effectCollideType;
    public EFFECT_PATH_TYPE effectPathType;
    public BulletEventCollideBase effectEventCollide = new();
    public BulletEventTrajectoryBase effectEventTrajectory = new BulletEventTrajectoryLine();
    public BulletDeathInfo deathInfo { get; init; } = new();

    public void VisitFields(JsonFields fields)
    {
        fields.Need("lifetime");
        fields.Value("lifetime", ref lifetime);
        fields.Value("relaPoint", ref relaPoint);
        fields.Value("interval", ref interval);
        fields.Value("blockWall", ref blockWall);
        fields.Value("throughWall", ref throughWall);
        fields.Value("angle", ref angle);
        fields.Value("randomAngle", ref randomAngle);
        fields.Value("minRandomAngle", ref minRandomAngle);
        fields.Value("maxRandomAngle", ref maxRandomAngle);
        fields.Record("bulletEventEffect", bulletEventEffect);
        fields.Value("effectCollideType", ref effectCollideType);
        fields.Value("effectPathType", ref effectPathType);
        if (effectCollideType is EFFECT_COLLIDE_TYPE.TriggerBox or EFFECT_COLLIDE_TYPE.Area) fields.Need("effectEventCollide");
        fields.Record("effectEventCollide", ref effectEventCollide!,
            _ => BulletEventCollideBase.Instance(effectCollideType, null));
        fields.Record("effectEventTrajectory", ref effectEventTrajectory!,
            _ => BulletEventTrajectoryBase.Instance(effectPathType, null));
        fields.Record("deathInfo", deathInfo);
    }

    /// <summary>A copy that shares the objects in its fields.</summary>
    public BulletInfo Clone() => (BulletInfo)MemberwiseClone();
}

/// <summary>The way in which a projectile finds its targets.</summary>
public enum EFFECT_COLLIDE_TYPE
{
    None,
    TriggerBox,
    Area,

    /// <summary>Hits nothing.</summary>
    RayTest,
}

public enum EFFECT_PATH_TYPE
{
    Line,

    /// <summary>An arc through a raised centre.</summary>
    Projection,

    /// <summary>A curve that follows a target.</summary>
    Trace,
}

/// <summary>What follows where a projectile ends.</summary>
public enum BulletDeathType
{
    None,

    /// <summary>An area that hits.</summary>
    AOE,

    /// <summary>The projectile jumps to other targets.</summary>
    Bounce,
}
