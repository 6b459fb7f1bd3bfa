namespace MORV.EntityExt;

/// <summary>Shows developers where hits were looked for.</summary>
public sealed class CollisionVisual
{
    // Gap: the shapes are drawn.

    public static CollisionVisual Instance { get; } = new();

    public bool PromptEnable { get; set; }

    public void OnUpdate() { }
}
