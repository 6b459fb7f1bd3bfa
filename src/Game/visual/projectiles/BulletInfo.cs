namespace MORV.EntityExt;

/// <summary>What a projectile looks like, how it flies, what it hits and what follows. Times are seconds.</summary>
public sealed class BulletInfo : IJsonRecord
{
    public float lifetime;

    /// <summary>Where it starts, seen from its caster.</summary>
    public Vector3 relaPoint;

    /// <summary>How long a target is spared after a hit.</summary>
    public float interval;

    /// <summary>A wall ends it, unless it flies through walls.</summary>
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
        fields.Record("effectEventCollide", ref effectEventCollide!, json => BulletEventCollideBase.Instance(effectCollideType, json));
        fields.Record("effectEventTrajectory", ref effectEventTrajectory!, json => BulletEventTrajectoryBase.Instance(effectPathType, json));
        fields.Record("deathInfo", deathInfo);
    }

    /// <summary>Its parts are shared.</summary>
    public BulletInfo Clone() => (BulletInfo)MemberwiseClone();
}

/// <summary>How a projectile meets its targets.</summary>
public enum EFFECT_COLLIDE_TYPE
{
    None,
    TriggerBox,
    Area,

    /// <summary>Never hits.</summary>
    RayTest,
}

public enum EFFECT_PATH_TYPE
{
    Line,

    /// <summary>An arc through a raised point.</summary>
    Projection,

    /// <summary>A curve after a target.</summary>
    Trace,
}

/// <summary>What happens where a projectile ends.</summary>
public enum BulletDeathType
{
    None,

    /// <summary>An area of hits.</summary>
    AOE,

    /// <summary>It jumps to others.</summary>
    Bounce,
}
