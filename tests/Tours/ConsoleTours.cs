/*
 * Scrolls the console page's log by finger and by wheel and judges the result from the brightness
 * of two points in three pictures: at first, after dragging, and after turning the wheel back.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Uses the developer pages as a developer does.</summary>
public class ConsoleTours
{
    /// <summary>
    /// Heights count from the bottom of a 750 high screen, so 750 - 310 = 440 is the point 310
    /// below the upper edge.
    /// </summary>
    private static readonly Vector3 ThumbAtBottom = new(42, 750 - 310, 0);
    private static readonly Vector3 DefaultBox = new(214, 750 - 448, 0);

    [Fact]
    public void A_finger_and_the_wheel_scroll_the_log_and_a_click_chooses_a_policy()
    {
        var (atFirst, scrolled, back) = SceneHost.Visit("console", () =>
        {
            var atFirst = SceneHost.Picture("console", 10);
            // Ten touches, from 100 to 280 below the upper edge, pull the log down to earlier
            // lines, so the thumb leaves the bottom.
            for (var y = 100; y < 300; y += 20) Drag(new Vector2(600, 750 - y));
            Input.Lift();
            Input.Tap(new Vector2(DefaultBox.X, DefaultBox.Y));
            EngineLog.Info("a line that must not pull the view down");
            var scrolled = SceneHost.Picture("console-scrolled", 10);
            Input.MoveMouse(new Vector2(600, 750 - 200));
            Input.TurnWheel(new Vector2(0, -10));
            return (atFirst, scrolled, SceneHost.Picture("console-back", 3));
        });
        Assert.True(IsLight(atFirst, ThumbAtBottom));
        Assert.False(IsLight(atFirst, DefaultBox));
        Assert.False(IsLight(scrolled, ThumbAtBottom));
        Assert.True(IsLight(scrolled, DefaultBox));
        Assert.True(IsLight(back, ThumbAtBottom));
    }

    private static bool IsLight(Texture picture, Vector3 at) => picture.At(at).R > 0.4f;

    private static void Drag(Vector2 to)
    {
        Input.TouchAt(to);
        GameWindow.ShowFrame(1 / 60f);
    }
}
