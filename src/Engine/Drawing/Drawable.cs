namespace Engine;

/// <summary>An object that cameras draw. Scene renderers and canvases share the sorting orders of a camera.</summary>
[ForScripts]
public abstract partial class Drawable : Component
{
    internal static readonly List<Drawable> Running = [];

    private static int lastDrawnFrame;

    private int slot = -1;
    private int lastSeenFrame;

    /// <summary>Lower orders are drawn first; equal ones are sorted by the material's queue, then by the hierarchy.</summary>
    [Stored] public int SortingOrder { get; set; }

    /// <summary>The bounding box in the world. Objects outside a camera's view aren't drawn.</summary>
    public abstract Bounds WorldBounds { get; }

    /// <summary>A box that may be smaller than <see cref="WorldBounds"/>, but takes more time.</summary>
    internal virtual Bounds ExactBounds => WorldBounds;

    /// <summary>Raised before a camera draws the object, early enough to add <see cref="DrawCommands"/> to that camera.</summary>
    public event Action<Camera>? BeforeDrawing;

    /// <summary>
    /// Whether a camera saw the object in the last picture. New objects count as seen, and all of them while no camera draws.
    /// </summary>
    internal bool WasSeen => IsRecent(lastSeenFrame) || !IsRecent(lastDrawnFrame);

    /// <summary>The complete picture of a canvas, which is drawn instead of meshes.</summary>
    internal virtual CanvasDrawing? Picture => null;

    protected override void OnEnable()
    {
        slot = Running.Count;
        lastSeenFrame = Clock.FrameCount;
        Running.Add(this);
    }

    protected override void OnDisable()
    {
        if (slot < 0) return;
        var last = Running[^1];
        Running[slot] = last;
        last.slot = slot;
        Running.RemoveAt(Running.Count - 1);
        slot = -1;
    }

    /// <summary>Whether the camera draws such an object at all. Objects outside its view are excluded later.</summary>
    internal virtual bool IsFor(Camera camera) => camera.Sees(Object.Layer);

    internal void MarkSeen() => lastSeenFrame = lastDrawnFrame = Clock.FrameCount;

    internal void RaiseBeforeDrawing(Camera camera) => BeforeDrawing?.Invoke(camera);

    /// <summary>Adds the parts to draw, each with its material, to a camera's list.</summary>
    internal virtual void Collect(DrawList list) { }

    /// <summary>Draws a part from `Collect`; material and state are already set.</summary>
    internal virtual void Draw(ShaderProgram program, in DrawItem item) { }

    private static bool IsRecent(int frame) => frame == Clock.FrameCount || frame == Clock.FrameCount - 1;
}
