namespace com.game.uiBase;

/// <summary>From points of the screen to places in the interface.</summary>
[ForScripts]
public class PositionTrans
{
    /// <summary>For those who name no camera: the interface's own.</summary>
    public static Camera? defaultCamera;

    private static readonly bool resets = GameReset.Join(static () => defaultCamera = null);

    public static Vector3 ScreenToWorld(Vector2 screenPoint, Camera camera) => camera.ScreenToWorld(new Vector3(screenPoint, 0));

    /// <summary>In the element's own space, whose origin is its pivot.</summary>
    public static Vector3 ScreenToLocalForUI(Vector2 screenPoint, UiRect rect, Camera? camera) =>
        rect.Object.PointFromWorld(ScreenToWorld(screenPoint, camera.IfExists() ?? defaultCamera!));
}
