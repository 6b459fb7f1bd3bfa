namespace com.game.uiBase;

/// <summary>Turns its object around the vertical axis while a touch that began on its collider moves.</summary>
public sealed partial class SpinWithMouse : Component
{
    /// <summary>Screen units of movement for each degree, at speed 1.</summary>
    private const float UnitsPerDegree = 10;

    [Stored] public float speed = 10;

    private Camera? _camera;
    private int? _finger;

    protected override void OnStep()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Began && _finger is null && IsOnObject(touch.Position)) _finger = touch.Id;
            else if (touch.Id == _finger && touch.Phase == TouchPhase.Ended) _finger = null;
            else if (touch.Id == _finger) Object.LocalRotation *= Space.FromAngles(0, -touch.Delta.X * speed / UnitsPerDegree, 0);
        }
    }

    protected override void OnDisable() => _finger = null;

    private bool IsOnObject(Vector2 point)
    {
        _camera = _camera.IfExists() ?? Camera.FindFor(Object.Layer);
        if (_camera is null) return false;
        // The camera's texture is shown over the whole screen, whatever its size.
        if (_camera.Target is { } picture) point *= new Vector2(picture.Width, picture.Height) / Screen.Size;
        return Collisions.Ray(_camera.ScreenRay(point), _camera.Far, Layers.All, out var hit) && hit.Object == Object;
    }
}
