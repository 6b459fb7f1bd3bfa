namespace MORV.EntityExt;

/// <summary>
/// Which targets a projectile hits, how often, and with which sections of the skill. Without a kind it hits nothing.
/// </summary>
public class BulletEventCollideBase : IJsonRecord
{
    /// <summary>Hits before it ends; 0 for no end.</summary>
    public int count = 1;

    /// <summary>An attribute that adds to them, and when it does.</summary>
    public SKILL_EVENT_CONDITION_TYPE addCondType;
    public int addCountId;
    public int campType = EntityCampMask.Enemy;
    public AOEHitEffectData hitEffectData;
    public int[] ConfigIds = [];

    public static BulletEventCollideBase Instance(EFFECT_COLLIDE_TYPE type, JsonNode? json)
    {
        var record = type switch
        {
            EFFECT_COLLIDE_TYPE.TriggerBox => new BulletEventCollidePhysics(),
            EFFECT_COLLIDE_TYPE.Area => new BulletEventCollideAOE(),
            _ => new BulletEventCollideBase(),
        };
        if (json is not null) record.FromJsonNode(json);
        return record;
    }

    public virtual void VisitFields(JsonFields fields)
    {
        fields.Value("count", ref count);
        fields.Value("addCondType", ref addCondType);
        fields.Value("addCountId", ref addCountId);
        fields.Value("campType", ref campType);
        fields.Record("hitEffectData", new HitEffectFields(this));
        fields.Value("ConfigIds", ref ConfigIds);
    }

    private sealed class HitEffectFields(BulletEventCollideBase owner) : IJsonRecord
    {
        public void VisitFields(JsonFields fields) => owner.hitEffectData.VisitFields(fields);
    }
}

/// <summary>A box that flies with it.</summary>
public sealed class BulletEventCollidePhysics : BulletEventCollideBase
{
    public Vector3 size = Vector3.One;
    public Vector3 center;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("size", ref size);
        fields.Value("center", ref center);
    }
}

/// <summary>A shape around it, looked through now and then.</summary>
public sealed class BulletEventCollideAOE : BulletEventCollideBase
{
    public float interval;
    public AreaShape shape;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("interval", ref interval);
        shape.VisitFieldsOfBullet(fields, "AOEType");
    }
}
