namespace MORV.SceneExt;

public enum ChapterConditionTimeType
{
    /// <summary>The time that the condition itself names.</summary>
    Fixed,

    /// <summary>The time limit of the fight.</summary>
    External,
}
