/*
 * Chooses how hit points relate to `hpValue`; the key's tip names these numbers, so keep the
 * order.
 */
namespace MORV.SceneExt;

public enum ChapterConditionEntityCompareType
{
    Equal,
    Greater,
    GreaterOrEqual,
    Less,
    LessOrEqual,
}
