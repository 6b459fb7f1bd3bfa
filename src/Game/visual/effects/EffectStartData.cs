namespace MORV.EntityExt;

/// <summary>Which effect to show, where, for how long and how fast.</summary>
[ForScripts]
public struct EffectStartData
{
    public int effectId;

    /// <summary>Whose point it hangs on if none is given.</summary>
    public long casterGid;

    /// <summary>Seconds.</summary>
    public float playTime;

    /// <summary>A point of the model; 0 for the entity itself.</summary>
    public int effectPoint;
    public string? effectPointName;

    /// <summary>It goes where the point goes, and turns as it turns.</summary>
    public bool isFollowEffectPoint;
    public bool followRotation;
    public bool isScale;
    public Vector3 localScale;

    /// <summary>Degrees, after the placing and before it.</summary>
    public int selfAngle;
    public int relativeAngle;
    public Vector3 relativePoint;

    /// <summary>Where it begins if not at the point, and which way it looks.</summary>
    public Vector3? initPoint;
    public Vector3? initDir;

    /// <summary>The pace of the entity that began it.</summary>
    public ITimeSpace? timeSpace;

    /// <summary>0 for 1.</summary>
    public float timeScale;

    /// <summary>It takes the point's rotation just as it is.</summary>
    public bool useRotation;
}
