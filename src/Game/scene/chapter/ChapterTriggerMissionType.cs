namespace MORV.SceneExt;

public enum ChapterTriggerMissionType
{
    Fail,
    Win,
    Draw,

    /// <summary>No result, but nobody comes any more.</summary>
    StopJudge,
}
