using System.Numerics;

namespace Engine;

/// <summary>Shows a film over the whole window. It ends with the film, or at the touch of the screen or a key.</summary>
public sealed class MovieScreen : Component
{
    private const float Order = 1000;

    /// <summary>Real seconds in which a touch may still belong to the double click that started the film.</summary>
    private const float DoubleClickTime = 0.3f;

    private readonly List<UiGraphic> graphics = [];
    private Movie movie = null!;
    private Action ended = null!;
    private float age;

    /// <param name="background">The colour around the film.</param>
    public static MovieScreen Play(string path, Color background, Action ended)
    {
        var screen = new SceneObject("Movie") { SurvivesSceneChange = true }.Add<MovieScreen>();
        screen.ended = ended;
        screen.movie = new Movie(path);
        screen.Add<UiImage>("Background", background);
        var film = screen.Add<UiRawImage>("Film", Color.White);
        film.Picture = screen.movie.Texture;
        var fitter = film.Object.Add<UiAspectFitter>();
        (fitter.Ratio, fitter.Fit) = ((float)film.Picture.Width / film.Picture.Height, AspectFit.AroundParent);
        return screen;
    }

    /// <summary>Ends the film in the next late step, as a touch does.</summary>
    public void Stop() => movie.Dispose();

    protected override void OnCreate()
    {
        var camera = new SceneObject("Camera", Object) { LocalPosition = new Vector3(0, 0, -1000) }.Add<Camera>();
        // The camera only draws the film's canvas, no scene.
        (camera.IsOrthographic, camera.Near, camera.Far, camera.Clear, camera.Order, camera.LayerMask) =
            (true, 1, 3000, ClearMode.Depth, Order, 0);
        Object.Add<Canvas>().Camera = camera;
        Object.Add<UiRaycaster>();
    }

    // Late, so that the other steps of this frame still see the film that their key or touch skips.
    protected override void OnLateStep()
    {
        // The previous picture stays visible until the film's first one.
        if (movie.HasPicture) foreach (var graphic in graphics) graphic.Enabled = true;
        age += Clock.MachineFrameTime;
        var isSkipped = Input.WasAnyPressed;
        foreach (var touch in Input.Touches) isSkipped |= touch.Phase == TouchPhase.Began && age > DoubleClickTime;
        if (!movie.IsDone && !isSkipped) return;
        Object.Destroy();
        ended();
    }

    protected override void OnDestroy() => movie.Dispose();

    private T Add<T>(string name, Color color) where T : UiGraphic, new()
    {
        var graphic = new SceneObject(name, Object).Add<T>();
        (graphic.Rect.AnchorMin, graphic.Rect.AnchorMax, graphic.Rect.SizeOffset) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        (graphic.Color, graphic.Enabled) = (color, false);
        graphics.Add(graphic);
        return graphic;
    }
}
