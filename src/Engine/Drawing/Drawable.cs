namespace Engine;

/// <summary>Something that cameras see. Within one camera scene renderers and canvases share one sorting order.</summary>
[ForScripts]
public abstract partial class Drawable : Component
{
    internal static readonly List<Drawable> Running = [];

    private static int lookedIn;

    private int slot = -1;
    private int seenIn;

    /// <summary>Lower orders draw first; equal ones follow the material's queue, then the hierarchy.</summary>
    [Stored] public int SortingOrder { get; set; }

    /// <summary>The box that holds it in the world; what lies outside a camera's view is not drawn.</summary>
    public abstract Bounds WorldBounds { get; }

    /// <summary>
    /// Raised when a camera is about to draw it, early enough to add <see cref="DrawCommands"/> to that camera.
    /// </summary>
    public event Action<Camera>? BeforeDrawing;

    /// <summary>
    /// Whether a camera saw it in the last picture. A new one counts as seen, and so does everything while no camera draws.
    /// </summary>
    internal bool WasSeen => IsRecent(seenIn) || !IsRecent(lookedIn);

    /// <summary>The finished picture of a canvas, which is drawn whole in the place of meshes.</summary>
    internal virtual CanvasDrawing? Picture => null;

    protected override void OnEnable()
    {
        slot = Running.Count;
        seenIn = Clock.FrameCount;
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

    /// <summary>Whether it concerns a camera at all; what lies outside its view is left out later.</summary>
    internal virtual bool IsFor(Camera camera) => camera.Sees(Object.Layer);

    internal void MarkSeen() => seenIn = lookedIn = Clock.FrameCount;

    internal void RaiseBeforeDrawing(Camera camera) => BeforeDrawing?.Invoke(camera);

    /// <summary>Adds what is to be drawn for the list's camera, each part with its material.</summary>
    internal virtual void Collect(DrawList list) { }

    /// <summary>Draws one part that it collected; material and state are set already.</summary>
    internal virtual void Draw(ShaderProgram program, in DrawItem item) { }

    private static bool IsRecent(int frame) => frame == Clock.FrameCount || frame == Clock.FrameCount - 1;
}
