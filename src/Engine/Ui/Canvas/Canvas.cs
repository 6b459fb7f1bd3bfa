using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the interface elements below its object. The outermost canvas belongs to a camera, the only one that draws it and passes
/// touches to it. An inner canvas is drawn with it in the hierarchy's order, unless it has a sorting order of its own.
/// </summary>
[ForScripts]
public sealed partial class Canvas : Drawable
{
    private static readonly Bounds Everywhere = new(new Vector3(-1e7f), new Vector3(1e7f));

    private Camera? camera;
    private bool hasOwnOrder;
    private bool isPixelPerfect;

    static Canvas()
    {
        World.HierarchyMoved += Restructure;
        Screen.Resized += ScreenResized;
    }

    /// <summary>Only used by the outermost canvas.</summary>
    [Stored]
    public Camera? Camera
    {
        get => camera;
        set
        {
            camera = value;
            if (IsRunning) FitToScreen();
        }
    }

    /// <summary>Whether an inner canvas uses its own sorting order. Masks above it then have no effect on it.</summary>
    [Stored]
    public bool HasOwnOrder
    {
        get => hasOwnOrder;
        set
        {
            if (hasOwnOrder == value) return;
            hasOwnOrder = value;
            Restructure(Object);
        }
    }

    /// <summary>Moves every element to the nearest whole pixel.</summary>
    [Stored]
    public bool IsPixelPerfect
    {
        get => isPixelPerfect;
        set
        {
            if (isPixelPerfect == value) return;
            isPixelPerfect = value;
            Restructure(Object);
        }
    }

    /// <summary>
    /// Keeps the outermost canvas at the screen's size, with its lower left corner at the world's origin, and points its camera
    /// at it.
    /// </summary>
    [Stored] public bool FitsScreen { get; set; } = true;

    /// <summary>The outermost canvas around this one, or itself.</summary>
    public Canvas Root => Object.Parent?.GetAbove<Canvas>()?.Root ?? this;

    /// <summary>The camera that draws the canvas and passes touches to it.</summary>
    public Camera? ViewCamera => Root.camera.IfExists();

    /// <summary>Whether it has a picture of its own; otherwise it is part of the outer canvas's picture.</summary>
    public bool DrawsItself => hasOwnOrder || Object.Parent?.GetAbove<Canvas>() is null;

    /// <summary>Empty if the canvas has no picture of its own.</summary>
    public CanvasDrawing Drawing { get; } = new();

    /// <summary>Unlimited, since elements can be anywhere and the camera must not cull the canvas.</summary>
    public override Bounds WorldBounds => Everywhere;

    internal override CanvasDrawing Picture => Drawing;

    internal override bool IsFor(Camera camera) => ViewCamera == camera;

    protected override void OnEnable()
    {
        base.OnEnable();
        _ = Object.Rect ?? Object.Add<UiRect>();
        FitToScreen();
        Restructure(Object);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Restructure(Object);
    }

    protected override void OnDestroy()
    {
        Drawing.Gpu?.Release();
        Drawing.Gpu = null;
        // A disabled canvas hides its elements only as long as it exists.
        if (!Enabled) Restructure(Object);
    }

    private static void ScreenResized()
    {
        foreach (var drawable in Running)
            if (drawable is Canvas canvas) canvas.FitToScreen();
        // Letters are drawn in real pixels, so a new window size needs new ones.
        UiText.RedrawAll();
    }

    private void FitToScreen()
    {
        if (!FitsScreen || Object.Parent?.GetAbove<Canvas>() is not null) return;
        var rect = Object.Rect!;
        rect.Size = Screen.Size;
        Object.Position = new Vector3(Screen.Size * rect.Pivot, Object.Position.Z);
        if (!camera.Exists() || !camera.IsOrthographic || camera.Target is not null) return;
        camera.HalfHeight = Screen.Height / 2;
        camera.Object.Position = new Vector3(Screen.Size / 2, camera.Object.Position.Z);
    }
}
