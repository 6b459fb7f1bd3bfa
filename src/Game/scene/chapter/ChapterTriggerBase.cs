using GameBase.UtilsExt;

namespace MORV.SceneExt;

/// <summary>What a chapter does. A class joins with <c>[ChapterKind(ChapterTriggerType.Story)]</c>.</summary>
[Listed]
public abstract class ChapterTriggerBase
{
    // Gap: the delay, and how a trigger runs.

    public static ChapterTriggerBase? InstanceTriggerBase(ChapterTriggerType type) =>
        ClassList<ChapterTriggerBase>.Find((int)type)?.Make();
}
