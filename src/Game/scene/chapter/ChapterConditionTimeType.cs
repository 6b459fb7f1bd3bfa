namespace MORV.SceneExt;

public enum ChapterConditionTimeType
{
    /// <summary>The condition's own time.</summary>
    Fixed,

    /// <summary>The time that the fight may take.</summary>
    External,
}
