namespace MORV.SceneExt;

public enum ChapterConditionEntityChangeType
{
    Alive,
    Dead,
    Hp,

    /// <summary>Stands in a marked place.</summary>
    Displacement,
}
