/*
 * Gives the fight its result, or stops the chapter without one, when the fight runs on this
 * client.
 */
namespace MORV.SceneExt;

/// <summary>Ends the fight. Only the first result counts.</summary>
[ChapterKind(ChapterTriggerType.Mission)]
public sealed class ChapterTrigger_Mission() : ChapterTriggerBase(ChapterTriggerType.Mission)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Mission>(BaseKeys)
    {
        { "missionType", "通关结果 失败 0; 成功 1;平局 2", static trigger => ref trigger.missionType },
    };

    public ChapterTriggerMissionType missionType = ChapterTriggerMissionType.Win;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop)
    {
        if (ChapterUtils.OwnFight is not { } fight) return;
        // StopJudge is handled before the check for an earlier result; the others pass their
        // number on, so Fail, Win and Draw must stay 0, 1 and 2.
        if (missionType == ChapterTriggerMissionType.StopJudge) fight.StopChapterRoot();
        else if (!fight.MissionFinish) fight.FightFinish((int)missionType);
    }
}
