namespace MORV.SceneExt;

public enum ChapterTriggerEntityChangeType
{
    Kill,
    Hp,
    Armor,

    // The last two can be written, and change nothing.
    Buff,
    Displacement,
}
