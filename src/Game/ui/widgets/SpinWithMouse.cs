namespace com.game.uiBase;

/// <summary>Lets a finger that begins on its object's collider turn the object about its upright axis.</summary>
public sealed partial class SpinWithMouse : Component
{
    /// <summary>How many units of the screen a finger moves for each degree at speed 1.</summary>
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
        _camera = _camera.IfExists() ?? Camera.ThatSees(Object.Layer);
        if (_camera is null) return false;
        // What it draws for a panel covers the whole screen too, whatever its size.
        if (_camera.Target is { } picture) point *= new Vector2(picture.Width, picture.Height) / Screen.Size;
        return Collisions.Ray(_camera.ScreenRay(point), _camera.Far, Layers.All, out var hit) && hit.Object == Object;
    }
}
