namespace MORV.SceneExt;

public enum ChapterTriggerEntityChangeType
{
    Kill,
    Hp,
    Armor,

    // The last two can be written, but have no effect.
    Buff,
    Displacement,
}
