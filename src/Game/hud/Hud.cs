namespace UIHud;

/// <summary>The plates over entities.</summary>
public static class Hud
{
    // Gap: plates are built and placed.

    /// <summary>A click on a speech bubble, with what was given to it.</summary>
    public delegate void OnBtnClickDelegate(object?[]? parameters);

    /// <summary>How far over its object a plate floats.</summary>
    public static void SetHudHeightPos(SceneObject target, Vector3 offset) { }

    /// <summary>Lets go of what only fights need.</summary>
    public static void RemoveDisuseElementOutFight() { }
}
