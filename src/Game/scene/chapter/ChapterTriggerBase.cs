namespace MORV.SceneExt;

/// <summary>What a chapter does. A class joins with <c>[ChapterKind(ChapterTriggerType.Story)]</c>.</summary>
[Listed]
public abstract class ChapterTriggerBase(ChapterTriggerType type) : ChapterObject
{
    private protected static readonly ChapterKeys BaseKeys = new ChapterKeys<ChapterTriggerBase>
    {
        {
            "triggerType", "结果类型 剧情 0; 指引 1; 通关 2; Entity变化 3; 出生 4; 怪物组出生 5; 镜头 6; 怪物组模版 7; 开关 8",
            static trigger => ref trigger.triggerType
        },
        { "delay", "延时（毫秒）", static trigger => ref trigger.delay },
    };

    public ChapterTriggerType triggerType = type;

    /// <summary>Milliseconds of real time between the conditions and the act.</summary>
    public int delay;

    /// <summary>That of its node.</summary>
    public int nodeIndex;

    private float _DelayTick;
    private bool _TriggerExecute;

    /// <summary>Null for a number that no kind has.</summary>
    public static ChapterTriggerBase? InstanceTriggerBase(ChapterTriggerType type) =>
        ClassList<ChapterTriggerBase>.Find((int)type)?.Make();

    /// <summary>True once it has acted, even if that failed.</summary>
    public bool OnUpdate(float deltaTime, int loop)
    {
        if (_TriggerExecute) return true;
        _DelayTick += deltaTime;
        if (_DelayTick < delay / 1000f) return false;
        _TriggerExecute = true;
        ExecuteChapterTrigger(loop);
        return true;
    }

    /// <summary>For the next loop.</summary>
    public void OnReset()
    {
        Rearm();
        DoReset();
    }

    /// <summary>For the next one who enters the scene, and before it is drawn again.</summary>
    public void OnDispose()
    {
        Rearm();
        DoDispose();
    }

    public abstract void ExecuteChapterTrigger(int loop);

    protected virtual void DoReset() { }

    protected virtual void DoDispose() { }

    private void Rearm()
    {
        _TriggerExecute = false;
        _DelayTick = 0;
    }
}
