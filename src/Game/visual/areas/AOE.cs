namespace MORV.EntityExt;

/// <summary>An area that hits whoever stands in it, once or several times.</summary>
public sealed class AOE(long gid)
{
    // Gap: it hits.

    private AOEStartData _AOEStartData;

    public long gid { get; private set; } = gid;

    public int camp => _AOEStartData.casterCamp;

    public long casterGId => _AOEStartData.casterGid;

    /// <summary>It stays where it was opened.</summary>
    public bool isFixedLocation => _AOEStartData.fixedLocation is not null;

    /// <summary>Setting it ends a running area.</summary>
    public bool isFinish { get; set; } = true;

    public void OnStart(AOEStartData data) => _AOEStartData = data;
}

/// <summary>Whose area it is, what it does, and where it lies.</summary>
public record struct AOEStartData
{
    public int skillId;
    public int skillLv;
    public long casterGid;
    public int casterCamp;
    public SkillEventAOE skillEventAOE;
    public ITimeSpace? timeSpace;

    /// <summary>Without one the area goes with its caster.</summary>
    public AOELocation? fixedLocation;

    /// <summary>In place of the event's; 0 for that one.</summary>
    public int aoeEffectId;

    /// <summary>0 for as long as the area lasts.</summary>
    public float aoeEffectPlayTime;

    /// <summary>Through whom the hits come, and whether they spare him.</summary>
    public EntityBase? trigger;
    public bool ignoreTrigger;
    public DamageSourceType sourceType;
    public int ExtDuBaoDamage;

    /// <summary>The only one whom it may hit; 0 for all.</summary>
    public long SingleTargetGID;
    public bool SingleTargetAndSelf;
}

public readonly record struct AOELocation(Vector3 position, Vector3 forward);
