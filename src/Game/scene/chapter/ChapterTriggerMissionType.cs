namespace MORV.SceneExt;

public enum ChapterTriggerMissionType
{
    Fail,
    Win,
    Draw,

    /// <summary>No result, but no more monsters appear.</summary>
    StopJudge,
}
