namespace MORV.SceneExt;

/// <summary>Closes or opens a way by its wall.</summary>
[ChapterKind(ChapterTriggerType.DoorSwitch)]
public sealed class ChapterTrigger_DoorSwitch() : ChapterTriggerBase(ChapterTriggerType.DoorSwitch)
{
    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_DoorSwitch>(BaseKeys)
    {
        { "switchKey", "开关控制id", static trigger => ref trigger.switchKey },
        { "switchValue", "开关控制值", static trigger => ref trigger.switchValue },
    };

    /// <summary>The number of one of the map's walls.</summary>
    public int switchKey;

    /// <summary>Whether the wall closes the way.</summary>
    public bool switchValue;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop) => ScenesManager.Instance.SetSceneWallSwitch(switchKey, switchValue);
}
