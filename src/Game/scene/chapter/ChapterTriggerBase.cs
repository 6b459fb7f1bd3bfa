namespace MORV.SceneExt;

/// <summary>An action of a chapter. A class joins with <c>[ChapterKind(ChapterTriggerType.Story)]</c>.</summary>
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

    /// <summary>Milliseconds of real time between the node's conditions and the action.</summary>
    public int delay;

    /// <summary>The index of the trigger's node.</summary>
    public int nodeIndex;

    private float _DelayTick;
    private bool _TriggerExecute;

    /// <summary>Null for an unknown type.</summary>
    public static ChapterTriggerBase? InstanceTriggerBase(ChapterTriggerType type) =>
        ClassList<ChapterTriggerBase>.Find((int)type)?.Make();

    /// <summary>Runs the trigger; true once its action was done, even if that failed.</summary>
    public bool OnUpdate(float deltaTime, int loop)
    {
        if (_TriggerExecute) return true;
        _DelayTick += deltaTime;
        if (_DelayTick < delay / Constants.UnitOfTime) return false;
        _TriggerExecute = true;
        ExecuteChapterTrigger(loop);
        return true;
    }

    /// <summary>Prepares the trigger for the node's next loop.</summary>
    public void OnReset()
    {
        Rearm();
        DoReset();
    }

    /// <summary>Prepares the trigger for the next time the scene is entered, or the next time the node draws it.</summary>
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
