namespace MORV.EntityExt;

/// <summary>The path of a projectile: it may wait, flies, and may return.</summary>
public abstract class BulletEventTrajectoryBase : IJsonRecord
{
    public float delay;
    public float trackTime;
    public bool backtrack;
    public float backTime;

    /// <summary>An unknown type flies straight ahead.</summary>
    public static BulletEventTrajectoryBase Instance(EFFECT_PATH_TYPE type, JsonNode? json)
    {
        BulletEventTrajectoryBase record = type switch
        {
            EFFECT_PATH_TYPE.Projection => new BulletEventTrajectoryProjection(),
            EFFECT_PATH_TYPE.Trace => new BulletEventTrajectoryTrace(),
            _ => new BulletEventTrajectoryLine(),
        };
        if (json is not null) record.FromJsonNode(json);
        return record;
    }

    public virtual void VisitFields(JsonFields fields)
    {
        fields.Value("delay", ref delay);
        fields.Value("trackTime", ref trackTime);
        fields.Value("backtrack", ref backtrack);
        fields.Value("backTime", ref backTime);
    }
}

public sealed class BulletEventTrajectoryLine : BulletEventTrajectoryBase
{
    public float distance;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("distance", ref distance);
    }
}

/// <summary>An arc to the skill's target, or for a distance straight ahead.</summary>
public sealed class BulletEventTrajectoryProjection : BulletEventTrajectoryBase
{
    public SKILL_POS_TYPE targetType = (SKILL_POS_TYPE)1;
    public float distance;

    /// <summary>The height of the arc's centre above its start.</summary>
    public float height;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("targetType", ref targetType);
        fields.Value("distance", ref distance);
        fields.Value("height", ref height);
    }
}

/// <summary>A curve that ends at a point of the target, even if the target moves.</summary>
public sealed class BulletEventTrajectoryTrace : BulletEventTrajectoryBase
{
    public float power;

    /// <summary>The share of the path before the bend.</summary>
    public float center;
    public float height;
    public float widht;

    /// <summary>Targets nearer than this are reached sooner.</summary>
    public float refRange;
    public int pointId;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("power", ref power);
        if (fields.IsReading && power <= 0) power = 1;
        fields.Value("center", ref center);
        fields.Value("height", ref height);
        fields.Value("widht", ref widht);
        fields.Value("refRange", ref refRange);
        fields.Value("pointId", ref pointId);
    }
}
