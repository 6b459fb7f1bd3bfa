namespace com.game.hudText;

/// <summary>Where the scripts find the canvases of plates and numbers.</summary>
[ForScripts]
public static class HudViewTree
{
    public static SceneObject? UIHudCanvas;

    public static void Init(SceneObject root) => UIHudCanvas = root;
}
