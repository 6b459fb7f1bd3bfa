namespace MORV.SceneExt;

public enum ChapterConditionEntityChangeType
{
    Alive,
    Dead,
    Hp,

    /// <summary>The entity stands in a marked place.</summary>
    Displacement,
}
