namespace com.game.hudText;

/// <summary>Where the scripts find all that floats over the world.</summary>
[ForScripts]
public static class HudViewTree
{
    public static SceneObject? UIHudCanvas;

    public static void Init(SceneObject root) => UIHudCanvas = root;
}
