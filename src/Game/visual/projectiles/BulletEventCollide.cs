namespace MORV.EntityExt;

/// <summary>
/// The targets that a projectile hits, how often, and with which sections of the skill. This base class hits nothing.
/// </summary>
public class BulletEventCollideBase : IJsonRecord
{
    /// <summary>The number of hits before the projectile ends; 0 for no limit.</summary>
    public int count = 1;

    /// <summary>An attribute of the caster that adds to `count`, and the condition for that.</summary>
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
        fields.Value("addCountId", ref addCountId, typeof(FightAttrId));
        fields.Value("campType", ref campType, typeof(EntityCampMask));
        fields.Record("hitEffectData", new HitEffectFields(this));
        fields.Value("ConfigIds", ref ConfigIds);
    }

    private sealed class HitEffectFields(BulletEventCollideBase owner) : IJsonRecord
    {
        public void VisitFields(JsonFields fields) => owner.hitEffectData.VisitFields(fields);
    }
}

/// <summary>A box that moves with the projectile.</summary>
public sealed class BulletEventCollidePhysics : BulletEventCollideBase
{
    public Vector3 size = Vector3.One;
    public Vector3 center;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Need("campType", "ConfigIds");
        fields.Value("size", ref size);
        fields.Value("center", ref center);
    }
}

/// <summary>A shape around the projectile that is searched at intervals.</summary>
public sealed class BulletEventCollideAOE : BulletEventCollideBase
{
    public float interval;
    public AreaShape shape;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Need("campType", "ConfigIds");
        fields.Value("interval", ref interval);
        shape.VisitFieldsOfBullet(fields, "AOEType");
    }
}
