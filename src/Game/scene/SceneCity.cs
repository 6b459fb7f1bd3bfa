namespace MORV.SceneExt;

/// <summary>A place where players meet.</summary>
public class SceneCity : SceneBase
{
    // Gap: the hero and the other players come in and move.
}
