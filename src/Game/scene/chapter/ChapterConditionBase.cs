using GameBase.UtilsExt;

namespace MORV.SceneExt;

/// <summary>What a chapter waits for. A class joins with <c>[ChapterKind(ChapterConditionType.Time)]</c>.</summary>
[Listed]
public abstract class ChapterConditionBase
{
    // Gap: how a condition is judged and latched.

    public static ChapterConditionBase? InstanceConditionBase(ChapterConditionType type) =>
        ClassList<ChapterConditionBase>.Find((int)type)?.Make();
}
