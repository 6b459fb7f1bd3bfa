using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the interface elements below its object. The outermost canvas belongs to one camera, which alone draws it and carries
/// its touches. A canvas inside another one is drawn with it, in the hierarchy's order, unless it has a sorting order of its
/// own.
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

    /// <summary>Only that of the outermost canvas counts.</summary>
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

    /// <summary>
    /// Whether the sorting order of a canvas inside another one counts. It then also lies outside the masks above.
    /// </summary>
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
    /// Keeps the outermost canvas as large as the screen, with its lower left corner at the world's origin, and its camera on it.
    /// </summary>
    [Stored] public bool FitsScreen { get; set; } = true;

    /// <summary>The outermost canvas around this one, or itself.</summary>
    public Canvas Root => Object.Parent?.GetAbove<Canvas>()?.Root ?? this;

    /// <summary>The one camera that draws it and carries its touches.</summary>
    public Camera? ViewCamera => Root.camera.IfExists();

    /// <summary>Whether it has a picture of its own, or shares that of the canvas around it.</summary>
    public bool DrawsItself => hasOwnOrder || Object.Parent?.GetAbove<Canvas>() is null;

    /// <summary>Empty unless it draws itself.</summary>
    public CanvasDrawing Drawing { get; } = new();

    /// <summary>Its elements lie anywhere, so the camera's view cannot leave it out.</summary>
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
    }

    private static void ScreenResized()
    {
        foreach (var drawable in Running)
            if (drawable is Canvas canvas) canvas.FitToScreen();
        // Letters are drawn in real pixels, so another size of window needs other ones.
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
