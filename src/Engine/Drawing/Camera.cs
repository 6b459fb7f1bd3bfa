using System.Numerics;

namespace Engine;

public enum ClearMode
{
    Color,
    Depth,
    Nothing,
    /// <summary>The scene's sky.</summary>
    Sky,
}

/// <summary>
/// Looks along its object's forward axis and draws the objects on its layers. All conversions work without a window. The world is
/// left-handed and the graphics card is not; only this class converts between the two.
/// </summary>
[ForScripts]
public sealed partial class Camera : Component
{
    internal static readonly List<Camera> Running = [];

    [Stored] public float FieldOfView { get; set; } = 60;

    [Stored] public float Near { get; set; } = 0.3f;

    [Stored] public float Far { get; set; } = 1000;

    [Stored] public bool IsOrthographic { get; set; }

    /// <summary>Half the height of an orthographic camera's view.</summary>
    [Stored] public float HalfHeight { get; set; } = 5;

    [Stored] public uint LayerMask { get; set; } = Layers.All;

    /// <summary>Cameras with lower orders draw first.</summary>
    [Stored] public float Order { get; set; }

    [Stored] public ClearMode Clear { get; set; } = ClearMode.Color;

    [Stored] public Color ClearColor { get; set; } = new(0.1f, 0.12f, 0.16f);

    /// <summary>Lower left corner and size of the camera's part of the screen, 0 to 1.</summary>
    [Stored] public Vector4 Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The texture to draw into; null for the window.</summary>
    [Stored] public RenderTexture? Target { get; set; }

    /// <summary>Whether something opaque hides this camera's whole picture. Frames then only clear the picture.</summary>
    [NotForScripts]
    public bool IsCovered { get; set; }

    /// <summary>The running camera with the tag "MainCamera".</summary>
    public static Camera? Main => Running.Find(static c => c.Object.Tag == "MainCamera");

    /// <summary>The first running camera that shows a layer.</summary>
    public static Camera? FindFor(int layer) => Running.Find(camera => camera.Sees(layer));

    /// <summary>Width divided by height; that of the target unless set.</summary>
    public float Aspect
    {
        get => field > 0 ? field : TargetSize.X * Viewport.Z / Math.Max(TargetSize.Y * Viewport.W, 1e-6f);
        set;
    }

    public Matrix4x4 View
    {
        get
        {
            // Computed from position and rotation alone, since scaled parents must not distort the picture.
            var rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation));
            return Matrix4x4.CreateTranslation(-Object.Position) * rotation;
        }
    }

    /// <summary>From view space to the graphics card's coordinates, with depths from -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (IsOrthographic)
            {
                return new Matrix4x4(
                    1 / (HalfHeight * Aspect), 0, 0, 0,
                    0, 1 / HalfHeight, 0, 0,
                    0, 0, 2 / (Far - Near), 0,
                    0, 0, -(Far + Near) / (Far - Near), 1);
            }
            var slope = 1 / MathF.Tan(FieldOfView * 0.5f * Space.DegreesToRadians);
            return new Matrix4x4(
                slope / Aspect, 0, 0, 0,
                0, slope, 0, 0,
                0, 0, (Far + Near) / (Far - Near), 1,
                0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    public Matrix4x4 ViewProjection => View * Projection;

    /// <summary>The size of the target, in units.</summary>
    private Vector2 TargetSize => Target is null ? Screen.Size : new Vector2(Target.Width, Target.Height);

    /// <summary>
    /// 0 to 1 across the viewport, with the depth in z. For points behind the camera, z is negative, and x and y are mirrored.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var view = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(view, 1), Projection);
        var w = clip.W == 0 ? 1e-6f : clip.W;
        return new Vector3(clip.X / w * 0.5f + 0.5f, clip.Y / w * 0.5f + 0.5f, view.Z);
    }

    /// <summary>Screen units from the lower left, with the depth in z.</summary>
    public Vector3 WorldToScreen(Vector3 point) => ViewportToScreen(WorldToViewport(point));

    /// <summary>The world position of a viewport position at a depth.</summary>
    public Vector3 ViewportToWorld(Vector3 place)
    {
        var x = place.X * 2 - 1;
        var y = place.Y * 2 - 1;
        var height = IsOrthographic ? HalfHeight : MathF.Tan(FieldOfView * 0.5f * Space.DegreesToRadians) * place.Z;
        var view = new Vector3(x * height * Aspect, y * height, place.Z);
        return Object.Position + Vector3.Transform(view, Object.Rotation);
    }

    public Vector3 ScreenToWorld(Vector3 place) => ViewportToWorld(ScreenToViewport(place));

    public Vector3 ScreenToViewport(Vector3 place)
    {
        var size = TargetSize;
        return new Vector3(
            (place.X / size.X - Viewport.X) / Viewport.Z, (place.Y / size.Y - Viewport.Y) / Viewport.W, place.Z);
    }

    public Vector3 ViewportToScreen(Vector3 place)
    {
        var size = TargetSize;
        return new Vector3(
            (place.X * Viewport.Z + Viewport.X) * size.X, (place.Y * Viewport.W + Viewport.Y) * size.Y, place.Z);
    }

    /// <summary>The ray from the near plane through a point of the screen.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        var near = ScreenToWorld(new Vector3(point, Near));
        var direction = IsOrthographic ? Object.Forward : (near - Object.Position).Normalized();
        return new Ray(near, direction);
    }

    public bool Sees(int layer) => (LayerMask & 1u << layer) != 0;

    protected override void OnEnable() => Running.Add(this);

    protected override void OnDisable() => Running.Remove(this);
}
