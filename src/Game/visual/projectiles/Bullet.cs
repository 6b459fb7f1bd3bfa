namespace MORV.EntityExt;

/// <summary>One projectile. Whoever keeps one keeps its <see cref="gid"/>, which no other ever has.</summary>
public sealed class Bullet(long gid)
{
    // Gap: it flies, hits and comes back.

    public long gid { get; private set; } = gid;

    public bool IsFinished => true;

    public void OnStart(BulletStartData startData) { }

    /// <summary>Ends it now, with all that comes of its end.</summary>
    public void OnFinish() { }

    /// <summary>Calls it back: in its own time, in what is left of its life, in this time, or at least this fast.</summary>
    public void Backtrack() { }

    public void BacktraceBySurplus() { }

    public void Backtrack(float backTime) { }

    public void BacktraceByMinSpeed(float minSpeed) { }
}

/// <summary>Who fires what, at whom, and from where if not from himself.</summary>
public record struct BulletStartData
{
    public long casterGId;
    public int skillId;
    public int skillLv;
    public EntityBase caster;
    public Skill? skill;
    public BulletInfo info;

    /// <summary>How many jumps lie behind it.</summary>
    public int bounceCounter;

    /// <summary>Degrees, around the vertical and around its way.</summary>
    public int initialAngle;
    public int rollAngle;
    public EntityBase? target;
    public BulletLocation? location;
    public ITimeSpace? timeSpace;
}

public readonly record struct BulletLocation(Vector3 position, Vector3 forward);
