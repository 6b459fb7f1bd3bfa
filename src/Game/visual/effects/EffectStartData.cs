namespace MORV.EntityExt;

/// <summary>The effect to show, its place, duration and speed.</summary>
[ForScripts]
public struct EffectStartData
{
    public int effectId;

    /// <summary>The entity whose point carries the effect, unless a point is passed to `OnStart`.</summary>
    public long casterGid;

    /// <summary>In seconds.</summary>
    public float playTime;

    /// <summary>A point of the model; 0 for the entity itself.</summary>
    public int effectPoint;

    /// <summary>Unused, but scripts may set it.</summary>
    public string? effectPointName;

    /// <summary>Whether the effect follows the position of its point, and whether also its rotation.</summary>
    public bool isFollowEffectPoint;
    public bool followRotation;
    public bool isScale;
    public Vector3 localScale;

    /// <summary>Turns in degrees: `selfAngle` is applied after the effect was placed, `relativeAngle` before.</summary>
    public int selfAngle;
    public int relativeAngle;
    public Vector3 relativePoint;

    /// <summary>The initial position and direction, in place of those of the point.</summary>
    public Vector3? initPoint;
    public Vector3? initDir;

    /// <summary>The speed of time of the entity that started the effect.</summary>
    public ITimeSpace? timeSpace;

    /// <summary>0 stands for 1.</summary>
    public float timeScale;

    /// <summary>Whether the effect takes over the full rotation of its point.</summary>
    public bool useRotation;
}
