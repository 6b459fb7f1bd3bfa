using Tours.Scenes;

namespace Tours;

/// <summary>Uses the developer pages as a developer does.</summary>
public class ConsoleTours
{
    private static readonly Vector3 ThumbAtBottom = new(42, 750 - 310, 0);
    private static readonly Vector3 DefaultBox = new(214, 750 - 448, 0);

    [Fact]
    public void A_finger_scrolls_the_log_and_a_click_chooses_a_policy()
    {
        var (atFirst, scrolled) = SceneHost.Visit("console", () =>
        {
            var atFirst = SceneHost.Picture("console", 10);
            for (var y = 100; y < 300; y += 20) Drag(new Vector2(600, 750 - y));
            Input.Lift();
            Input.Tap(new Vector2(DefaultBox.X, DefaultBox.Y));
            EngineLog.Info("a line that must not pull the view down");
            return (atFirst, SceneHost.Picture("console-scrolled", 10));
        });
        Assert.True(IsLight(atFirst, ThumbAtBottom));
        Assert.False(IsLight(atFirst, DefaultBox));
        Assert.False(IsLight(scrolled, ThumbAtBottom));
        Assert.True(IsLight(scrolled, DefaultBox));
    }

    private static bool IsLight(Texture picture, Vector3 at) => picture.At(at).R > 0.4f;

    private static void Drag(Vector2 to)
    {
        Input.TouchAt(to);
        GameWindow.ShowFrame(1 / 60f);
    }
}
