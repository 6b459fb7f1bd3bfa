namespace com.game.uiBase;

/// <summary>Converts screen points to positions in the interface.</summary>
[ForScripts]
public class PositionTrans
{
    /// <summary>Used if a caller passes no camera: the interface's camera.</summary>
    public static Camera? defaultCamera;

    private static readonly bool resets = GameReset.Join(static () => defaultCamera = null);

    public static Vector3 ScreenToWorld(Vector2 screenPoint, Camera camera) => camera.ScreenToWorld(new Vector3(screenPoint, 0));

    /// <summary>The position relative to the element's pivot.</summary>
    public static Vector3 ScreenToLocalForUI(Vector2 screenPoint, UiRect rect, Camera? camera) =>
        rect.Object.PointFromWorld(ScreenToWorld(screenPoint, camera.IfExists() ?? defaultCamera!));
}
