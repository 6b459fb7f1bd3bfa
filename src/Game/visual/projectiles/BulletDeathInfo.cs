/*
 * Holds the settings for the end of a projectile and hands them by reference to a JsonFields
 * visitor. The order of the visit matters, because deathType comes first and decides what follows:
 * nothing, or the shared fields together with the group for a jump or for an area. The limits for
 * jumps work in the same way, with useLimit as their switch, and are visited only for a jump.
 * Fields that are left out of a visit keep the values they had.
 */
namespace MORV.EntityExt;

/// <summary>What follows where a projectile ends: nothing, an area that hits, or a jump to the next target.</summary>
public sealed class BulletDeathInfo : IJsonRecord
{
    public BulletDeathType deathType;
    public AreaShape shape;

    /// <summary>The camps and powers of the targets that a jump may choose.</summary>
    public int campMask;
    public int powerMask;

    public int bouncePointId;
    public int bounceTimes;
    public float bounceRefRange;
    public float bounceDuration;
    public readonly BulletBounceLimitInfo bounceLimit = new();

    public float aoeInterval;
    public int aoeTimes;
    public bool hasTimeScale;
    public float timeScale;
    public float timeScaleDuration;

    public int effectId;
    public float aoeEffectPlayTime;
    public int[] ConfigIds = [];

    public void VisitFields(JsonFields fields)
    {
        fields.Value("deathType", ref deathType);
        // With None the visit ends here, so a shape, mask or effect that was set earlier stays in
        // the object but is not visited.
        if (deathType == BulletDeathType.None) return;
        shape.VisitFieldsOfBullet(fields, "aoeType");
        fields.Value("campMask", ref campMask, typeof(EntityCampMask));
        fields.Value("powerMask", ref powerMask, typeof(EntityPowerMask));
        if (deathType == BulletDeathType.Bounce)
        {
            fields.Value("bouncePointId", ref bouncePointId);
            fields.Value("bounceTimes", ref bounceTimes);
            fields.Value("bounceRefRange", ref bounceRefRange);
            fields.Value("bounceDuration", ref bounceDuration);
            fields.Record("bounceLimit", bounceLimit);
        }
        if (deathType == BulletDeathType.AOE)
        {
            fields.Value("aoeInterval", ref aoeInterval);
            fields.Value("aoeTimes", ref aoeTimes);
            fields.Value("hasTimeScale", ref hasTimeScale);
            fields.Value("timeScale", ref timeScale);
            fields.Value("timeScaleDuration", ref timeScaleDuration);
        }
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("aoeEffectPlayTime", ref aoeEffectPlayTime);
        // The array goes through a local variable so that an empty result does not replace the
        // present one: if ConfigIds holds 5 and 7 and an empty list is read, 5 and 7 stay.
        var ids = ConfigIds;
        fields.Value("ConfigIds", ref ids);
        if (ids.Length > 0) ConfigIds = ids;
    }
}

/// <summary>How often the jumps of a projectile may hit the same entity, by its type; negative for no limit.</summary>
public sealed class BulletBounceLimitInfo : IJsonRecord
{
    public bool useLimit;
    /// <summary>
    /// The numbers start at -1 and not at 0, because only a negative number means that there is no
    /// limit.
    /// </summary>
    public int freqMonsterGeneral = -1;
    public int freqMonsterElite = -1;
    public int freqMonsterBoss = -1;
    public int freqMonsterHero = -1;
    public int freqPet = -1;
    public int freqRobot = -1;
    public int freqPlayer = -1;

    public void VisitFields(JsonFields fields)
    {
        fields.Value("useLimit", ref useLimit);
        // Without the switch the numbers are not visited, so in a new object they all stay at -1.
        if (!useLimit) return;
        fields.Value("freqMonsterGeneral", ref freqMonsterGeneral);
        fields.Value("freqMonsterElite", ref freqMonsterElite);
        fields.Value("freqMonsterBoss", ref freqMonsterBoss);
        fields.Value("freqMonsterHero", ref freqMonsterHero);
        fields.Value("freqPet", ref freqPet);
        fields.Value("freqRobot", ref freqRobot);
        fields.Value("freqPlayer", ref freqPlayer);
    }
}
